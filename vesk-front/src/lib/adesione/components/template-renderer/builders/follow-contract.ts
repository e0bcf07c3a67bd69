import { Store } from '@ngrx/store';
import { Observable, concat, debounceTime, distinctUntilChanged, map, skip, take } from 'rxjs';
import { Expression } from '@vesk-common/expressions/parse';
import { formulaHolds } from '@vesk-common/expressions/formula';
import { Projection } from '@vesk-contracts/models/field-settings';
import { AdesioneState } from '../../../stores/adesione-store/adesione.models';
import { getStore, selectModelState } from '../../../stores/adesione-store/adesione.selectors';

/** So long nobody must have typed before formulas are looked at again. */
const FORMULA_PAUSE = 100;

/** Several values of the enrollment as one: whoever reads them never sees some of before beside some of after. */
export function followValues(
  store: Store,
  projections: Record<string, Projection<AdesioneState>>,
): Observable<Record<string, unknown>> {
  const readers = Object.entries(projections);
  return store.select(getStore).pipe(
    map((state) => Object.fromEntries(readers.map(([name, read]) => [name, read(state)]))),
    distinctUntilChanged((before, after) => readers.every(([name]) => before[name] === after[name])),
  );
}

/** Whether a formula of the template holds. At once at first, or fields would show that are to be hidden. */
export function followFormula(store: Store, formula: Expression): Observable<boolean> {
  const model$ = store.select(selectModelState);
  return concat(model$.pipe(take(1)), model$.pipe(skip(1), debounceTime(FORMULA_PAUSE))).pipe(
    map((model) => formulaHolds(formula, model)),
    distinctUntilChanged(),
  );
}
