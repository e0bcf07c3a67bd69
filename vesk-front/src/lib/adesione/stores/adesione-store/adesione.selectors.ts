import { Store, createFeatureSelector, createSelector } from '@ngrx/store';
import { Observable, distinctUntilChanged, map } from 'rxjs';
import { AdesioneState, ContrattoAdesione } from './adesione.models';

export const featureKey = 'adesione';

export const getStore = createFeatureSelector<AdesioneState>(featureKey);

/** Selects a value that is worked out from the state of the enrollment. */
export const selectStateFn = <T>(fn: (state: AdesioneState) => T) => createSelector(getStore, fn);

export const selectConfigState = selectStateFn(({ config }) => config);
export const selectUiState = selectStateFn(({ ui }) => ui);
export const selectStepIdxState = selectStateFn(({ ui }) => ui.currentStepIdx);
export const selectCompletedState = selectStateFn(({ ui }) => ui.isCompleted);
export const selectIsInitializingForm = selectStateFn(({ ui }) => ui.isInitializingForm);
export const selectIsReadyForRendering = selectStateFn(({ ui }) => ui.isReadyForRendering);
export const selectStepForm = selectStateFn(({ stepForm }) => stepForm);
export const selectModelState = selectStateFn(({ model }) => model);
export const selectExtraModelState = selectStateFn(({ extraModel }) => extraModel);
export const selectValidationState = selectStateFn(({ validation }) => validation);
export const selectRecoveryState = selectStateFn(({ recovery }) => recovery);

/**
 * How far an enrollment is. `loading`: the offer is loaded, or a step is built. `not-found`: the offer doesn't exist.
 * `failed`: the offer could not be loaded. `open`: the customer can fill in a step. `saving`: the step is saved, or the
 * server is asked for missing checks. `complete`: the contract can't be changed any more.
 */
export type AdesionePhase = 'idle' | 'loading' | 'not-found' | 'failed' | 'open' | 'saving' | 'complete';

export const selectPhase = selectStateFn(
  ({ ui, stepForm }): AdesionePhase =>
    (ui.isInvalidTokenError && 'not-found') ||
    (ui.isConfigLoadingError && 'failed') ||
    (ui.isCompleted && 'complete') ||
    (ui.isInitializingForm && 'loading') ||
    ((stepForm.isSaving || stepForm.isLoadingValidations) && 'saving') ||
    (ui.isReadyForRendering ? 'open' : 'idle'),
);

/** Follows a value of the contract; null where there is none. */
export function observeAdesioneModelValue<T>(
  store: Store,
  getter: (model: ContrattoAdesione) => T,
): Observable<NonNullable<T> | null> {
  return store.select(selectModelState).pipe(
    map((model) => getter(model) ?? null),
    distinctUntilChanged(),
  );
}
