/*
 * Checks which customer records a server call covers, for each scope and for a user who acts for a
 * record of someone else.
 */
import { AnagraficaInfo, AuthState, UserInfo } from '@vesk-common/auth/auth.models';
import { getAnagraficheForService } from './auth-anagrafica';

/**
 * The user's own record is always 1, so any other `selected` means acting for someone else. That
 * is why `session(2, 1, 2, 3)` with scope 2 gives [2] and not [1, 2, 3].
 */
const session = (selected: number, ...all: number[]): AuthState => ({
  pending: false,
  user: { idAnagrafica: 1 } as UserInfo,
  anagrafica: { idAnagrafica: selected } as AnagraficaInfo,
  shared: { anagrafica: all.map((idAnagrafica) => ({ idAnagrafica }) as AnagraficaInfo) },
});

it.each([
  ['the selected record', session(1, 1, 2, 3), 0, [1]],
  ['the other records', session(1, 1, 2, 3), 1, [2, 3]],
  ['no other record when the user has only one', session(1, 1), 1, []],
  ['all records', session(1, 2, 1, 3), 2, [2, 1, 3]],
  ["only the selected record when it is not the user's own", session(2, 1, 2, 3), 2, [2]],
  ['nothing for an unknown scope', session(1, 1, 2), 3, []],
])('a server call covers %s', (_what, state, logic, expected) =>
  expect(getAnagraficheForService(state, logic)).toEqual(expected),
);
