/** Kinds of measure, by the name under which the server keeps their data sources. */
export enum TipoMisura {
  Misure = 'misure',
  MisureHH = 'misurehh',
  MisureQ = 'misureq',
  CosPhi = 'cosphi',
  Fasce = 'fasce',
  Sbilancio = 'sbilancio',
}
