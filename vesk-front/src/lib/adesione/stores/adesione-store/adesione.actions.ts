/*
 * Defines the commands and events of the enrollment's store as classes whose instances carry their
 * data in readonly fields. The static `type` lets other code match an action without an instance,
 * and the instance field repeats it because NgRx goes by that. Abstract bases hold the fields that
 * link, save, error and gateway actions share. Save, load and validation actions hand the step
 * direction on, so that the step change at the end knows where to go.
 */
import { Action } from '@ngrx/store';
import {
  AdesioneConfig,
  AdesioneParams,
  AdesioneSaveModel,
  ContractRecoveryResult,
  ContractValidationsResult,
  StageAuth,
} from '@vesk-common/adesione/models/adesione';
import type { GatewayResult } from '@vesk-front/fatturazione/models/gateway-result';
import { ContrattoAdesione, StepDirection } from './adesione.models';

/** The fields that a form no longer has, by entity. */
type PropsDeleted = Readonly<Record<string, Readonly<Record<string, 'deleted'>>>>;

/** The values by which the server finds a supply that the customer takes over. */
export interface VoltureFormValues {
  cfisc?: string | null;
  piva?: string | null;
  idAnagrafica?: string | null;
  /**
   * The code of the supply point. An answer is used only while the model still holds this code,
   * for instance in `GAS.Pdr`.
   */
  pdp?: string | null;
  coincidenzaSedi?: string | null;
}

/** The tokens in a mailed link. */
abstract class LinkAction {
  /**
   * The stage isn't passed, because it is part of the token: 'link|x|12' is about stage 12.
   */
  constructor(
    readonly token: string,
    readonly authToken: string,
    /** True if an earlier try got no answer. */
    readonly isRepeated?: boolean,
  ) {}
}

/**
 * The server accepted the link. `idStage` can be a text, as it is cut out of the token.
 */
abstract class LinkSuccessAction {
  constructor(
    readonly idStage: string | number,
    readonly token: string,
    readonly authToken: string,
  ) {}
}

/** `error` is an HTTP failure, an exception, a text or null. */
export abstract class ErrorAction {
  /**
   * A null stands for an answer without a usable result, such as a saved contract without an id.
   */
  constructor(readonly error: unknown) {}
}

/** `failedAction` can be dispatched again. */
abstract class LinkErrorAction<A = Action> extends ErrorAction {
  /**
   * `A` limits the action to repeat to the subclass's own request; the default admits other
   * actions.
   */
  constructor(
    error: unknown,
    readonly failedAction?: A,
  ) {
    super(error);
  }
}

/**
 * `params` names the stage to save to. With null for its `IdStage` and `token` the contract is
 * saved as a new one.
 */
abstract class SaveAction {
  constructor(
    readonly contratto: Partial<AdesioneSaveModel['Contratto']>,
    readonly params: AdesioneParams,
    readonly stepDirection: StepDirection,
  ) {}
}

/**
 * `extraModel` holds the stage and token of the same answer as `saveResult`. They differ from
 * those sent if the contract had to be saved as a new one.
 */
abstract class SaveSuccessAction {
  constructor(
    readonly saveResult: AdesioneSaveModel,
    readonly extraModel: StageAuth,
    readonly stepDirection: StepDirection,
  ) {}
}

/**
 * The result dialog gets the whole action as its data, so both outcomes carry the gateway's
 * answer.
 */
abstract class GatewayAction {
  constructor(readonly apiResponse: GatewayResult) {}
}

/**
 * Starts a new enrollment. Open requests of the one before are dropped, except for a mailed link
 * that the new one continues.
 */
export class OnWidgetInit {
  static readonly type = '[ZELK] On widget init';
  readonly type = OnWidgetInit.type;
}

/**
 * A newer request replaces one that is still open, so only the last offer is shown.
 */
export class LoadConfig {
  static readonly type = '[ZELK] Load config';
  readonly type = LoadConfig.type;

  constructor(readonly token: string) {}
}

export class LoadConfigSuccess {
  static readonly type = '[ZELK] Load config success';
  readonly type = LoadConfigSuccess.type;

