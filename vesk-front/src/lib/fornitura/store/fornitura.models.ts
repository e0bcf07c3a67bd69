import { ScopedSelection } from '../../selection-scope';

export interface SupplySelection {
  /** Contract line. */
  idRigaContratto?: number;
  /** Site. */
  idSede?: number;
  /** "EE" or "GAS". */
  codUtility?: string;
  /** Text in the toolbar: the address and the POD or PDR, joined by "|". */
  description?: string;
  idDichiarazione?: number | null;
}

export type FornituraState = ScopedSelection<SupplySelection>;
