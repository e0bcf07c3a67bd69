/*
 * Computes each new state of the enrollment from the old one and an action, without side effects.
 * An offer goes from `LoadConfig` through `RenderStep` to `RenderStepSuccess`; then patches fill
 * `model`, a save copies it to `saved`, and `ChangeStep` moves on or completes. The difference
 * between `model` and `saved` is what the customer has not saved yet, and `withSaved` relies on it
 * when a contract comes from the server. The flags in `ui` and `stepForm` together decide the
 * phase that `selectPhase` reports, so a flag left set keeps the enrollment in the wrong phase.
 */
import { Action } from '@ngrx/store';
import { ActionReducer, StateStore } from '@dalo/store/store-class';
import { AdesioneSaveModel } from '@vesk-common/adesione/models/adesione';
import { isRefusal } from '@vesk-common/http/http-utils';
import { isContractComplete } from '@vesk-common/adesione/is-contract-complete';
import { MOVES } from '../../const/step-config';
import { modelOf } from '../../helpers/adesione-contratto';
import { enteredSinceSave } from '../../helpers/entered-since-save';
import { supplyCodeOf } from '../../helpers/voltura-model';
import * as actions from './adesione.actions';
import { AdesioneState, AdesioneStepFormState, AdesioneUiState, ContrattoAdesione } from './adesione.models';

/**
 * `begin` returns this very object, so nothing may change it in place.
 */
export const adesioneInitialState: AdesioneState = {
  config: null,
  ui: {
    currentStepIdx: null,
    isInitializingForm: false,
    isReadyForRendering: false,
    isConfigLoadingError: false,
    isInvalidTokenError: false,
    isSaveError: false,
    isCompleted: false,
    isResuming: false,
  },
  stepForm: {
    isInitialized: false,
    isSubmitted: false,
    isSaving: false,
    isSaved: false,
    isLoadingValidations: false,
  },
  model: {},
  saved: null,
  extraModel: { IdStage: null, Token: null, isLoading: false },
  transferData: {},
  validation: null,
  recovery: null,
};

/** Each key press changes this state. Copy only the records that change, because fields follow single values. */
@StateStore(adesioneInitialState)
export class AdesioneStore {
  /** Removes the contract of an earlier enrollment, but keeps one that a mailed link restores. */
  @ActionReducer(actions.OnWidgetInit)
  begin(state: AdesioneState): AdesioneState {
    // Clearing the flag makes this work once: the next widget starts from the initial state.
    return state.ui.isResuming ? withUi(state, { isResuming: false }) : adesioneInitialState;
  }

  @ActionReducer<Action>(actions.LoadConfig, actions.RestoreDraft)
  loadConfig(state: AdesioneState): AdesioneState {
    // The model stays, so values that were filled in before the offer loads are not lost.
    return withUi(state, {
      currentStepIdx: null,
      isInitializingForm: true,
      isConfigLoadingError: false,
      isInvalidTokenError: false,
    });
  }

  @ActionReducer(actions.LoadConfigSuccess)
  loadConfigSuccess(state: AdesioneState, { config }: actions.LoadConfigSuccess): AdesioneState {
    // `isInitializingForm` stays true, because loading lasts until `RenderStepSuccess`.
    return { ...state, config };
  }

  @ActionReducer(actions.LoadConfigError)
  loadConfigError(state: AdesioneState): AdesioneState {
    return withUi(state, {
      isConfigLoadingError: true,
      isInitializingForm: false,
      isReadyForRendering: false,
    });
  }

  @ActionReducer(actions.InvalidTokenError)
  invalidToken(state: AdesioneState): AdesioneState {
    return withUi(state, { isInvalidTokenError: true, isInitializingForm: false });
  }

  @ActionReducer(actions.RenderStep)
  renderStep(state: AdesioneState, { stepIdx }: actions.RenderStep): AdesioneState {
    // The index is taken as given, without the range check of `changeStep`.
    return withUi(state, { currentStepIdx: stepIdx, isInitializingForm: true, isSaveError: false });
  }

