/** What an invoice moved on the customer's account. It has the properties that were asked for, as the server spells them. */
export interface Movimento {
  iDFattura: number;
  iDMovimento: number;
  iDCausale?: number | null;
  causale?: string | null;
  iBAN?: string | null;
  importo?: number | null;
  descrizione?: string | null;
  dataIncasso?: Date | null;
  dataDecorrenza?: Date | null;
  dataContabile?: Date | null;
  iDMetodoPag?: number | null;
  metodoPagamento?: string | null;
  numeroDoc?: string | null;
  numDocsuFatt?: string | null;
}
