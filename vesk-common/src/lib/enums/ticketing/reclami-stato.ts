/** State of a ticket. The server has no state 5, 7, 8 or 9. */
export enum ReclamiStato {
  Aperto = 1,
  Chiuso = 2,
  RiAperto = 3,
  Annullato = 4,
  Risolto = 6,
  /** A draft: saved by the customer and not sent. */
  SalvatoWeb = 10,
  Firmato = 11,
}