  constructor(readonly config: AdesioneConfig) {}
}

/**
 * Also follows `RenderStepError` with the same error, and a draft that fails to load.
 */
export class LoadConfigError extends ErrorAction {
  static readonly type = '[ZELK] Load config error';
  readonly type = LoadConfigError.type;
}

/**
 * The server answered but has no offer for the token, whereas `LoadConfigError` means that loading
 * failed.
 */
export class InvalidTokenError extends ErrorAction {
  static readonly type = '[ZELK] Invalid token error';
  readonly type = InvalidTokenError.type;
}

/**
 * The index counts from 0, and a newly loaded offer starts there.
 */
export class RenderStep {
  static readonly type = '[ZELK] Render step';
  readonly type = RenderStep.type;

  constructor(readonly stepIdx: number) {}
}

export class RenderStepSuccess {
  static readonly type = '[ZELK] Render step success';
  readonly type = RenderStepSuccess.type;
}

export class RenderStepError extends ErrorAction {
  static readonly type = '[ZELK] Render step error';
  readonly type = RenderStepError.type;
}

/**
 * `model` may hold just some fields, so leaving one out doesn't mean that it is gone. Such fields
 * are named in `propsDeleted`.
 */
export class ModelValuePatch {
  static readonly type = '[ZELK] Model value patch';
  readonly type = ModelValuePatch.type;

  constructor(
    readonly model: ContrattoAdesione,
    readonly propsDeleted: PropsDeleted = {},
  ) {}
}

/** Saves the contract, and then opens the next step. */
export class SaveModel extends SaveAction {
  static readonly type = '[ZELK] Save model';
  readonly type = SaveModel.type;
}

export class SaveModelSuccess extends SaveSuccessAction {
  static readonly type = '[ZELK] Save model success';
  readonly type = SaveModelSuccess.type;
}

/**
 * Can also follow `SaveModelSuccess`, if the server then fails to tell which link or checks are
 * due. The contract is already saved in that case.
 */
export class SaveModelError extends ErrorAction {
  static readonly type = '[ZELK] Save model error';
  readonly type = SaveModelError.type;
}

/** Saves the contract, for a customer who wants to continue it later. */
export class SaveModelAndContinue extends SaveAction {
  static readonly type = '[ZELK] Save model and continue';
  readonly type = SaveModelAndContinue.type;
}

export class SaveModelAndContinueSuccess extends SaveSuccessAction {
  static readonly type = '[ZELK] Save model and continue success';
  readonly type = SaveModelAndContinueSuccess.type;
}

export class SaveModelAndContinueError extends ErrorAction {
  static readonly type = '[ZELK] Save model and continue error';
  readonly type = SaveModelAndContinueError.type;
}

/** Loads the contract from the server. */
export class LoadModel {
  static readonly type = '[ZELK] Load model';
  readonly type = LoadModel.type;

  /**
   * The stage and the token may be null here, unlike in `ImportModel`, so a handler has to allow
   * for that.
   */
  constructor(
    readonly idStage: number | null,
    readonly token: string | null,
    readonly stepDirection: StepDirection,
  ) {}
}

/**
 * Comes before `ChangeStep` in the same direction, so the contract is loaded before the step
 * changes.
 */
export class LoadModelSuccess {
  static readonly type = '[ZELK] Load model success';
  readonly type = LoadModelSuccess.type;

  constructor(
    readonly loadResult: AdesioneSaveModel,
    readonly stepDirection: StepDirection,
  ) {}
}

export class LoadModelError extends ErrorAction {
  static readonly type = '[ZELK] Load model error';
  readonly type = LoadModelError.type;
}

/** The server refuses to save or load the contract because it no longer has it. */
export class ContractGone {
  /**
   * A save refused with status 403 isn't enough: the contract is then looked up, and only a null
   * answer leads here. A refusal that calls the contract complete stays a `SaveModelError`.
   */
  static readonly type = '[ZELK] Contract gone';
  readonly type = ContractGone.type;
}

/** Completes the contract on the server. */
export class ImportModel {
  static readonly type = '[ZELK] Import model';
  readonly type = ImportModel.type;

