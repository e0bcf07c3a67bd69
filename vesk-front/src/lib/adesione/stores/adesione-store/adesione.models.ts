import {
  AdesioneConfig,
  ContractRecoveryResult,
  ContractValidationsResult,
  StageAuth,
} from '@vesk-common/adesione/models/adesione';

export type StepDirection = 'next' | 'prev' | 'current';

/** The contract, with a record for each entity that has values. */
export type ContrattoAdesione = Partial<Record<string, Record<string, unknown>>>;

export interface AdesioneState {
  config: AdesioneConfig | null;
  ui: AdesioneUiState;
  stepForm: AdesioneStepFormState;
  model: ContrattoAdesione;
  /** The contract as the server last had it. Null before the first save. */
  saved: ContrattoAdesione | null;
  extraModel: AdesioneExtraModel;
  /** The server's data about supplies that the customer takes over, by POD or PDR. */
  transferData: Readonly<Record<string, ContrattoAdesione>>;
  validation: AdesioneValidationState | null;
  recovery: AdesioneRecoveryState | null;
}

/** Which step is shown, or why none is. */
export interface AdesioneUiState {
  currentStepIdx: number | null;
  isInitializingForm: boolean;
  isReadyForRendering: boolean;
  isConfigLoadingError: boolean;
  isInvalidTokenError: boolean;
  isSaveError: boolean;
  isCompleted: boolean;
  /** True if a mailed link restores a contract and no widget shows it yet. */
  isResuming: boolean;
}

/** How far the save of a step is. */
export interface AdesioneStepFormState {
  isInitialized: boolean;
  isSubmitted: boolean;
  isSaving: boolean;
  isSaved: boolean;
  /** True until the customer sees which checks are missing, or the next step. */
  isLoadingValidations: boolean;
}

export interface AdesioneExtraModel extends StageAuth {
  isLoading: boolean;
  /** True if the latest request for the stage failed. */
  hasFailed?: boolean;
}

export interface AdesioneValidationState {
  contractValidationsResult: ContractValidationsResult;
  stepDirection: StepDirection;
}

export interface AdesioneRecoveryState {
  contractRecoveryResult: ContractRecoveryResult;
  stepDirection: StepDirection;
  executeValidation: boolean;
}
