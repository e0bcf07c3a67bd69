/*
 * Checks which single refusal loginRefusal picks when the errors of one answer hold several
 * reasons, or none that it knows.
 */
import { LoginErrors } from '../auth.models';
import { LoginRefusal, loginRefusal } from './login-refusal';

describe('loginRefusal', () => {
  // The flags of a row may stand in any order, since the order of the steps in loginRefusal
  // decides. A phoneNotVerified of null counts as no request, because only a string such as '333'
  // passes the typeof test. With no step left, the result is 'authenticatingUser', as for
  // userNotFound, which has no step.
  it.each<[string, LoginErrors, LoginRefusal]>([
    [
      'the mail address before the number',
      { credential: { mailNotVerified: true, phoneNotVerified: '333' } },
      'verifyMail',
    ],
    [
      'a number before the activation',
      { credential: { phoneNotVerified: '333', ammCondNotVerified: true } },
      'verifyPhone',
    ],
    [
      'unverified contacts before wrong credentials',
      { invalidCredential: true, credential: { ammCondNotVerified: true } },
      'awaitActivation',
    ],
    ['no request for a verified number', { credential: { phoneNotVerified: null } }, 'authenticatingUser'],
    [
      'wrong credentials before the state of the account',
      { invalidCredential: true, credential: { userNotActive: true, passwordExpired: true } },
      'invalidCredential',
    ],
    [
      'an inactive user before an old password',
      { credential: { userNotActive: true, passwordExpired: true } },
      'userNotActive',
    ],
    ['a missing answer', { apiNotReachable: true }, 'authenticatingUser'],
    ['an identity without a user', { userNotFound: true }, 'authenticatingUser'],
  ])('reports %s', (_case, errors, expected) => {
    expect(loginRefusal(errors)).toBe(expected);
  });
});