  constructor(
    readonly idStage: number,
    readonly token: string,
  ) {}
}

export class ImportModelSuccess {
  static readonly type = '[ZELK] Import model success';
  readonly type = ImportModelSuccess.type;
}

/**
 * The customer can repeat the last step after this, which imports the contract again.
 */
export class ImportModelError extends ErrorAction {
  static readonly type = '[ZELK] Import model error';
  readonly type = ImportModelError.type;
}

/**
 * Brings the stage before the first save, and ends the wait of the callers of `ensureStageAuth`.
 */
export class SetExtraModel {
  static readonly type = '[ZELK] Set Extra Model';
  readonly type = SetExtraModel.type;

  constructor(readonly extraModel: StageAuth) {}
}

/**
 * `ensureStageAuth` dispatches this only if there is no stage and no request under way. It sends 0
 * as `idAdesione` while no offer is loaded.
 */
export class GenerateStageAuth {
  static readonly type = '[ZELK] Generate Stage Auth';
  readonly type = GenerateStageAuth.type;

  constructor(
    readonly idAdesione: number,
    readonly params: AdesioneParams,
  ) {}
}

/**
 * Also the outcome of an answer without `IdStage`. It fails the callers that wait, and the next
 * one asks again.
 */
export class GenerateStageAuthError extends ErrorAction {
  static readonly type = '[ZELK] Generate Stage Auth Error';
  readonly type = GenerateStageAuthError.type;
}

export class PrefillPropertiesFromUrl {
  static readonly type = '[ZELK] Prefill Properties From Url';
  readonly type = PrefillPropertiesFromUrl.type;

  constructor(readonly model: ContrattoAdesione) {}
}

/**
 * At the last step 'next' imports the contract instead of opening a step.
 */
export class ChangeStep {
  static readonly type = '[ZELK] Change step';
  readonly type = ChangeStep.type;

  constructor(readonly stepDirection: StepDirection) {}
}

/** Tells the server which step is shown. */
export class UpdateStep {
  static readonly type = '[ZELK] Update step';
  readonly type = UpdateStep.type;

  /**
   * `step` is the index as a text, so index 1 is sent as '1'.
   */
  constructor(
    readonly idStage: number,
    readonly token: string,
    readonly step: string,
  ) {}
}

/**
 * Follows a failed request too, because the failure is ignored.
 */
export class UpdateStepSuccess {
  static readonly type = '[ZELK] Update step success';
  readonly type = UpdateStepSuccess.type;
}

/** Asks the server which checks are missing before the next step. */
export class StartValidations {
  static readonly type = '[ZELK] start validations';
  readonly type = StartValidations.type;

  /**
   * If contact checks are off, the server isn't asked: `ChangeStep` follows at once, except for
   * the direction 'current'.
   */
  constructor(
    readonly idStage: number,
    readonly idAdesione: number,
    readonly stepDirection: StepDirection,
  ) {}
}

export class DoValidations {
  static readonly type = '[ZELK] Do validations';
  readonly type = DoValidations.type;

  constructor(
    readonly validations: ContractValidationsResult,
    readonly stepDirection: StepDirection,
  ) {}
}

/**
 * `executeValidation` is true after `SaveModel`, where the checks for the next step are still due,
 * and false after `SaveModelAndContinue`, where the customer stays.
 */
export class DoRecovery {
  static readonly type = '[ZELK] Do recovery';
  readonly type = DoRecovery.type;

  constructor(
    readonly recovery: ContractRecoveryResult,
    readonly stepDirection: StepDirection,
    readonly executeValidation: boolean,
  ) {}
}

/** The customer sees the dialog of a check. */
export class ValidationLoaded {
  static readonly type = '[ZELK] Validation loaded';
  readonly type = ValidationLoaded.type;
}

export class ConfirmContract extends LinkAction {
  static readonly type = '[ZELK] Confirm Contract';
  readonly type = ConfirmContract.type;
}

export class ConfirmContractSuccess extends LinkSuccessAction {
  static readonly type = '[ZELK] Confirm Contract Success';
  readonly type = ConfirmContractSuccess.type;
}

