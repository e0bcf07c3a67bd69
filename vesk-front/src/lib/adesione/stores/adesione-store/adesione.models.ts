import {
  AdesioneConfig,
  ContractRecoveryResult,
  ContractValidationsResult,
  StageAuth,
} from '@vesk-common/adesione/models/adesione';

/** From a step: on, back, or nowhere. */
export type StepDirection = 'next' | 'prev' | 'current';

/** The contract that somebody is signing: a record for each of its parts. There is none before the enrollment. */
export type ContrattoAdesione = Partial<Record<string, Record<string, unknown>>>;

export interface AdesioneState {
  config: AdesioneConfig | null;
  ui: AdesioneUiState;
  stepForm: AdesioneStepFormState;
  model: ContrattoAdesione;
  /** The contract as the server had it last. Null before the first save. */
  saved: ContrattoAdesione | null;
  extraModel: AdesioneExtraModel;
  /** The address came with the supply that is taken over. */
  hasTransferAddress: boolean;
  validation: AdesioneValidationState | null;
  recovery: AdesioneRecoveryState | null;
}

/** Which step is shown, and what in its place. */
export interface AdesioneUiState {
  currentStepIdx: number | null;
  isInitializingForm: boolean;
  isReadyForRendering: boolean;
  isConfigLoadingError: boolean;
  isInvalidTokenError: boolean;
  isSaveError: boolean;
  isCompleted: boolean;
  /** A mailed link leads back to a contract that no widget has taken up yet. */
  isResuming: boolean;
}

/** How far the form of the step is with its save. */
export interface AdesioneStepFormState {
  isInitialized: boolean;
  isSubmitted: boolean;
  isSaving: boolean;
  isSaved: boolean;
  /** What the server still asks for has not been shown yet. */
  isLoadingValidations: boolean;
}

export interface AdesioneExtraModel extends StageAuth {
  isLoading: boolean;
  /** The latest request for it. */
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
