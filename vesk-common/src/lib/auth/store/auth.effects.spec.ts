/*
 * Drives the sign-in and session effects against a fake backend and reads the outcome from the
 * store. A test dispatches an action on the SessionTestBed, takes the request that this causes
 * with `call`, `answer` or `refuse`, then checks the state, the tokens or the dispatched actions.
 * The first group signs in with a password, where `login` must be answered before `user/info` is
 * asked. The second starts from an open session with the access token `old` and shows which
 * answers renew it, end it or leave it alone. Timers are faked, so a wait of a minute passes at
 * once.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { catchError } from 'rxjs';
import { JwtApplyToken, JwtToken, JwtTokenExpired } from '@dalo/jwt/jwt.actions';
import { $api } from '@vesk-common-root/api';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { getAuth, getJwt } from '@vesk-common/auth/session-selectors';
import { SessionTestBed, sessionOf, tokens } from '../testing/session-test-bed';
import { findReturnPage, keepReturnPage } from '../return-page';
import { Login, LoginSuccess, Logout, TryRefreshUserInfo } from './auth.actions';
import { AuthState } from '../auth.models';

const INCLUDED = { stickersIncluded: ['1'] };

const authOf = (bed: SessionTestBed): AuthState => bed.store.selectSignal(getAuth)();
/**
 * Without an argument, the session has a user without tags and the records 1 and 2.
 */
const signedIn = ({ userInfo, anagrafiche } = sessionOf('0', [1], [2])) =>
  new LoginSuccess(userInfo, anagrafiche);

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  // Fails the test if a request was sent that it did not take. Tests that expect no request rely
  // on this instead of checking it themselves.
  TestBed.inject(HttpTestingController).verify();
  vi.useRealTimers();
});

