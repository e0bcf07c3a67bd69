export { VeskPipeService, VeskPipes } from './pipe.service';
export { VALUES, plainText } from './values';
export type { VeskFormatter } from './values';
