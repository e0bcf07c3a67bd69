export type { AidFieldValues, AidIndiciConfig } from './aid-indici-config';
export { mapAidIndiciConfigDetailSource } from './aid-indici-config';
