import { Injectable, Injector, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, concat, debounceTime, distinctUntilChanged, map, share, take } from 'rxjs';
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

/** One pause for all formulas: the first field that they show would else make the next one wait again. */
@Injectable({ providedIn: 'root' })
class StillContract {
  readonly now$ = inject(Store).select(selectModelState).pipe(take(1));
  readonly later$ = inject(Store).select(selectModelState).pipe(debounceTime(FORMULA_PAUSE), share());
}

/** Whether a formula of the template holds. At once at first, or fields would show that are to be hidden. */
export function followFormula(injector: Injector, formula: Expression): Observable<boolean> {
  const { now$, later$ } = injector.get(StillContract);
  return concat(now$, later$).pipe(
    map((model) => formulaHolds(formula, model)),
    distinctUntilChanged(),
  );
}
