/** One side of the current supply. An empty record means that nothing is selected. */
export interface SupplySelection {
  /** Contract line. */
  idRigaContratto?: number;
  /** Site. */
  idSede?: number;
  /** "EE" or "GAS". */
  codUtility?: string;
  /** The toolbar's text: address and point code, joined by "|". */
  description?: string;
  idDichiarazione?: number | null;
}

export type SupplySide = 'local' | 'global';

export interface FornituraState {
  /** What the detail on the next page shows. */
  local: SupplySelection;
  /** What the customer chose for the whole app. */
  global: SupplySelection;
}
