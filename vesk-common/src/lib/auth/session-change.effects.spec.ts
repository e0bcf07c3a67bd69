import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { JwtApplyToken, JwtClearToken, JwtToken, JwtTokenExpired } from '@dalo/jwt/jwt.actions';
import { LoadConfigFail } from '@vesk-common/config/store/config.actions';
import { LoadModuliFail } from '@vesk-common/moduli/store/moduli.actions';
import { LogoutOAuth } from '@vesk-common/oauth/store/oauth.actions';
import { OAuthConfig } from '@vesk-common/auth/oauth.models';
import { deviceStorage } from '@vesk-common/storage/browser-storage';
import { CookieService } from '@vesk-common/storage/cookie.service';
import { SessionTestBed, sessionOf, tokens } from './testing/session-test-bed';
import { keepReturnPage } from './return-page';
import { ChangeAnagrafica, LoginSuccess, Logout } from './store/auth.actions';

/** Runs promises and timers of 0 ms. */
const settle = () => vi.advanceTimersByTimeAsync(0);
const signedIn = ({ userInfo, anagrafiche } = sessionOf('0', [1], [2])) =>
  new LoginSuccess(userInfo, anagrafiche);

beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 7, 31, 9) }));
afterEach(() => {
  TestBed.inject(HttpTestingController).verify();
  vi.useRealTimers();
  TestBed.inject(CookieService).removeAll();
});

