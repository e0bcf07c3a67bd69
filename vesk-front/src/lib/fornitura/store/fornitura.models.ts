import { SelectionSides } from '../../selection-sides';

/** One side of the current supply. */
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

export type FornituraState = SelectionSides<SupplySelection>;
