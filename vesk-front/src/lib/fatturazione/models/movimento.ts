/** An account movement of an invoice. The names are the server's. */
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
