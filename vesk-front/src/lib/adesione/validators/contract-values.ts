import { AbstractControl, ValidationErrors } from '@angular/forms';
import { Store } from '@ngrx/store';
import { Observable, catchError, combineLatest, of } from 'rxjs';
import { REFUSED_UNCHECKED, isRefusedUnchecked } from '@qor/forms/unchecked';
import { stateObservableValue } from '@vesk-common/state-utils';
import { AdesioneState } from '../stores/adesione-store/adesione.models';
import { getStore, observeAdesioneModelValue } from '../stores/adesione-store/adesione.selectors';

/** How long a value must stay unchanged before the server checks it, in milliseconds. */
export const VALIDATION_DEBOUNCE = 300;

/** A value that the server could not check can't be saved. The next try to save checks it again. */
export const refuseUnchecked = (verdict: Observable<ValidationErrors | null>) =>
  verdict.pipe(catchError(() => of(REFUSED_UNCHECKED)));

/** True if the control holds a value that is known to be wrong. */
export const isWrong = (control: AbstractControl | null) =>
  Boolean(control?.value && control.invalid && !isRefusedUnchecked(control));

/** Checks read other fields from the store, not from the form, because the fields may be on another step. */
export function currentAdesione(store: Store): AdesioneState {
  return stateObservableValue(store.select(getStore));
}

/** Emits when one of these fields changes: `whenChanged(store, { Volturato: ['Piva', 'CFisc'] })`. */
export function whenChanged(store: Store, fields: Record<string, readonly string[]>): Observable<unknown> {
  const values = Object.entries(fields).flatMap(([entity, names]) =>
    names.map((name) => observeAdesioneModelValue(store, (model) => model[entity]?.[name])),
  );
  return combineLatest(values);
}
