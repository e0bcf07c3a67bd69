/** The hourly series of a day, by their names in the server's records. */
export enum SbilancioSerie {
  Attiva = 'measures',
  Previsioning = 'prev',
  Sbilancio = 'sbilancio',
  SbilancioPerc = 'sbilancioPerc',
}

/** Where a day holds the total of each series. */
export enum SbilancioSerieTot {
  measures = 'totMeasures',
  prev = 'totPrev',
  sbilancio = 'totSbilancio',
  sbilancioPerc = 'totSbilancioPerc',
}
