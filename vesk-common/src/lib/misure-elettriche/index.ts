export { CosPhiSerie } from '../enums/misure-elettriche/cos-phi-serie';
export { SbilancioSerie, SbilancioSerieTot } from '../enums/misure-elettriche/sbilancio-serie';
export { TipoMisura } from '../enums/misure-elettriche/tipo-misura-elettrica';
export * from './helpers/columns-gen';
export type { MisureConfig } from './models/misure-config';
