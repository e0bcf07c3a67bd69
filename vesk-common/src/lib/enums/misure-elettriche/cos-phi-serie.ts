/** The hourly series of a day, by their names in the server's records. */
export enum CosPhiSerie {
  Att = 'measures',
  Rea = 'rea',
  Cos = 'cos',
}
