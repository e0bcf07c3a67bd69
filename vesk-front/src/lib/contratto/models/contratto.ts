/** A contract line: one supply of a contract. Optional properties are present when the query selected them. */
export interface Contratto {
  idrigaContratto: number;
  /** "EE" or "GAS". */
  codUtility: string;
  /** The bank mandate or the stored card that pays it. */
  idbanca: number | null;
  idcreditcard: number | null;
  idsede?: number;
  /** POD or PDR. */
  codicePunto?: string | null;
  descrizioneSede?: string | null;
  indirizzo?: string | null;
  localita?: string | null;
  provincia?: string | null;
  /** The name of the offer. */
  prodotto?: string | null;
  tipoPagamento?: string | null;
  frequenzaFatturazione?: string | null;
  /** The agreed monthly payment. */
  currentCarica?: number | null;
  idstatoRiga?: number | null;
  statoRiga?: string | null;
  /** See `MacroStato`. */
  idmacroStato?: number | null;
  macroStato?: string | null;
  /** True while the customer can send a meter reading. */
  canInsertLettura?: boolean | 0 | 1 | null;
  /** See `TipoLettura`. */
  tipoLettura?: number | null;
  finestraLetturaDal?: Date | null;
  finestraLetturaAl?: Date | null;
  dataStipula?: Date | null;
  dataAttivazione?: Date | null;
  dataCessazione?: Date | null;
  dataInizioValidita?: Date | null;
  dataFineValidita?: Date | null;
  idanagraficaNavigation?: { ragSoc?: string | null } | null;
  /** A copy of `ragSoc`, because tables read it under this name. */
  'idanagraficaNavigation.ragSoc'?: string | null;
}
