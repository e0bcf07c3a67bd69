/** Where a step stands among the others. Steps count from 0. */
export interface StepConfig {
  minIdx: number;
  maxIdx: number;
  currentIdx: number;
  nextIdx: number;
  prevIdx: number;
  isMaxStep: boolean;
  isMinStep: boolean;
  /** The contract can be kept for later, behind a mailed link. */
  enableSaveAndContinueButton?: boolean;
}
