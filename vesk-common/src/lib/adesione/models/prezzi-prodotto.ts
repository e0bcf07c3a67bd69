/**
 * Holds the prices of a product and whether they are fixed or variable; each price may be absent
 * or null.
 */
export enum TipoIndicizzazione {
  Fissa = 'F',
  Variabile = 'V',
}

export interface PrezziProdotto {
  indicizzazione: TipoIndicizzazione;
  prezzoF0?: number | null;
  prezzoF1?: number | null;
  prezzoF2?: number | null;
  prezzoF3?: number | null;
  prezzoSmc?: number | null;
  prezzoScontoCarica?: number | null;
  prezzoScontoOnline?: number | null;
}
