import { Signal, inject, linkedSignal } from '@angular/core';
import { Store } from '@ngrx/store';
import { AuthState } from '@vesk-common/auth/auth.models';
import { getAuth } from './store-keys';

/**
 * The customer records that a server call covers, for a signed-in session: 0 the selected one, 1 the others,
 * 2 all. Somebody who acts for a record that is not their own sees that one alone.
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

/** Follows `getAnagraficheForService` through changes of the session. Without a logic it gives the selected record. */
export function followAnagrafiche(logic: () => number | null | undefined = () => 0): Signal<number[]> {
  const auth = inject(Store).selectSignal(getAuth);
  return linkedSignal({
    source: () => ({ auth: auth(), logic: logic() ?? 0 }),
    // After a sign-out the records stay, so that the page asks nothing more before it loads anew.
    computation: ({ auth, logic }, previous?: { value: number[] }) =>
      auth.user || !previous ? getAnagraficheForService(auth, logic) : previous.value,
    equal: (one, other) => one.join() === other.join(),
  }).asReadonly();
}