describe('a change of session', () => {
  const PROVIDER = { oAuthConfigId: 7 };
  const providers = { moduli: { 'fen-hvx-x-063': true } };
  const web = {
    isMobileApp: false,
    config: { zelLoginRedirectUrl: '/area', zelLogoutRedirectUrl: 'https://www.example.it/ciao' },
  };

  it.each([
    ['sign-in', signedIn(), {}, 'replace', 'https://localhost/'],
    ['record switch', new ChangeAnagrafica(2), {}, 'replace', 'https://localhost/'],
    ['sign-out', new Logout(), {}, 'replace', 'https://localhost/login'],
    ['sign-out on the web', new Logout(), web, 'replace', 'https://www.example.it/ciao'],
    ['sign-in on the web', signedIn(), web, 'replace', 'https://localhost/area'],
    ['sign-out on a web page without a target', new Logout(), { isMobileApp: false }, 'reload', undefined],
  ] as const)('starts the app anew at once after a %s', async (_what, action, setting, how, url) => {
    const bed = new SessionTestBed(setting);
    localStorage.setItem('loginUrl', bed.page.href);
    bed.page.href = 'https://localhost/2#vskdo=actions';
    bed.dispatch(action);
    await settle();
    expect(bed.page.replaceState).toHaveBeenCalledExactlyOnceWith('https://localhost/2');
    expect(bed.page[how].mock.calls).toEqual([url ? [url] : []]);
    expect(TestBed.inject(CookieService).get('postLoginUrl')).toBe(url);
  });

  it.each([
    ['leads the user back to the page where their session ran out', 7, 'https://www.example.it/2?esito=1'],
    [
      'leads any user to the page that a link opened without a session',
      undefined,
      'https://www.example.it/2?esito=1',
    ],
    ["ignores another user's page", 8, 'https://localhost/area'],
  ])('%s after a sign-in', async (_what, idContatto, url) => {
    const bed = new SessionTestBed(web);
    keepReturnPage({ url: 'https://www.example.it/2?esito=1', selections: [], idContatto });
    const { userInfo, anagrafiche } = sessionOf('0', [1]);
    bed.dispatch(new LoginSuccess({ ...userInfo, idContatto: 7 }, anagrafiche));
    await settle();
    expect(bed.page.replace).toHaveBeenCalledExactlyOnceWith(url);
  });

  it.each([
    [true, 'replace', ['/']],
    [false, 'reload', []],
  ] as const)(
    'starts the app anew without a configuration too (in the phone app: %s)',
    async (isMobileApp, how, target) => {
      const bed = new SessionTestBed({ isMobileApp });
      bed.dispatch(new LoadConfigFail({ unhandledError: true }));
      bed.dispatch(new ChangeAnagrafica(2));
      await settle();
      if (!isMobileApp) {
        bed.refuse('config', 503);
      }
      expect(bed.page[how]).toHaveBeenCalledExactlyOnceWith(...target);
    },
  );

  it('waits for a token renewal before the page ends', async () => {
    const bed = new SessionTestBed();
    bed.dispatch(signedIn(), new JwtApplyToken(new JwtToken('old', 'old refresh')));
    bed.dispatch(new JwtTokenExpired('old refresh', '', 'maria'), new ChangeAnagrafica(2));
    await vi.advanceTimersByTimeAsync(20_000);
    expect(bed.page.replace).not.toHaveBeenCalled();
    bed.answer('refresh-token', tokens('new'));
    await settle();
    expect(bed.page.replace).toHaveBeenCalledExactlyOnceWith('/');
  });

  it('asks for no new token after a sign-out', async () => {
    const bed = new SessionTestBed();
    bed.dispatch(signedIn(), new JwtApplyToken(new JwtToken('old', 'old refresh')));
    bed.dispatch(new JwtTokenExpired('old refresh', '', 'maria'));
    bed.refuse('refresh-token', 503);
    bed.dispatch(new Logout());
    await settle();
    expect(bed.last).toEqual(new JwtClearToken());
  });

  it('opens the target as it is when no customer has signed in with a password on this phone', async () => {
    const bed = new SessionTestBed();
    bed.page.href = 'https://localhost/2';
    bed.dispatch(new Logout());
    await vi.runAllTimersAsync();
    expect(bed.page.replace).toHaveBeenCalledExactlyOnceWith('/login');
  });

  it.each([
    ["an operator's sign-out", new Logout(true)],
    ['a sign-out that another sign-in follows', new Logout(false, true)],
  ])('keeps the page open after %s', async (_what, action) => {
    const bed = new SessionTestBed();
    bed.dispatch(action);
    await vi.runAllTimersAsync();
    expect(bed.page.replaceState).not.toHaveBeenCalled();
  });

  it("deletes the customer's data, then signs out at the identity provider, then starts anew", async () => {
    const bed = new SessionTestBed(providers);
    bed.page.href = 'https://localhost/2';
    localStorage.setItem('id_token', 'of the provider');
    localStorage.setItem('id_token_claims_obj', 'name');
    bed.dispatch(new JwtApplyToken(new JwtToken('old', 'old refresh')), new Logout());
    expect(localStorage).toHaveLength(0);
    expect(bed.last).toEqual(new JwtClearToken());
    await settle();
    deviceStorage.setItem('draft', 'written by a screen that is still open');
    expect(localStorage).toHaveLength(0);

    const first = bed.call('oauth/logout-configuration');
    bed.dispatch(new Logout());
    await settle();
    expect(first.cancelled).toBe(true);
    vi.advanceTimersByTime(4000);
    expect(bed.page.replace).not.toHaveBeenCalled();
    bed.answer('oauth/logout-configuration', PROVIDER);
    expect(bed.last).toEqual(new LogoutOAuth(PROVIDER as OAuthConfig, 'of the provider'));
    await vi.runAllTimersAsync();
    expect(bed.page.replace).toHaveBeenCalledExactlyOnceWith('/login');
  });

  it('leads a web page to its target also after a sign-out at the identity provider', async () => {
    const bed = new SessionTestBed({ ...web, ...providers });
    localStorage.setItem('loginUrl', bed.page.href);
    bed.dispatch(new Logout());
    await settle();
    bed.answer('oauth/logout-configuration', PROVIDER);
    await vi.runAllTimersAsync();
    expect(bed.page.replace).toHaveBeenCalledExactlyOnceWith(web.config.zelLogoutRedirectUrl);
  });

  it('signs out at the provider also when the modules could not be loaded', async () => {
    const bed = new SessionTestBed();
    bed.dispatch(new LoadModuliFail({ unhandledError: true }), new Logout());
    await settle();
    bed.refuse('config/moduli', 503);
    bed.answer('oauth/logout-configuration', PROVIDER);
    expect(bed.last).toEqual(new LogoutOAuth(PROVIDER as OAuthConfig, null));
  });

  it("starts anew also when the server doesn't answer which provider to sign out from", async () => {
    const bed = new SessionTestBed(providers);
    bed.page.href = 'https://localhost/2';
    bed.dispatch(new Logout());
    await settle();
    const call = bed.call('oauth/logout-configuration');
    await vi.advanceTimersByTimeAsync(6000);
    expect(call.cancelled).toBe(true);
    expect(bed.page.replace).toHaveBeenCalledExactlyOnceWith('/login');
  });
});
