/*
 * Runs the interceptor against a real NgRx store, with a fake clock and a fake handler in place of
 * the server. Nothing here answers `JwtTokenExpired` by itself, so the tests play that part and
 * dispatch the action that ends a refresh. The helpers note what was sent, which requests failed
 * and how often a refresh was asked for, and the tests compare these notes. `beforeEach` sets the
 * notes back and builds a new store, so that no token or running refresh is carried over.
 */
import { HttpErrorResponse, HttpHandler, HttpRequest, HttpResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ScannedActionsSubject, Store, StoreModule } from '@ngrx/store';
import { Observable, Subject, filter, map, of } from 'rxjs';
import { ofAction } from '../store/store-class';
import {
  JwtApplyToken,
  JwtClearToken,
  JwtRefreshUnavailable,
  JwtToken,
  JwtTokenExpired,
} from './jwt.actions';
import { JwtInterceptor } from './jwt.interceptor';
import { JwtModule } from './jwt.module';
import { JwtStore } from './jwt.store';

const NOW = new Date(2026, 2, 12, 9);
const MINUTE = 60_000;

/**
 * Builds a token that `readClaims` can read: `exp` in seconds, and the claims as UTF-8 in URL-safe
 * base64. The "ò" in the name takes two bytes, so a reader that skips the UTF-8 decoding fails the
 * first test.
 */
const tokenUntil = (time: number) => {
  const claims = { exp: time / 1000, sub: '101', unique_name: 'nicolò.rossi' };
  const bytes = new TextEncoder().encode(JSON.stringify(claims));
  const payload = btoa(String.fromCharCode(...bytes))
    .replaceAll('+', '-')
    .replaceAll('/', '_');
  return `header.${payload}.signature`;
};

describe('requests with an access token', () => {
  const old = tokenUntil(NOW.getTime() + MINUTE);
  // Outlives the two minutes that `expire` lets pass, so it is still usable afterwards.
  const fresh = tokenUntil(NOW.getTime() + 20 * MINUTE);
  let store: Store;
  /** The tokens that the server no longer accepts. */
  let refused: string[];
  // One entry for each request handed on, with null for one without a token. Requests that still
  // wait are missing.
  let sent: (string | null)[];
  let failures: number[];
  let refreshes: number;

  // Makes a request that is answered when `answered` emits, by default at once.
  const request = (answered: Observable<unknown> = of(null)) => {
    const next: HttpHandler = {
      handle: ({ headers }) => {
        const authorization = headers.get('Authorization');
        sent.push(authorization?.replace('Bearer ', '') ?? null);
        return answered.pipe(
          map(() => {
            // Looked up when the answer comes, not when the request leaves. A request without a
            // token is not refused.
            if (refused.some((token) => authorization?.endsWith(token))) {
              throw new HttpErrorResponse({ status: 401 });
            }
            return new HttpResponse();
          }),
        );
      },
    };
    TestBed.inject(JwtInterceptor)
      .intercept(new HttpRequest('GET', 'user/info'), next)
      .subscribe({ error: ({ status }) => failures.push(status) });
  };
  const apply = (access: string) => store.dispatch(new JwtApplyToken(new JwtToken(access, 'refresh')));
  // The token must be applied before the clock moves. `readClaims` drops an end that has already
  // passed, and the token would then count as usable.
  const expire = () => {
    apply(old);
    vi.advanceTimersByTime(2 * MINUTE);
  };

  beforeEach(() => {
    vi.useFakeTimers({ now: NOW });
    // The store would freeze the fake clock together with the dates in its state.
    const runtimeChecks = { strictStateImmutability: false, strictActionImmutability: false };
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}, { runtimeChecks }), JwtModule.forRoot()],
    });
    store = TestBed.inject(Store);
    [refused, sent, failures, refreshes] = [[], [], [], 0];
    TestBed.inject(ScannedActionsSubject)
      .pipe(ofAction(JwtTokenExpired))
      .subscribe(() => refreshes++);
  });

  afterEach(() => vi.useRealTimers());

  it('carry the token, whose claims are in the store', () => {
    request();
    apply(fresh);
    request();
    expect(sent).toEqual([null, fresh]);
    expect(store.selectSignal(JwtStore.$state$)()).toMatchObject({
      userId: '101',
      username: 'nicolò.rossi',
      expiration: new Date(NOW.getTime() + 20 * MINUTE),
    });
  });

  it('wait for one refresh while the token is expired', () => {
    expire();
    request();
    request();
    expect([sent, refreshes]).toEqual([[], 1]);

    apply(fresh);
    expect(sent).toEqual([fresh, fresh]);
  });

  it('wait for one refresh, also when they are made while the store handles an action', () => {
    expire();
    TestBed.inject(ScannedActionsSubject)
      .pipe(filter(({ type }) => type === 'start'))
      .subscribe(() => request());
    // The request starts inside this dispatch, so its `JwtTokenExpired` is queued until "start" is
    // done. Both are handled when `dispatch` returns.
    store.dispatch({ type: 'start' });
    expect([sent, refreshes]).toEqual([[], 1]);
  });

  it('are sent without a token when the session ends during the refresh', () => {
    expire();
    request();
    // Ends the wait with a state that has no access token, so the request goes out unchanged.
    store.dispatch(new JwtClearToken());
    expect(sent).toEqual([null]);
  });

  it('fail when the server cannot be reached for new tokens, and the next request asks again', () => {
    expire();
    request();
    store.dispatch(new JwtRefreshUnavailable());
    // The failure comes from `timer(0)`, which the fake clock fires only when it is advanced, even
    // by nothing.
    vi.advanceTimersByTime(0);
    expect([sent, failures]).toEqual([[], [0]]);

    // The slice still says `expired`, but no refresh is running any more, so this request starts
    // the second one.
    request();
    expect(refreshes).toBe(2);
  });

  it('are sent again after one refresh when the server refuses their token', () => {
    apply(old);
    refused = [old];
    // Two requests are refused together and must share a refresh. The third is refused only after
    // the new token has arrived.
    const [answers, lateAnswer] = [new Subject<void>(), new Subject<void>()];
    request(answers);
    request(answers);
    request(lateAnswer);
    answers.next();
    expect([sent, refreshes]).toEqual([[old, old, old], 1]);
    apply(fresh);
    expect(sent.slice(3)).toEqual([fresh, fresh]);
    // The store already holds another token than the refused one, so the request is repeated
    // without a new refresh.
    lateAnswer.next();
    expect(sent.slice(3)).toEqual([fresh, fresh, fresh]);
    expect([failures, refreshes]).toEqual([[], 1]);
  });

  it.each([
    ['the new token is refused as well', () => apply(fresh), 401],
    ['the session has ended', () => store.dispatch(new JwtClearToken()), 401],
    ['the server cannot be reached for a new one', () => store.dispatch(new JwtRefreshUnavailable()), 0],
  ])('fail after a refused token when %s', (_when, answer, status) => {
    apply(old);
    // With `fresh` refused too, the repeated request fails as well. Its 401 reaches the caller,
    // because a request is repeated only once.
    refused = [old, fresh];
    request();
    answer();
    vi.advanceTimersByTime(0);
    expect([failures, refreshes]).toEqual([[status], 1]);
  });

  it('use a new token that looks expired, because the clock of the phone is wrong', () => {
    // `readClaims` leaves `expiration` undefined for this token, so the interceptor sends it
    // instead of asking for another.
    apply(tokenUntil(NOW.getTime() - MINUTE));
    request();
    expect([sent.length, refreshes]).toEqual([1, 0]);
  });
});
