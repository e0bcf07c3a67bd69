import { Injectable, Injector, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, concat, debounceTime, distinctUntilChanged, map, share, take } from 'rxjs';
import { Expression } from '@vesk-common/expressions/parse';
import { isFormulaTrue } from '@vesk-common/expressions/formula';
import { elementsOf, isFieldLayoutElement } from '@vesk-contracts/helpers/layout-elements';
import { Projection } from '@vesk-contracts/models/field-settings';
import { AdesioneState } from '../../../stores/adesione-store/adesione.models';
import { getStore, selectModelState, selectStateFn } from '../../../stores/adesione-store/adesione.selectors';

/** How long the contract must stay unchanged before formulas are calculated again, in milliseconds. */
const FORMULA_PAUSE = 100;

/**
 * The enrollment with the default values of the step, for the rules of its fields. The rules start before the store has
 * these values. Without them, the rules would empty fields that show because of a default value.
 */
export const selectStateWithDefaults = selectStateFn((state): AdesioneState => {
  const { config, ui } = state;
  const step = config?.template.layout[ui.currentStepIdx ?? 0];
  const fields = step ? elementsOf(step).filter(isFieldLayoutElement) : [];
  const model = { ...state.model };
  for (const { entity, field } of fields) {
    const defaultValue = config?.template.settings[entity]?.[field]?.defaultValue;
    if (defaultValue && model[entity]?.[field] === undefined) {
      model[entity] = { ...model[entity], [field]: defaultValue };
    }
  }
  return { ...state, model };
});

/** Follows several values of the enrollment together, so that no emission mixes old and new ones. */
export function followValues(
  store: Store,
  projections: Record<string, Projection<AdesioneState>>,
  source = getStore,
): Observable<Record<string, unknown>> {
  const readers = Object.entries(projections);
  return store.select(source).pipe(
    map((state) => Object.fromEntries(readers.map(([name, read]) => [name, read(state)]))),
    distinctUntilChanged((before, after) => readers.every(([name]) => before[name] === after[name])),
  );
}

/** All formulas share one pause. Otherwise each field that appears would delay the other formulas again. */
@Injectable({ providedIn: 'root' })
class ContractForFormulas {
  readonly now$ = inject(Store)
    .select(selectStateWithDefaults)
    .pipe(
      map(({ model }) => model),
      take(1),
    );
  readonly later$ = inject(Store).select(selectModelState).pipe(debounceTime(FORMULA_PAUSE), share());
}

/** Emits whether a formula is true. The first result comes at once, so that no hidden field appears. */
export function followFormula(injector: Injector, formula: Expression): Observable<boolean> {
  const { now$, later$ } = injector.get(ContractForFormulas);
  return concat(now$, later$).pipe(
    map((model) => isFormulaTrue(formula, model)),
    distinctUntilChanged(),
  );
}