  @ActionReducer(actions.RenderStepSuccess)
  renderStepSuccess(state: AdesioneState): AdesioneState {
    // Once a step is on the screen, the restored contract has been shown, so a later widget must
    // not inherit it.
    const shown = withUi(state, { isInitializingForm: false, isReadyForRendering: true, isResuming: false });
    return withStepForm(shown, { isInitialized: true });
  }

  @ActionReducer(actions.ModelValuePatch)
  patchModel(state: AdesioneState, { model, propsDeleted }: actions.ModelValuePatch): AdesioneState {
    // `overlay` returns a new outer object, so the assignments in the loop don't touch the old
    // state. Deletions come after the patch: a field named in both is removed.
    const patched = overlay(state.model, model);
    for (const [entity, deleted] of Object.entries(propsDeleted)) {
      // `Info` may come from the page's address, and the rules of many fields depend on it.
      if (entity === 'Info') {
        continue;
      }
      // Only the names in `deleted` count, not their values.
      const kept = Object.entries(patched[entity] ?? {}).filter(([field]) => !Object.hasOwn(deleted, field));
      // An entity without fields left becomes undefined rather than an empty record: `{ Pdr: '2'
      // }` without `Pdr` leaves `GAS` undefined.
      patched[entity] = kept.length ? Object.fromEntries(kept) : undefined;
    }
    return { ...state, model: patched };
  }

  @ActionReducer(actions.PrefillPropertiesFromUrl)
  prefill(state: AdesioneState, { model }: actions.PrefillPropertiesFromUrl): AdesioneState {
    // `saved` is not touched, so these values count as unsaved and go over those of a contract
    // that is loaded later.
    return { ...state, model: overlay(state.model, model) };
  }

  @ActionReducer<actions.SaveModel | actions.SaveModelAndContinue>(
    actions.SaveModel,
    actions.SaveModelAndContinue,
  )
  save(state: AdesioneState, { type }: actions.SaveModel | actions.SaveModelAndContinue): AdesioneState {
    const form = { isSubmitted: true, isSaving: true, isSaved: false };
    // `SaveModelAndContinue` doesn't start a wait for checks, but it must not end one that is
    // still running either.
    const isLoadingValidations = type === actions.SaveModel.type || state.stepForm.isLoadingValidations;
    return withStepForm(withUi(state, { isSaveError: false }), { ...form, isLoadingValidations });
  }

  @ActionReducer<actions.SaveModelSuccess | actions.SaveModelAndContinueSuccess>(
    actions.SaveModelSuccess,
    actions.SaveModelAndContinueSuccess,
  )
  saveSuccess(
    state: AdesioneState,
    { extraModel }: actions.SaveModelSuccess | actions.SaveModelAndContinueSuccess,
  ): AdesioneState {
    // Sharing the reference is enough, because changes replace `model` and never write into it.
    const saved = { ...state, saved: state.model, extraModel: { ...extraModel, isLoading: false } };
    // `isLoadingValidations` is left alone, so after `SaveModel` the phase stays `saving` until
    // `ChangeStep` or `ValidationLoaded`.
    return withStepForm(saved, { isSaving: false, isSaved: true });
  }

  /** The customer can try again. If the contract is complete already, the enrollment ends successfully. */
  @ActionReducer<actions.ErrorAction & Action>(
    actions.SaveModelError,
    actions.SaveModelAndContinueError,
    actions.ImportModelError,
  )
  saveError(state: AdesioneState, { error }: actions.ErrorAction): AdesioneState {
    const isCompleted = isContractComplete(error);
    // `isCompleted` is also set back to false on purpose: `changeStep` has already set it when the
    // final import fails, and the last step must open again.
    const failed = withUi(state, { isSaveError: !isCompleted, isCompleted });
    return withStepForm(failed, { isSaving: false, isLoadingValidations: false });
  }

