/** Where a step stands among the others. */
export interface StepConfig {
  /** From 0. */
  currentIdx: number;
  isMinStep: boolean;
  isMaxStep: boolean;
  /** The contract can be kept for later, behind a mailed link. */
  enableSaveAndContinueButton?: boolean;
}
