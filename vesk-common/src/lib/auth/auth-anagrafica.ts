import { Signal, inject, linkedSignal } from '@angular/core';
import { Store } from '@ngrx/store';
import { AuthState } from '@vesk-common/auth/auth.models';
import { getAuth } from './session-selectors';

/**
 * Ids of the customer records that a server call covers. `logic` is 0 for the selected record, 1 for the others, 2 for
 * all. A user who acts for a record that is not their own gets only that one.
 */
export function getAnagraficheForService({ user, anagrafica, shared }: AuthState, logic: number): number[] {
  const selected = anagrafica?.idAnagrafica;
  const all = shared?.anagrafica.filter(Boolean).map(({ idAnagrafica }) => idAnagrafica) ?? [];
  switch (selected === user?.idAnagrafica ? logic : 0) {
    case 0:
      return selected === undefined ? [] : [selected];
    case 1:
      return all.filter((id) => id !== selected);
    case 2:
      return all;
    default:
      return [];
  }
}

/** `getAnagraficheForService` as a signal. Without a logic it gives the selected record. */
export function followAnagrafiche(logic: () => number | null | undefined = () => 0): Signal<number[]> {
  const auth = inject(Store).selectSignal(getAuth);
  return linkedSignal({
    source: () => ({ auth: auth(), logic: logic() ?? 0 }),
    // Keeps the records after a sign-out, because a change would make the page call the server before it loads anew.
    computation: ({ auth, logic }, previous?: { value: number[] }) =>
      auth.user || !previous ? getAnagraficheForService(auth, logic) : previous.value,
    equal: (one, other) => one.join() === other.join(),
  }).asReadonly();
}
