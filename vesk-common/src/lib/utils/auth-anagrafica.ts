import { AuthState } from '@vesk-common/auth/store/auth.models';

/**
 * The customer records that a server call covers, for a signed-in session: 0 the selected one, 1 the others,
 * 2 all. Somebody who acts for a record that is not their own sees that one alone.
 */
export function getAnagraficheForService({ user, anagrafica, shared }: AuthState, logic: number): number[] {
  const selected = anagrafica?.idAnagrafica;
  const all = shared?.anagrafica.map(({ idAnagrafica }) => idAnagrafica) ?? [];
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
