/** A contract line: one supply under one contract. It has the properties that were asked for. */
export interface Contratto {
  idrigaContratto: number;
  /** "EE" or "GAS". */
  codUtility: string;
  /** Bank mandate and stored card that pay it. */
  idbanca: number | null;
  idcreditcard: number | null;
  idsede?: number;
  /** POD or PDR. */
  codicePunto?: string | null;
  descrizioneSede?: string | null;
  indirizzo?: string | null;
  localita?: string | null;
  provincia?: string | null;
  /** The offer. */
  prodotto?: string | null;
  tipoPagamento?: string | null;
  frequenzaFatturazione?: string | null;
  /** What the customer pays each month, where that is agreed. */
  currentCarica?: number | null;
  idstatoRiga?: number | null;
  statoRiga?: string | null;
  /** See `MacroStato`. */
  idmacroStato?: number | null;
  macroStato?: string | null;
  /** The customer may send a reading now. */
  canInsertLettura?: boolean | null;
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
  /** The same name, where tables look for it. */
  'idanagraficaNavigation.ragSoc'?: string | null;
}