  @ActionReducer(actions.LoadModel)
  loadModel(state: AdesioneState): AdesioneState {
    return withUi(state, { isSaveError: false });
  }

  @ActionReducer(actions.LoadModelSuccess)
  loadModelSuccess(state: AdesioneState, { loadResult }: actions.LoadModelSuccess): AdesioneState {
    // Unlike `recover`, this leaves the stage and its token as they are.
    return withSaved(state, loadResult);
  }

  @ActionReducer(actions.GenerateStageAuth)
  generateStageAuth(state: AdesioneState): AdesioneState {
    // The previous stage and token stay in place while the new request runs.
    const extraModel = { ...state.extraModel, isLoading: true, hasFailed: false };
    return withUi({ ...state, extraModel }, { isSaveError: false });
  }

  @ActionReducer(actions.GenerateStageAuthError)
  generateStageAuthError(state: AdesioneState): AdesioneState {
    return { ...state, extraModel: { ...state.extraModel, isLoading: false, hasFailed: true } };
  }

  @ActionReducer(actions.SetExtraModel)
  setExtraModel(state: AdesioneState, { extraModel }: actions.SetExtraModel): AdesioneState {
    const { IdStage, Token } = extraModel;
    // Builds the record anew, so `hasFailed` from an earlier request disappears.
    return { ...state, extraModel: { IdStage, Token, isLoading: false } };
  }

  @ActionReducer(actions.ChangeStep)
  changeStep(state: AdesioneState, { stepDirection }: actions.ChangeStep): AdesioneState {
    const { currentStepIdx } = state.ui;
    const index = currentStepIdx ?? 0;
    // Without a config the offer counts as having one step, so the last index is 0.
    const last = (state.config?.template.header.numeroStep ?? 1) - 1;
    const next = index + MOVES[stepDirection];
    const moves = next !== index && next >= 0 && next <= last;
    // With two steps the last index is 1. `next` from 1 gives 2, so the index stays and
    // `isCompleted` is set. `prev` from 0 gives -1, which does neither. A false condition spreads
    // nothing, so the flags concerned keep their values.
    const changed = withUi(state, {
      isSaveError: false,
      ...(moves && { currentStepIdx: next, isInitializingForm: true }),
      ...(next > last && { isCompleted: true }),
    });
    return withStepForm(changed, { isLoadingValidations: false });
  }

  @ActionReducer(actions.DoValidations)
  doValidations(state: AdesioneState, { validations, stepDirection }: actions.DoValidations): AdesioneState {
    // The new object makes the selector emit again even if the same result arrives twice.
    return { ...state, validation: { contractValidationsResult: validations, stepDirection } };
  }

  @ActionReducer(actions.DoRecovery)
  doRecovery(
    state: AdesioneState,
    { recovery, stepDirection, executeValidation }: actions.DoRecovery,
  ): AdesioneState {
    return { ...state, recovery: { contractRecoveryResult: recovery, stepDirection, executeValidation } };
  }

  @ActionReducer(actions.ValidationLoaded)
  validationLoaded(state: AdesioneState): AdesioneState {
    return withStepForm(state, { isLoadingValidations: false });
  }

  @ActionReducer(actions.ContractRecoveryRequest)
  requestRecovery(state: AdesioneState): AdesioneState {
    // Without emptying both, `withSaved` would put values typed earlier over the contract of the
    // link. `isResuming` protects the result from the widget's start, whichever comes first.
    return withUi(
      { ...state, model: {}, saved: null },
      {
        isResuming: true,
        isInitializingForm: true,
        isConfigLoadingError: false,
        isInvalidTokenError: false,
      },
    );
  }

  @ActionReducer(actions.ContractRecoveryRequestSuccess)
  loadRecovery(state: AdesioneState): AdesioneState {
    // Only keeps the loading phase going; the contract itself arrives with `ContractRecovery`.
    return withUi(state, { isInitializingForm: true, isConfigLoadingError: false });
  }

