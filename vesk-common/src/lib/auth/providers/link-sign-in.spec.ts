/*
 * Follows links that sign a customer in, from the click to the state of the session. `start`
 * builds the app, with or without a signed-in customer, and fakes the dialog service, so `open`
 * counts questions and failure notices alike. The account behind the link is "maria": a session of
 * "paolo" is another account, one of "maria" the same. A test answers the link's call first and
 * "user/info" second, since the question can come only once the account is known.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { JwtApplyToken, JwtToken, JwtTokenExpired } from '@dalo/jwt/jwt.actions';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { getAuth, getJwt } from '@vesk-common/auth/session-selectors';
import { Impersonate, Login, LoginSuccess, SharedLogin } from '../store/auth.actions';
import { SessionTestBed, sessionOf, tokens } from '../testing/session-test-bed';

const TRUSTED = 'https://area.example.it';
const link = new SharedLogin('token');

describe('a sign-in by link', () => {
  /** Starts the app, signed in as `username`. `answer` is true when the customer accepts the account of the link. */
  const start = (username?: string, answer?: true, embedder = '') => {
    // Closing with undefined stands for a customer who cancels.
    const open = vi.fn(async () => ({ afterClosed: () => of(answer) }));
    const bed = new SessionTestBed({
      trustedOrigins: [TRUSTED],
      providers: [{ provide: LazyDialog, useValue: { open } }],
    });
    bed.page.embedder = embedder;
    if (username) {
      const { userInfo, anagrafiche } = sessionOf('0', [1]);
      bed.dispatch(new Login(username, 'secret', '42'));
      // Takes the sign-in's call without answering it, because `verify` fails on calls that no
      // test has claimed. The tokens and the user are dispatched directly instead.
      bed.call('login');
      bed.dispatch(
        new JwtApplyToken(new JwtToken('old', 'old refresh')),
        new LoginSuccess({ ...userInfo, username }, anagrafiche),
      );
    }
    /** Follows the link, and returns its call. */
    const follow = (action: Impersonate | SharedLogin = link, path = 'shared-login') => {
      bed.dispatch(action);
      return bed.call(path);
    };
    const state = () => ({ ...bed.store.selectSignal(getAuth)(), ...bed.store.selectSignal(getJwt)() });
    return { bed, follow, open, state };
  };

  // Makes an unexpected call to the server fail the test, so each test has to claim the calls that
  // it causes.
  afterEach(() => TestBed.inject(HttpTestingController).verify());

  it.each([
    ['impersonate', new Impersonate('token', 'of the link')],
    ['shared-login', link],
  ])('calls "%s"', async (path, action) => {
    const { bed, follow, open, state } = start(undefined, true);
    const call = follow(action, path);
    call.flush(tokens('new'));
    bed.answer('user/info', sessionOf('0', [5]));
    // The question opens asynchronously, so the outcome has to be waited for.
    await vi.waitFor(() => expect(state().pending).toBe(false));
    expect(call.request.body).toEqual({ token: 'token', fingerprint: state().fingerprint });
    // At least one digit of hash and the 13 digits of the time make 14. The fingerprint in the
    // link, "of the link", would not match.
    expect(call.request.body.fingerprint).toMatch(/^\d{14,}$/);
    expect(bed.last).toMatchObject({ type: LoginSuccess.type, idAnagraficaDefault: 5, isSso: true });
    expect(state().access).toBe('new access');
    expect(open).toHaveBeenCalledOnce();
  });

  // Each row gives the signed-in user, the answer, the embedding site, whether a question is due,
  // and the actions that follow. Two cases need no question: a frame of a trusted origin, and a
  // link to the customer's own account, which also needs no `Logout`.
  it.each([
    [
      'switches the account when the signed-in customer accepts',
      'paolo',
      true,
      '',
      true,
      ['Logout', 'LoginSuccess'],
    ],
    ['keeps the account when the signed-in customer refuses', 'paolo', undefined, '', true, []],
    [
      "switches the account without a question in a frame of the retailer's site",
      'paolo',
      undefined,
      TRUSTED,
      false,
      ['Logout', 'LoginSuccess'],
    ],
    [
      'keeps the account when the customer refuses in a frame of another site',
      'paolo',
      undefined,
      'https://example.com',
      true,
      [],
    ],
    ['signs no user in when a signed-out visitor refuses', undefined, undefined, '', true, []],
    [
      "begins a new session without a question when the account is the customer's own",
      'maria',
      undefined,
      '',
      false,
      ['LoginSuccess'],
    ],
  ] as const)('%s', async (_what, username, answer, embedder, isAsked, follows) => {
    const { bed, follow, open, state } = start(username, answer, embedder);
    const before = state();
    // Forgets the actions of `start`, whose own `LoginSuccess` would be counted below.
    bed.dispatched.length = 0;
    follow().flush(tokens('new'));
    bed.answer('user/info', sessionOf('0', [5]));
    await vi.waitFor(() => expect(state().pending).toBe(false));
    expect(open).toHaveBeenCalledTimes(Number(isAsked));
    expect(bed.dispatchedTypes.filter((type) => ['Logout', 'LoginSuccess'].includes(type))).toEqual(follows);
    if (follows.length) {
      expect(state()).toMatchObject({ user: { username: 'maria' }, access: 'new access' });
    } else {
      // Covers the tokens too: those of the refused account must leave no trace.
      expect(state()).toEqual(before);
      if (username) {
        // A customer who stays signed in has their user data read again. For a visitor without a
        // session no such call may go out.
        bed.call('user/info');
      }
    }
  });

  // 401 stands for a refused link, 503 for a server in trouble. Neither may touch the running
  // session.
  it.each([401, 503])(
    'keeps the session when the server answers %i, and tells of the failure',
    async (status) => {
      const { bed, follow, open, state } = start('paolo');
      const before = state();
      follow().flush(null, { status, statusText: 'Refused' });
      expect(state()).toEqual(before);
      await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
      bed.call('user/info');
    },
  );

  // The old session's refresh is refused while the link's call is still open. A `Logout` at that
  // moment would spoil the pending sign-in, so the decision waits. "maria" then gets the new
  // tokens; "paolo" is asked, declines, and loses the old session at the next refused refresh.
  it.each([
    ['maria', 'new access'],
    ['paolo', undefined],
  ])('goes on when the server ends the old session of %s meanwhile', async (username, access) => {
    const { bed, follow, state } = start(username);
    const call = follow();
    bed.dispatch(new JwtTokenExpired('old refresh', '1', username));
    bed.refuse('refresh-token', 401);
    call.flush(tokens('new'));
    expect(bed.dispatchedTypes).not.toContain('Logout');
    bed.answer('user/info', sessionOf('0', [5]));
    await vi.waitFor(() => expect(state().pending).toBe(false));
    if (!access) {
      // The customer refused the account of the link, so the old session asks for tokens again.
      bed.refuse('refresh-token', 401);
    }
    expect(Boolean(state().user)).toBe(Boolean(access));
    expect(state().access).toBe(access);
  });
});
