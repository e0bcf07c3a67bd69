export { CosPhiSerie } from './enum/cos-phi-serie';
export { SbilancioSerie, SbilancioSerieTot } from './enum/sbilancio-serie';
export { TipoMisura } from './enum/tipo-misura-elettrica';
export * from './helpers/columns-gen';
export type { MisureConfig } from './models/misure-config';