  @ActionReducer(actions.ContractRecoveryRequestError)
  recoveryError(state: AdesioneState, { error }: actions.ContractRecoveryRequestError): AdesioneState {
    // A complete contract can't be filled in any more, so its link is treated like a refused one.
    // Exactly one of the two error flags ends up true. `isResuming` stays set, so a widget that
    // starts now still shows the error.
    const isInvalidTokenError = isRefusal(error) || isContractComplete(error);
    return withUi(state, {
      isInitializingForm: false,
      isConfigLoadingError: !isInvalidTokenError,
      isInvalidTokenError,
    });
  }

  @ActionReducer(actions.ContractRecovery)
  recover(
    state: AdesioneState,
    { adesioneConfig, adesioneSaveModel }: actions.ContractRecovery,
  ): AdesioneState {
    const { IdStage, Token } = adesioneSaveModel;
    // The step is not set here and the form still counts as loading; `RenderStep` has to follow.
    const recovered = {
      ...withSaved(state, adesioneSaveModel),
      config: adesioneConfig,
      extraModel: { IdStage, Token, isLoading: false },
    };
    return withUi(recovered, { isInvalidTokenError: false, isConfigLoadingError: false });
  }

  @ActionReducer(actions.LoadVoltureData)
  loadVoltureData(state: AdesioneState, { model }: actions.LoadVoltureData): AdesioneState {
    const code = String(supplyCodeOf(state.model));
    // Data for other supplies is kept, and a second answer for the same code replaces the first.
    return { ...state, transferData: { ...state.transferData, [code]: model } };
  }

  @ActionReducer<actions.RegisterCreditCardSuccess | actions.RegisterCreditCardFailure>(
    actions.RegisterCreditCardSuccess,
    actions.RegisterCreditCardFailure,
  )
  registerCreditCard(
    state: AdesioneState,
    { type, apiResponse }: actions.RegisterCreditCardSuccess | actions.RegisterCreditCardFailure,
  ): AdesioneState {
    const isRegistered = type === actions.RegisterCreditCardSuccess.type;
    // A success without a transaction code is stored as true, so the field still has a value. A
    // failure writes null over an earlier registration.
    const CartaDiCredito = isRegistered ? apiResponse.codTrans || true : null;
    return { ...state, model: overlay(state.model, { Pagamento: { CartaDiCredito } }) };
  }
}

/**
 * Uses the contract from the server, with the customer's unsaved changes. Fields without a value there stay as they are,
 * because an emptied field would get its default value again.
 */
function withSaved(state: AdesioneState, loaded: AdesioneSaveModel): AdesioneState {
  // Starting from the old `saved` keeps fields that the server returns without a value, so they
  // don't look like unsaved changes afterwards.
  const saved = overlay(state.saved ?? {}, modelOf(loaded));
  // Later layers win: the screen, then the server, then unsaved changes. Those are worked out from
  // the old state, before `saved` is replaced. If IT1 was saved and the server now has IT2, a
  // comparison with the new `saved` would take IT1 for the customer's own change and undo the
  // update.
  return { ...state, saved, model: overlay(overlay(state.model, saved), enteredSinceSave(state)) };
}

function withUi(state: AdesioneState, ui: Partial<AdesioneUiState>): AdesioneState {
  return { ...state, ui: { ...state.ui, ...ui } };
}

function withStepForm(state: AdesioneState, stepForm: Partial<AdesioneStepFormState>): AdesioneState {
  return { ...state, stepForm: { ...state.stepForm, ...stepForm } };
}

/**
 * Merges field by field within each entity. Entities missing from `changes` keep their reference,
 * so whatever follows them sees no change. Null and undefined overwrite as well, so this can blank
 * a field but never remove its key; `patchModel` does that itself.
 */
function overlay(model: ContrattoAdesione, changes: ContrattoAdesione): ContrattoAdesione {
  const changed = Object.entries(changes).map(([entity, values]) => [
    entity,
    { ...model[entity], ...values },
  ]);
  return { ...model, ...Object.fromEntries(changed) };
}
