/** The hourly series of a day, by their names in the server's records. */
export enum SbilancioSerie {
  Attiva = 'measures',
  Previsioning = 'prev',
  Sbilancio = 'sbilancio',
  SbilancioPerc = 'sbilancioPerc',
}

/** The total of each series, by their names in the server's records. */
export enum SbilancioSerieTot {
  measures = 'totMeasures',
  prev = 'totPrev',
  sbilancio = 'totSbilancio',
  sbilancioPerc = 'totSbilancioPerc',
}
