/** Type of a customer's site, which can have several. */
export enum TipoSede {
  Legale = 1,
  Operativa = 2,
  InvioFatture = 3,
  InvioDocumenti = 4,
  Energia = 5,
  Gas = 6,
}
