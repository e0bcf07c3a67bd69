import { Action } from '@ngrx/store';
import { createStateReducer } from '@dalo/store/store-class';
import { getCurrentStickers } from '@vesk-common/auth/store-keys';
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

const reduce = createStateReducer<AuthState>(AuthStore);
/** Each action as a link would carry it: a plain record. */
const after = (...actions: Action[]) =>
  actions.map((action) => JSON.parse(JSON.stringify(action))).reduce(reduce, undefined) as AuthState;

const { userInfo, anagrafiche } = sessionOf('5', [1, 'a'], [2], [3]);
const login = new Login('maria', 'secret', '42');
const success = new LoginSuccess(userInfo, anagrafiche);
const signedIn = {
  pending: false,
  fingerprint: '42',
  user: userInfo,
  anagrafica: anagrafiche[0],
  shared: { anagrafica: anagrafiche },
};
const signedOut = { pending: false, isAdmin: false };

describe('the session', () => {
  it.each([
    ['a sign-in', [login], { pending: true, fingerprint: '42' }],
    [
      'the user in during a sign-in',
      [login, success, new Login('a', 'b', '1')],
      { ...signedIn, pending: true },
    ],
    [
      "an operator's sign-in, then a link",
      [new Login('a', 'b', '1', true), new Impersonate('t', '2')],
      { pending: true, isAdmin: true, fingerprint: '2' },
    ],
    ['a link without a fingerprint', [login, new SharedLogin('t')], { pending: true }],
    ['the user in', [login, success], signedIn],
    [
      'the user in while a link asks for another',
      [login, success, new SharedLogin('t')],
      { ...signedIn, pending: true },
    ],
    [
      'the user in when the link has come to nothing',
      [login, success, new SharedLogin('t'), new DropLinkLogin()],
      signedIn,
    ],
    [
      'the user in with another record',
      [login, new LoginSuccess(userInfo, anagrafiche, 3)],
      { ...signedIn, anagrafica: anagrafiche[2] },
    ],
    [
      'the user in without a record',
      [login, new LoginSuccess(userInfo, anagrafiche, 9)],
      { ...signedIn, anagrafica: undefined },
    ],
    [
      'a refusal',
      [login, new LoginFailure({ invalidCredential: true })],
      { ...signedOut, errors: { invalidCredential: true } },
    ],
    [
      'the user in after a refusal',
      [login, success, new LoginFailure({ invalidCredential: true })],
      { ...signedIn, errors: { invalidCredential: true } },
    ],
    [
      'a refusal that was read',
      [new LoginFailure({ invalidCredential: true }), new LoginClearErrors()],
      signedOut,
    ],
    ['the user out', [login, success, new Logout()], signedOut],
    ['another fingerprint', [login, success, new SetFingerprint('7')], { ...signedIn, fingerprint: '7' }],
    [
      'another record',
      [login, success, new ChangeAnagrafica(2)],
      { ...signedIn, anagrafica: anagrafiche[1] },
    ],
    ['the record when the other is unknown', [login, success, new ChangeAnagrafica(9)], signedIn],
    [
      'changed members of the user',
      [login, success, new UpdateUserInfo({ email: 'a@b.it' })],
      { ...signedIn, user: { ...userInfo, email: 'a@b.it' } },
    ],
  ])('holds %s', (_what, actions, state) => expect(after(...actions)).toEqual(state));

  it.each([new UpdateUserInfo(), new UpdateUserInfo(userInfo)])(
    'stays the same object when the user is',
    (action) => {
      const state = after(login, success);
      expect(reduce(state, action)).toBe(state);
    },
  );

  it('has the tags of the user and of the record', () => {
    expect(getCurrentStickers({ auth: after(login, success) })).toBe('0000000f');
    expect(getCurrentStickers({ auth: after(login) })).toBeUndefined();
  });
});
