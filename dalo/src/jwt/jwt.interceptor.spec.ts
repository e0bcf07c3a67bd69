import { HttpHandler, HttpRequest, HttpResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ScannedActionsSubject, Store, StoreModule } from '@ngrx/store';
import { filter, of } from 'rxjs';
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

const tokenUntil = (time: number) => {
  const claims = { exp: time / 1000, sub: '101', unique_name: 'nicolò.rossi' };
  const bytes = new TextEncoder().encode(JSON.stringify(claims));
  const payload = btoa(String.fromCharCode(...bytes))
    .replaceAll('+', '-')
    .replaceAll('/', '_');
  return `header.${payload}.signature`;
};

describe('requests with an access token', () => {
  const expired = tokenUntil(NOW.getTime() - MINUTE);
  const fresh = tokenUntil(NOW.getTime() + MINUTE);
  let store: Store;
  let sent: (string | null)[];
  let failed: number;
  let refreshes: number;

  const request = () => {
    const next: HttpHandler = {
      handle: ({ headers }) => {
        sent.push(headers.get('Authorization'));
        return of(new HttpResponse());
      },
    };
    TestBed.inject(JwtInterceptor)
      .intercept(new HttpRequest('GET', 'user/info'), next)
      .subscribe({ error: () => failed++ });
  };
  const apply = (access: string) => store.dispatch(new JwtApplyToken(new JwtToken(access, 'refresh')));

  beforeEach(() => {
    vi.useFakeTimers({ now: NOW });
    // The store's freezing of state would reach through its dates into the faked clock.
    const runtimeChecks = { strictStateImmutability: false, strictActionImmutability: false };
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}, { runtimeChecks }), JwtModule.forRoot()],
    });
    store = TestBed.inject(Store);
    [sent, failed, refreshes] = [[], 0, 0];
    TestBed.inject(ScannedActionsSubject)
      .pipe(ofAction(JwtTokenExpired))
      .subscribe(() => refreshes++);
  });

  afterEach(() => vi.useRealTimers());

  it('carry the token, whose claims fill the slice', () => {
    request();
    apply(fresh);
    request();
    expect(sent).toEqual([null, `Bearer ${fresh}`]);
    expect(store.selectSignal(JwtStore.$state$)()).toMatchObject({
      userId: '101',
      username: 'nicolò.rossi',
      expiration: new Date(NOW.getTime() + MINUTE),
    });
  });

  it('wait for one refresh while the token is expired', () => {
    apply(expired);
    request();
    request();
    expect([sent, refreshes]).toEqual([[], 1]);

    apply(fresh);
    expect(sent).toEqual([`Bearer ${fresh}`, `Bearer ${fresh}`]);
  });

  it('wait when they are made while an action is handled, too', () => {
    apply(expired);
    TestBed.inject(ScannedActionsSubject)
      .pipe(filter(({ type }) => type === 'start'))
      .subscribe(request);
    store.dispatch({ type: 'start' });
    expect([sent, refreshes]).toEqual([[], 1]);
  });

  it('leave without a token when the session ends meanwhile', () => {
    apply(expired);
    request();
    store.dispatch(new JwtClearToken());
    expect(sent).toEqual([null]);
  });

  it('fail when the server cannot be asked, and the next one asks again', () => {
    apply(expired);
    request();
    store.dispatch(new JwtRefreshUnavailable());
    expect([sent, failed]).toEqual([[], 1]);

    request();
    expect(refreshes).toBe(2);
  });
});