describe('sign-in with a password', () => {
  // In `sessionOf`, the first argument holds the tags of the user and each array one record with
  // its id and, optionally, its tags. The user's own record is 1. With required tags, both the
  // user and the record need them: user '1' with the records 2, 1 and 3 gets 3, because only 3
  // carries '1' too.
  it.each([
    ["selects the user's own record", sessionOf('0', [1], [2]), undefined, false, 1],
    [
      "selects the first record when the user's own is missing",
      sessionOf('0', [3], [2]),
      undefined,
      false,
      3,
    ],
    ["selects the only record, which is not the user's own", sessionOf('0', [3]), undefined, false, 3],
    [
      'selects the first record with the required tags',
      sessionOf('1', [2], [1], [3, '1']),
      INCLUDED,
      false,
      3,
    ],
    ['lets an operator in without the required tags', sessionOf('0', [1]), INCLUDED, true, 1],
    ['refuses a user without the required tags', sessionOf('0', [1, '1']), INCLUDED, false, undefined],
    ['refuses a user whose records lack the required tags', sessionOf('1', [1]), INCLUDED, false, undefined],
  ])('%s', (_what, session, selection, isAdmin, selected) => {
    const bed = new SessionTestBed();
    // The hash is there to show that the stored login address comes without it.
    bed.page.href = 'https://localhost/login#vskdo=actions';
    bed.dispatch(new Login('maria', 'secret', '42', isAdmin, selection));
    const login = bed.call('login');
    expect(login.request.body).toEqual({
      username: 'maria',
      password: 'secret',
      fingerprint: '42',
      app: true,
    });
    login.flush(tokens('new'));
    const info = bed.call('user/info');
    // The user is read with the tokens of the reply just received, before the sign-in as a whole
    // has succeeded.
    expect(info.request.headers.get('Authorization')).toBe('Bearer new access');
    info.flush(session);
    // Only an operator's sign-in goes on to ask for privileges. For the other rows, `verify` would
    // report such a request.
    if (isAdmin) {
      bed.answer('admin/privileges', {});
    }

    expect(authOf(bed).anagrafica?.idAnagrafica).toBe(selected);
    expect(authOf(bed).errors).toEqual(selected ? undefined : { missingMandatoryStickers: true });
    // A sign-in refused for missing tags leaves no login address behind, although the server had
    // accepted the password.
    expect(localStorage.getItem('loginUrl')).toBe(selected ? 'https://localhost/login' : null);
  });

  // A reply with status 200 can still be a refusal, so the reasons in its body count and not the
  // status alone.
  it.each([
    ['the reasons of the server', 400, { invalidCredential: true }, { invalidCredential: true }],
    [
      'reasons that come with the status of a success',
      200,
      { invalidCredential: true },
      { invalidCredential: true },
    ],
    ['"apiNotReachable" when the server gives no reason', 500, undefined, { apiNotReachable: true }],
  ])('keeps %s after a refusal', (_what, status, errors, shown) => {
    const bed = new SessionTestBed();
    bed.dispatch(new Login('maria', 'wrong', '42'));
    bed.refuse('login', status, errors);
    expect(authOf(bed)).toEqual({ pending: false, isAdmin: false, errors: shown });
  });

  // The kept page names the record that was open when the session ran out. Record 2 is in the new
  // session and differs from the user's own, so it is passed on; 1 is the user's own and 9 is not
  // in the session, so both give null and the store falls back to the user's own record.
  it.each([
    [2, 2],
    [1, null],
    [9, null],
  ])(
    "after a session for the record %i ran out, selects %s (null: the user's own)",
    (idAnagrafica, first) => {
      const session = sessionOf('0', [1], [2]);
      // Has to equal the `idContatto` of the kept page, so that the page belongs to the user who
      // signs in.
      session.userInfo.idContatto = 7;
      const bed = new SessionTestBed();
      keepReturnPage({ url: 'https://localhost/4', selections: [], idContatto: 7, idAnagrafica });
      bed.dispatch(new Login('maria', 'secret', '42'));
      bed.answer('login', tokens('new'));
      bed.answer('user/info', session);
      expect(bed.dispatched).toContainEqual(
        expect.objectContaining({ type: LoginSuccess.type, idAnagraficaDefault: first }),
      );
    },
  );

  // The request is taken before the clock moves, so that its cancellation can be observed after
  // 60,000 ms. The state is that of a signed-out user with a reason to show.
  it('fails when the server does not answer for a minute', () => {
    vi.useFakeTimers();
    const bed = new SessionTestBed();
    bed.dispatch(new Login('maria', 'secret', '42'));
    const call = bed.call('login');
    vi.advanceTimersByTime(60_000);
    vi.useRealTimers();
    expect(call.cancelled).toBe(true);
    expect(authOf(bed)).toEqual({ pending: false, isAdmin: false, errors: { apiNotReachable: true } });
  });

  it('cancels the first sign-in when a second one starts', () => {
    const bed = new SessionTestBed();
    bed.dispatch(new Login('maria', 'secret', '1'));
    const first = bed.call('login');
    bed.dispatch(new Login('paolo', 'secret', '2'));
    expect(first.cancelled).toBe(true);
    // Only the second request is still open here. Its reply holds no tokens, which counts as a
    // failure even though the status is that of a success.
    bed.answer('login', {});
    expect(bed.dispatchedTypes.at(-1)).toBe('LoginFailure');
  });

  it('fails when the browser refuses to store the session', () => {
    const bed = new SessionTestBed();
    // Storage disappears after the bed has been built and before the session would be stored. The
    // globals come back before the check, so that the later clean-up finds them.
    vi.stubGlobal('localStorage', undefined);
    bed.dispatch(new Login('maria', 'secret', '42'));
    bed.answer('login', tokens('new'));
    bed.answer('user/info', sessionOf('0', [1]));
    vi.unstubAllGlobals();
    expect(authOf(bed)).toEqual({ pending: false, isAdmin: false, errors: { storageBlocked: true } });
  });

  // A 401 for `user/info` during a sign-in is a failed sign-in, not the end of a session: no
  // Logout is dispatched, and the tokens from the first reply are thrown away.
  it('stores no tokens when the user cannot be read', () => {
    const bed = new SessionTestBed();
    bed.dispatch(new Login('maria', 'secret', '42'));
    bed.answer('login', tokens('new'));
    bed.refuse('user/info', 401);
    expect(bed.store.selectSignal(getJwt)()).toEqual({ expired: false });
    expect(authOf(bed).errors).toEqual({ apiNotReachable: true });
    expect(bed.dispatchedTypes).not.toContain('Logout');
  });
});

