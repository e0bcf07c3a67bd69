/** The position of a step. All indexes start at 0. */
export interface StepConfig {
  minIdx: number;
  maxIdx: number;
  currentIdx: number;
  nextIdx: number;
  prevIdx: number;
  isMaxStep: boolean;
  isMinStep: boolean;
  /** Shows the button that saves the contract and offers a link to continue it later. */
  enableSaveAndContinueButton?: boolean;
}
