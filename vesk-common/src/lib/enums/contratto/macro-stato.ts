/** State of a contract line. The server has no state 6, 7 or 8. */
export enum MacroStato {
  OFFERTA = 0,
  INLAVORAZIONE = 1,
  ATTIVO = 2,
  NONATTIVO = 3,
  BLOCCATO = 4,
  RIFIUTATO = 5,
  ANNULLATO = 9,
}