describe('an open session', () => {
  let bed: SessionTestBed;

  // The Login puts the fingerprint '42' into the state, which the renewals below repeat. Its
  // request is taken but left unanswered, because LoginSuccess is dispatched by hand, and `verify`
  // would otherwise report it. Emptying the list keeps these preparations out of later checks on
  // dispatched actions.
  beforeEach(() => {
    bed = new SessionTestBed();
    bed.dispatch(new Login('maria', 'secret', '42'), new JwtApplyToken(new JwtToken('old', 'old refresh')));
    bed.call('login');
    bed.dispatch(signedIn());
    bed.dispatched.length = 0;
  });

  const access = () => bed.store.selectSignal(getJwt)().access;

  it('renews its tokens with the fingerprint of its sign-in', () => {
    bed.dispatch(new JwtTokenExpired('old refresh', '1', 'maria'));
    const call = bed.call('refresh-token');
    expect(call.request.body).toEqual({
      refresh_token: 'old refresh',
      username: 'maria',
      fingerprint: '42',
    });
    call.flush(tokens('new'));
    expect(access()).toBe('new access');
  });

  // The action carries an empty user name here, so the one in the request can only come from the
  // session.
  it("renews tokens without a user name with the signed-in user's", () => {
    bed.dispatch(new JwtTokenExpired('old refresh', '1', ''));
    expect(bed.call('refresh-token').request.body).toMatchObject({ username: 'maria' });
  });

  // Renewals do not run side by side, so one that hangs would block all later ones. The timeout
  // ends it without ending the session, and the same action then starts a new request.
  it('gives up a renewal without an answer after a minute, and can start another', () => {
    const expired = new JwtTokenExpired('old refresh', '1', 'maria');
    bed.dispatch(expired);
    expect(bed.call('refresh-token').cancelled).toBe(false);
    vi.advanceTimersByTime(60_000);
    expect(bed.dispatchedTypes.at(-1)).toBe('Refresh Unavailable');
    bed.dispatch(expired);
    bed.answer('refresh-token', tokens('new'));
    expect(access()).toBe('new access');
  });

  // The caller repeats its call inside `catchError`, that is, at the very moment the first renewal
  // reports its failure. The repeated call must get a renewal of its own rather than the result of
  // the failed one. Advancing by 0 ms runs what was queued without delay.
  it('renews its tokens for a call that is repeated as soon as a renewal has failed', () => {
    const http = TestBed.inject(AuthHttpService);
    const answered = vi.fn();
    const call = http.get($api`bills`);
    call.pipe(catchError(() => call)).subscribe(answered);
    bed.refuse('bills', 401);
    bed.refuse('refresh-token', 503);
    vi.advanceTimersByTime(0);
    expect(authOf(bed).user).toBeDefined();
    bed.answer('refresh-token', tokens('new'));
    bed.answer('bills', {});
    expect(answered).toHaveBeenCalledOnce();
  });

  // Writes to the storage directly, past the store, as another tab would: the state of this tab
  // still holds the old tokens.
  const storeTokens = (record: object) => localStorage.setItem('vesk-app-jwt', JSON.stringify(record));

  // A refresh token works once, so the one in the action may be used up when another tab has
  // renewed the session. The stored token wins, while the fingerprint still comes from this tab's
  // state.
  it('sends the refresh token that another tab has stored last', () => {
    storeTokens({ refresh: 'newest refresh' });
    bed.dispatch(new JwtTokenExpired('old refresh', '1', 'maria'));
    const call = bed.call('refresh-token');
    expect(call.request.body).toMatchObject({ refresh_token: 'newest refresh', fingerprint: '42' });
    call.flush(tokens('new'));
    expect(access()).toBe('new access');
  });

  // The stored tokens belong to user 2 and the expired ones to user 1. No request is taken, so
  // `verify` also proves that none was sent.
  it('does not send the refresh token of another user', () => {
    storeTokens({ refresh: 'theirs', userId: '2' });
    bed.dispatch(new JwtTokenExpired('old refresh', '1', 'maria'));
    expect(bed.dispatchedTypes.at(-1)).toBe('Refresh Unavailable');
  });

  it.each([
    ['signed another user in', { refresh: 'theirs', userId: '2' }],
    ['signed out', {}],
  ])('ignores the answer to a renewal when another tab has %s meanwhile', (_what, session) => {
    // Both outcomes are tried, because a late success must not bring tokens back, and a late 401,
    // which otherwise ends the session, must not end one that is no longer this tab's.
    for (const end of [
      () => bed.answer('refresh-token', tokens('new')),
      () => bed.refuse('refresh-token', 401),
    ]) {
      // Each round first restores the matching tokens, so that the renewal starts, and changes
      // them only while the request is open.
      storeTokens({ refresh: 'old refresh' });
      bed.dispatch(new JwtTokenExpired('old refresh', '1', 'maria'));
      storeTokens(session);
      end();
      expect(bed.dispatchedTypes.at(-1)).toBe('Refresh Unavailable');
    }
  });

  // Status 500 ends the session here because the body gives a reason. Without one, a server error
  // such as 503 leaves the session open, as a later test shows.
  it.each([
    ['refuses new tokens with status 500', () => bed.refuse('refresh-token', 500, { sessionEnded: true })],
    [
      'refuses new tokens with the status of a success',
      () => bed.answer('refresh-token', { errors: { sessionEnded: true } }),
    ],
    ['answers without tokens', () => bed.answer('refresh-token', null)],
  ])('ends when the server %s', (_how, refuse) => {
    bed.dispatch(new JwtTokenExpired('old refresh', '1', 'maria'));
    refuse();
    expect([authOf(bed).user, access()]).toEqual([undefined, undefined]);
  });

  it('stores the page to return to when it ends, unless that is the login page', () => {
    const { userInfo } = sessionOf('0');
    for (const [href, url] of [
      ['https://localhost/18?esito=1#vskdo=token', 'https://localhost/18?esito=1'],
      ['https://localhost/login', undefined],
    ] as const) {
      // The address kept in the first round would otherwise still be found in the second, which
      // expects none. The refusal also ended the session, so each round signs in again.
      sessionStorage.clear();
      bed.dispatch(signedIn(), new JwtApplyToken(new JwtToken('old', 'old refresh')));
      bed.page.href = href;
      bed.dispatch(new JwtTokenExpired('old refresh', '1', 'maria'));
      bed.refuse('refresh-token', 401);
      expect(findReturnPage(userInfo)?.url).toBe(url);
    }
  });

  // With nothing to send, the session ends without any request.
  it('ends when its access token has expired and it has no refresh token', () => {
    bed.dispatch(new JwtApplyToken(new JwtToken('old', undefined as unknown as string)));
    bed.dispatch(new JwtTokenExpired('', '1', 'maria'));
    expect([authOf(bed).user, access()]).toEqual([undefined, undefined]);
  });

  it.each([
    ['the password', () => bed.refuse('login', 400, { invalidCredential: true })],
    [
      'the new user',
      () => {
        bed.answer('login', tokens('new'));
        bed.refuse('user/info', 403, { invalidCredential: true });
      },
    ],
  ])('stays open when a sign-in of another user fails because the server refuses %s', (_what, refuse) => {
    // The comparison with the earlier state covers user, record and fingerprint at once: a failed
    // attempt may add its errors and nothing else.
    const before = authOf(bed);
    bed.dispatch(new Login('paolo', 'wrong', '7'));
    refuse();
    expect(authOf(bed)).toEqual({ ...before, errors: { invalidCredential: true } });
    expect(access()).toBe('old');
  });

  // The second action arrives while the first renewal is still running and is dropped, so a single
  // answer serves both.
  it('renews its tokens once when two calls ask for it', () => {
    const expired = new JwtTokenExpired('old refresh', '1', 'maria');
    bed.dispatch(expired, expired);
    bed.answer('refresh-token', tokens('new'));
    expect(access()).toBe('new access');
  });

  it.each([
    ['refresh-token', new JwtTokenExpired('old refresh', '1', 'maria')],
    ['user/info', new TryRefreshUserInfo()],
  ])('ends when the server refuses "%s", not when it can\'t be reached', (path, action) => {
    // Status 0 stands for a connection that failed and 503 for a server that is down. After
    // either, the session must be intact and the same action must work again in the next round.
    for (const status of [0, 503]) {
      bed.dispatch(action);
      if (status) {
        bed.refuse(path, status);
      } else {
        bed.call(path).error(new ProgressEvent('error'));
      }
      expect(authOf(bed).user).toBeDefined();
      expect(access()).toBe('old');
    }
    bed.dispatch(action);
    // A refused `user/info` does not end the session by itself. It leads to a token renewal, and
    // only the refusal of that ends it.
    if (path === 'user/info') {
      bed.refuse(path, 403);
    }
    bed.refuse('refresh-token', 401);
    expect(authOf(bed).user).toBeUndefined();
    expect(access()).toBeUndefined();
  });

  // Both answers lead to a renewal. After the 401, `user/info` is asked once more with the new
  // tokens, and even a second 401 leaves the session open; after the 404 it is not repeated.
  it.each([401, 404])(
    'goes on with new tokens after the server has answered "user/info" with %i',
    (status) => {
      bed.dispatch(new TryRefreshUserInfo());
      bed.refuse('user/info', status);
      bed.answer('refresh-token', tokens('new'));
      if (status === 401) {
        bed.refuse('user/info', 401);
      }
      expect(authOf(bed).user).toBeDefined();
      expect(access()).toBe('new access');
    },
  );

  // The sign-out cancels the reading of the user, but the renewal runs on, so its answer still
  // arrives and its tokens have to be ignored.
  it('stays closed when an answer arrives after the sign-out', () => {
    bed.dispatch(new TryRefreshUserInfo(), new JwtTokenExpired('old refresh', '1', 'maria'));
    const user = bed.call('user/info');
    bed.dispatch(new Logout());
    bed.answer('refresh-token', tokens('new'));
    expect([user.cancelled, access()]).toEqual([true, undefined]);
  });
});