export class ConfirmContractError extends LinkErrorAction<ConfirmContract> {
  static readonly type = '[ZELK] Confirm Contract Error';
  readonly type = ConfirmContractError.type;
}

export class ValidEmail extends LinkAction {
  static readonly type = '[ZELK] Valid Email';
  readonly type = ValidEmail.type;
}

export class ValidEmailSuccess extends LinkSuccessAction {
  static readonly type = '[ZELK] Valid Email Success';
  readonly type = ValidEmailSuccess.type;
}

export class ValidEmailError extends LinkErrorAction<ValidEmail> {
  static readonly type = '[ZELK] Valid Email Error';
  readonly type = ValidEmailError.type;
}

/** Restores an unfinished contract from a mailed link. */
export class ContractRecoveryRequest extends LinkAction {
  static readonly type = '[ZELK] Contract Recovery Request';
  readonly type = ContractRecoveryRequest.type;
}

export class ContractRecoveryRequestSuccess extends LinkSuccessAction {
  static readonly type = '[ZELK] Contract Recovery Request Success';
  readonly type = ContractRecoveryRequestSuccess.type;

  /**
   * `authToken` is the new one from the server, not the one in the link, and it loads the
   * contract. `recoveryStep` is a number by now: '1' became 1, and a missing step 0.
   */
  constructor(
    idStage: string | number,
    token: string,
    authToken: string,
    readonly adesioneToken: string,
    readonly recoveryStep: number,
  ) {
    super(idStage, token, authToken);
  }
}

/**
 * Keeps the default action type, because recovery can fail after its check has succeeded. The
 * action to repeat is then `ContractRecoveryRequestSuccess`, so the link isn't checked twice.
 */
export class ContractRecoveryRequestError extends LinkErrorAction {
  static readonly type = '[ZELK] Contract Recovery Request Error';
  readonly type = ContractRecoveryRequestError.type;
}

/**
 * A mailed link and a draft both arrive here once the offer and the contract are loaded.
 */
export class ContractRecovery {
  static readonly type = '[ZELK] Contract Recovery';
  readonly type = ContractRecovery.type;

  constructor(
    readonly adesioneConfig: AdesioneConfig,
    readonly adesioneSaveModel: AdesioneSaveModel,
    readonly recoveryStep: number,
  ) {}
}

/** Restores the draft of a saved contract after a reload. */
export class RestoreDraft {
  static readonly type = '[ZELK] Restore Draft';
  readonly type = RestoreDraft.type;

  /**
   * `offerToken` finds the offer and `stage` the contract. A missing offer leads to
   * `InvalidTokenError`, a missing contract to `DraftGone`.
   */
  constructor(
    readonly offerToken: string,
    readonly stage: StageAuth,
    readonly step: number,
  ) {}
}

/** The server no longer has the contract of a draft. */
export class DraftGone {
  static readonly type = '[ZELK] Draft Gone';
  readonly type = DraftGone.type;
}

/**
 * The lookup waits for a pause of one second, and a newer action restarts it: '1' and soon after
 * '12' ask only for '12'.
 */
export class RetrieveVoltureData {
  static readonly type = '[ZELK] Retrieve Volture Data';
  readonly type = RetrieveVoltureData.type;

  constructor(readonly formValues: VoltureFormValues) {}
}

/**
 * Holds the values found, in the shape of the form: a `gasAnno` of 900 arrives as { GAS: {
 * GasAnno: 900 } }.
 */
export class LoadVoltureData {
  static readonly type = '[ZELK] Load Volture Data';
  readonly type = LoadVoltureData.type;

  constructor(readonly model: ContrattoAdesione) {}
}

export class RegisterCreditCardSuccess extends GatewayAction {
  static readonly type = '[ZELK] Register Credit Card Success';
  readonly type = RegisterCreditCardSuccess.type;
}

export class RegisterCreditCardFailure extends GatewayAction {
  static readonly type = '[ZELK] Register Credit Card Failure';
  readonly type = RegisterCreditCardFailure.type;
}
