/*
 * Checks the session reducer as a pure function, without effects or a server. Each row replays a
 * list of actions from the initial state and compares the whole resulting state, so a field that
 * should have been dropped also shows up. The last tests cover what such a comparison can't: that
 * an unchanged user keeps the identical state object, and how the tags are combined from the
 * state.
 */
import { Action } from '@ngrx/store';
import { createStateReducer } from '@dalo/store/store-class';
import { getCurrentStickers } from '@vesk-common/auth/session-selectors';
import { sessionOf } from '../testing/session-test-bed';
import {
  ChangeAnagrafica,
  DropLinkLogin,
  Impersonate,
  Login,
  LoginClearErrors,
  LoginFailure,
  LoginSuccess,
  Logout,
  SetFingerprint,
  SharedLogin,
  UpdateUserInfo,
} from './auth.actions';
import { AuthState } from '../auth.models';
import { AuthStore } from './auth.store';

/**
 * Built from the decorated class. Called with an undefined state, it starts from the signed-out
 * one.
 */
const reduce = createStateReducer<AuthState>(AuthStore);
/** Each action as a link would carry it: a plain record. */
const after = (...actions: Action[]) =>
  actions.map((action) => JSON.parse(JSON.stringify(action))).reduce(reduce, undefined) as AuthState;

/**
 * The user has the tags '5' and owns record 1, which has the tags 'a'. Records 2 and 3 exist to be
 * chosen instead.
 */
const { userInfo, anagrafiche } = sessionOf('5', [1, 'a'], [2], [3]);
const login = new Login('maria', 'secret', '42');
const success = new LoginSuccess(userInfo, anagrafiche);
/**
 * Has no `isAdmin`, because a Login without it leaves the field undefined, and `toEqual` treats an
 * undefined field like a missing one.
 */
const signedIn = {
  pending: false,
  fingerprint: '42',
  user: userInfo,
  anagrafica: anagrafiche[0],
  shared: { anagrafica: anagrafiche },
};
/**
 * Here `isAdmin` is false and not undefined, since a sign-out or refusal goes back to the initial
 * state.
 */
const signedOut = { pending: false, isAdmin: false };

describe('the session', () => {
  // Rows that begin with `login, success` show what an open session keeps. Another Login with
  // fingerprint '1' changes only `pending`, so '42' stays. After an expiry, `expiredUser` has to
  // outlast both the next Login and its refusal. An unknown record, 9, is treated differently by
  // the two actions: a sign-in ends with no record selected, a change keeps the current one.
  it.each([
    ['the start of a sign-in', [login], { pending: true, fingerprint: '42' }],
    [
      'the start of another sign-in',
      [login, success, new Login('a', 'b', '1')],
      { ...signedIn, pending: true },
    ],
    [
      "an operator's sign-in, then a link",
      [new Login('a', 'b', '1', true), new Impersonate('t', '2')],
      { pending: true, isAdmin: true, fingerprint: '2' },
    ],
    ['a link without a fingerprint', [login, new SharedLogin('t')], { pending: true }],
    ['a sign-in', [login, success], signedIn],
    [
      'a link that a signed-in user opens',
      [login, success, new SharedLogin('t')],
      { ...signedIn, pending: true },
    ],
    ['a link that signed no user in', [login, success, new SharedLogin('t'), new DropLinkLogin()], signedIn],
    [
      'a sign-in with another record',
      [login, new LoginSuccess(userInfo, anagrafiche, 3)],
      { ...signedIn, anagrafica: anagrafiche[2] },
    ],
    [
      'a sign-in with an unknown record',
      [login, new LoginSuccess(userInfo, anagrafiche, 9)],
      { ...signedIn, anagrafica: undefined },
    ],
    [
      'a refusal',
      [login, new LoginFailure({ invalidCredential: true })],
      { ...signedOut, errors: { invalidCredential: true } },
    ],
    [
      'a refusal while a user is signed in',
      [login, success, new LoginFailure({ invalidCredential: true })],
      { ...signedIn, errors: { invalidCredential: true } },
    ],
    [
      'a refusal after the session has run out',
      [login, success, Logout.afterExpiry(false), login, new LoginFailure({ invalidCredential: true })],
      { ...signedOut, expiredUser: userInfo.idContatto, errors: { invalidCredential: true } },
    ],
    [
      'a refusal that the customer has read',
      [new LoginFailure({ invalidCredential: true }), new LoginClearErrors()],
      signedOut,
    ],
    ['a sign-out', [login, success, new Logout()], signedOut],
    ['a new fingerprint', [login, success, new SetFingerprint('7')], { ...signedIn, fingerprint: '7' }],
    [
      'a change of the record',
      [login, success, new ChangeAnagrafica(2)],
      { ...signedIn, anagrafica: anagrafiche[1] },
    ],
    ['a change to an unknown record', [login, success, new ChangeAnagrafica(9)], signedIn],
    [
      'a change of the user',
      [login, success, new UpdateUserInfo({ email: 'a@b.it' })],
      { ...signedIn, user: { ...userInfo, email: 'a@b.it' } },
    ],
  ])('has the expected state after %s', (_what, actions, state) => expect(after(...actions)).toEqual(state));

  // The state holds a JSON copy of the user while the action holds the original object, so the
  // match has to be by content. `toBe` then demands the very same state object.
  it.each([new UpdateUserInfo(), new UpdateUserInfo(userInfo)])(
    'stays the same object when the user has not changed',
    (action) => {
      const state = after(login, success);
      expect(reduce(state, action)).toBe(state);
    },
  );

  // The tags are hexadecimal bit masks that are joined: 5 is 0101 and a is 1010, which gives 1111,
  // or f. While the sign-in is pending there is no user, and so no tags.
  it('has the tags of the user and of the record', () => {
    expect(getCurrentStickers({ auth: after(login, success) })).toBe('0000000f');
    expect(getCurrentStickers({ auth: after(login) })).toBeUndefined();
  });
});
