/*
 * Tests sign-in and sign-out through an identity provider by dispatching actions into a test
 * session and checking the store, the server calls and the actions that follow. `open` builds the
 * session with a stubbed client and an address as the provider leaves it; `returned` continues up
 * to the pending exchange of the token. The stubs and `browserClosed$` are shared by the whole
 * suite, and fake timers drive the one-minute wait for the provider's page. Two tests switch to
 * real timers and run the real library instead.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Action } from '@ngrx/store';
import { Subject, of } from 'rxjs';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { Login, LoginSuccess, SetFingerprint } from '@vesk-common/auth/store/auth.actions';
import { SessionTestBed, sessionOf, tokens } from '@vesk-common/auth/testing/session-test-bed';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { Serializr } from '@vesk-common/page/serializr';
import { getAuth, getOAuthLoading } from '@vesk-common/auth/session-selectors';
import { OAuthClient } from '../providers/oauth-client.service';
import { LoginOAuthWithConfig, LoginOAuthWithConfigId, LogoutOAuth, TryOAuthLogin } from './oauth.actions';
import { OAuthConfig } from '../../auth/oauth.models';

/**
 * Has neither `redirectUri` nor `clientIdApp`, so tests that use it unchanged exercise the
 * fallbacks for both.
 */
const PROVIDER: OAuthConfig = {
  oAuthConfigId: 7,
  name: 'Identità',
  enabled: true,
  issuer: 'https://id.example.it',
  clientId: 'web',
  responseType: 'code',
  scope: 'openid email',
};

const { userInfo, anagrafiche } = sessionOf('0', [1]);
/**
 * Signs in a user other than "maria", whom `sessionOf` yields, so that a later exchange means a
 * change of account.
 */
const asPaolo = new LoginSuccess({ ...userInfo, username: 'paolo' }, anagrafiche);

describe('sign-in through an identity provider', () => {
  // By default each step succeeds and yields a token; single tests override one step for one call.
  const client = {
    clientId: 'web',
    postLogoutRedirectUri: 'https://a.it/out',
    logoutUrl: `${PROVIDER.issuer}/logout`,
    configure: vi.fn(),
    logOut: vi.fn(),
    loadDiscoveryDocument: vi.fn(async () => undefined),
    resetImplicitFlow: vi.fn(),
    initLoginFlow: vi.fn(),
    loadDiscoveryDocumentAndTryLogin: vi.fn(async () => true),
    getAccessToken: vi.fn((): string | null => 'of the provider'),
    getIdToken: vi.fn((): string | null => 'id'),
  };
  const forget = vi.fn();
  const ask = vi.fn();
  const browserClosed$ = new Subject<void>();
  const server = () => TestBed.inject(HttpTestingController);
  // Advancing by 0 ms moves no clock, but lets pending promises and timers that are already due
  // run.
  const settle = () => vi.advanceTimersByTimeAsync(0);

  const open = (setting = {}) =>
    new SessionTestBed({
      address: { hash: '', search: '?code=1&state=x;7' },
      ...setting,
      providers: [
        {
          provide: OAuthClient,
          // A real `OAuthClient` with three members replaced, so `isChosen`, `rememberIdentity`
          // and `signOut` run their own code. It is built in the factory because its fields call
          // `inject`, which needs an injection context.
          useFactory: () =>
            Object.assign(new OAuthClient(), { get: async () => client, forget, linkedTo: 'paolo' }),
        },
        { provide: PhoneShell, useValue: { browserClosed$ } },
        { provide: LazyDialog, useValue: { open: ask } },
      ],
    });

  /** Starts the app after the provider has sent the customer back, up to the exchange of the token. */
  const returned = async (setting = {}, ...before: Action[]) => {
    // In the default address, the state "x;7" holds the nonce "x" and, after the semicolon, the
    // provider's id 7. A test can replace the address through `setting`, but not the providers.
    const bed = open(setting);
    bed.dispatch(...before);
    // Takes the requests of the earlier actions out of the queue, so that the answer below meets
    // the request of `TryOAuthLogin`.
    server().match(() => true);
    bed.dispatch(new TryOAuthLogin('7'));
    bed.answer('oauth/configurations/7', PROVIDER);
    // The client's methods are asynchronous, so the request for the exchange exists only after
    // this.
    await settle();
    return bed;
  };
  const loading = (bed: SessionTestBed) => bed.store.selectSignal(getOAuthLoading)();

  beforeEach(() => vi.useFakeTimers());
  afterEach(() => {
    vi.useRealTimers();
    // Without this, the calls recorded by the shared stubs would add up from test to test and
    // break the exact counts.
    vi.clearAllMocks();
    vi.restoreAllMocks();
  });

  // The columns are the configuration, whether it is the phone app, and the expected client id and
  // two return addresses. The app prefers `clientIdApp` but falls back to `clientId` when it is
  // empty; a web page ignores `clientIdApp`. Configured addresses win over the page's own.
  it.each([
    [
      { ...PROVIDER, clientIdApp: 'app' },
      true,
      'app',
      'it.example.app://localhost/login',
      'it.example.app://localhost',
    ],
    [
      { ...PROVIDER, clientIdApp: '' },
      true,
      'web',
      'it.example.app://localhost/login',
      'it.example.app://localhost',
    ],
    [{ ...PROVIDER, clientIdApp: 'app' }, false, 'web', 'https://localhost/login', 'https://localhost/login'],
    [
      { ...PROVIDER, redirectUri: 'https://a.it/in', postLogoutRedirectUri: 'https://a.it/out' },
      false,
      'web',
      'https://a.it/in',
      'https://a.it/out',
    ],
  ])('sets the client up (%#)', async (config, isMobileApp, clientId, redirectUri, postLogoutRedirectUri) => {
    const bed = open({ isMobileApp });
    bed.page.href = 'https://localhost/login?a=1#b';
    bed.dispatch(new LoginOAuthWithConfig(config));
    await settle();
    expect(client.configure.mock.lastCall?.[0]).toMatchObject({
      issuer: PROVIDER.issuer,
      clientId,
      redirectUri,
      postLogoutRedirectUri,
    });
  });

  it('exchanges the token of the provider for a session', async () => {
    const bed = await returned({}, new LoginOAuthWithConfig(PROVIDER));
    const exchange = bed.call('oauth/login');
    // The fingerprint is made during the sign-in, so the test reads it from the request and later
    // expects the same value in `SetFingerprint`.
    const { fingerprint } = exchange.request.body;
    expect(exchange.request.body).toEqual({ oAuthConfigId: 7, token: 'of the provider', fingerprint });
    exchange.flush(tokens('new'));
    bed.answer('user/info', sessionOf('0', [5]));
    expect(bed.dispatched).toContainEqual(new SetFingerprint(fingerprint));
    // Checks the order as well: the session must exist before the sign-in counts as ended. The
    // pattern would also let a `LoginFailure` through, which would break the comparison.
    expect(bed.dispatchedTypes.filter((type) => /^(end|Login)/.test(type))).toEqual([
      'LoginSuccess',
      'end oauth login',
    ]);
    expect(bed.dispatched).toContainEqual(
      expect.objectContaining({ type: LoginSuccess.type, idAnagraficaDefault: 5, isSso: true }),
    );
  });

  it("deletes the data of the customer who was signed in before, and keeps the provider's tokens", async () => {
    // Writes at the moment when the library would store its tokens, so before the logout of the
    // earlier customer. "id_token" is one of the identity's keys, "other" is not.
    client.loadDiscoveryDocumentAndTryLogin.mockImplementationOnce(async () => {
      ['id_token', 'other'].forEach((key) => localStorage.setItem(key, 'kept'));
      return true;
    });
    const bed = await returned({}, asPaolo, new LoginOAuthWithConfig(PROVIDER));
    bed.answer('oauth/login', tokens('new'));
    bed.answer('user/info', sessionOf('0', [5]));
    expect(bed.dispatchedTypes).toContain('Logout');
    // The logout empties the storage, and the identity is put back afterwards. Without that step
    // "id_token" would be null too.
    expect([localStorage.getItem('id_token'), localStorage.getItem('other')]).toEqual(['kept', null]);
  });

  // The columns after the title are the action that starts the sign-in, the customer's answer, the
  // number of questions and the user at the end. `LoginOAuthWithConfigId(7)` leaves `isChosen`
  // false, as a link does, so the customer is asked before the account changes.
  it.each([
    [
      'switches the account when the customer has chosen the provider',
      new LoginOAuthWithConfig(PROVIDER),
      undefined,
      0,
      'maria',
    ],
    [
      'switches the account after a link when the customer accepts',
      new LoginOAuthWithConfigId(7),
      true,
      1,
      'maria',
    ],
    [
      'keeps the account after a link when the customer refuses',
      new LoginOAuthWithConfigId(7),
      undefined,
      1,
      'paolo',
    ],
  ])('%s', async (_what, start, answer, questions, username) => {
    ask.mockResolvedValue({ afterClosed: () => of(answer) });
    const bed = await returned({}, asPaolo, start);
    bed.answer('oauth/login', tokens('new'));
    // The new user's data is requested before the customer is asked, so this request needs an
    // answer even in the case of a refusal.
    bed.answer('user/info', sessionOf('0', [5]));
    await settle();
    expect(ask).toHaveBeenCalledTimes(questions);
    expect(bed.store.selectSignal(getAuth)().user?.username).toBe(username);
    expect(loading(bed)).toBe(false);
  });

  // The first text lacks both parts, the second has a nonce but no code, and the third a code but
  // no nonce.
  it.each(['?state=;7', '?state=x;7', '?code=1&state=;7'])(
    'ignores the answer "%s", which lacks a nonce or an outcome',
    async (search) => {
      const bed = open({ address: { hash: '', search } });
      bed.dispatch(new TryOAuthLogin('7'));
      await settle();
      expect(loading(bed)).toBe(false);
      // Fails if any request is open, which proves that not even the configuration was fetched.
      server().verify();
    },
  );

  // The columns after the title are the status, the body and the expected reason. The second case
  // has status 200, so an error must be found in the body too. Without a known reason, the message
  // appears with undefined in its place.
  it.each([
    ['the reason of a refusal', 400, { credential: { userNotActive: true } }, "L'utente non è attivo."],
    [
      'a reason that comes with the status of a success',
      200,
      { credential: { ammCondNotVerified: true } },
      'Il tuo account sarà abilitato a breve per accedere alla tua Area Riservata.',
    ],
    ['of a refusal without a reason', 400, {}, undefined],
    ['of a failure', 500, undefined, undefined],
  ])('tells on a web page %s', async (_what, status, errors, reason) => {
    const warning = vi.spyOn(QorFlagMessage.prototype, 'warning').mockReturnValue();
    const bed = await returned({ isMobileApp: false });
    bed.refuse('oauth/login', status, errors);
    await vi.waitFor(() => expect(warning).toHaveBeenCalledOnce());
    expect(warning).toHaveBeenCalledWith('Errore in fase di autenticazione OAuth', expect.anything(), reason);
    // A login form on the page would tell the customer once more.
    expect(bed.dispatchedTypes).not.toContain('LoginFailure');
  });

  it('refuses a user without customer records, like a sign-in with a password', async () => {
    const bed = await returned();
    bed.answer('oauth/login', tokens('new'));
    // Without ids, the session has no customer records, although the exchange itself succeeded.
    bed.answer('user/info', sessionOf('0'));
    expect(bed.store.selectSignal(getAuth)()).toMatchObject({ errors: { missingMandatoryStickers: true } });
  });

  it('opens the sign-up page for an identity without a user', async () => {
    const bed = await returned();
    bed.refuse('oauth/login', 400, { userNotFound: true });
    expect(bed.dispatchedTypes).not.toContain('LoginFailure');
    expect(loading(bed)).toBe(false);
    // The sign-up page gets its action in the fragment, after `#vskdo=`. The fallback to an empty
    // list lets the test fail at the expectation below, not at the destructuring, if no page was
    // opened.
    const [address, payload] = bed.page.assign.mock.lastCall?.[0].split('#vskdo=') ?? [];
    expect(address).toBe('https://localhost/signup');
    // Compares the decoded action as JSON text, so the order of its properties counts as well.
    expect(JSON.stringify(Serializr.fromJson(payload, { b64: true, uri: true }))).toBe(
      '[{"oAuthConfigId":7,"type":"[OAuth] set OAuthConfigId"}]',
    );
  });

  it('asks for the password of a user with the same mail address, and tells of no failure', async () => {
    const bed = await returned();
    bed.refuse('oauth/login', 400, { emailUserFound: 'maria@example.it' });
    // The question is the dialog for the password; opening it takes the place of a failure
    // message.
    expect(ask).toHaveBeenCalledOnce();
    expect(bed.dispatchedTypes).not.toContain('LoginFailure');
  });

  it('tells of the failure when there is no sign-up page', async () => {
    // The same answer opens the sign-up page in the phone app, which is the default of the test
    // session.
    const bed = await returned({ isMobileApp: false });
    bed.refuse('oauth/login', 400, { userNotFound: true });
    expect(bed.page.assign).not.toHaveBeenCalled();
    expect(bed.dispatchedTypes).toContain('login fail');
  });

  it.each([
    [
      'the server does not know the provider',
      (bed: SessionTestBed) => bed.refuse('oauth/configurations/7', 404),
    ],
    [
      'the provider refuses',
      (bed: SessionTestBed) => {
        // Must be set before the configuration arrives, because that answer leads straight to this
        // call.
        client.loadDiscoveryDocumentAndTryLogin.mockRejectedValueOnce(new Error('access_denied'));
        bed.answer('oauth/configurations/7', PROVIDER);
      },
    ],
    [
      'the answer brings no token',
      (bed: SessionTestBed) => {
        client.getAccessToken.mockReturnValueOnce(null);
        bed.answer('oauth/configurations/7', PROVIDER);
      },
    ],
  ])('ends when %s', async (_what, answer) => {
    // Doesn't use `returned`, because that would answer the request for the configuration, which
    // each case here handles in its own way.
    const bed = open();
    bed.dispatch(new TryOAuthLogin('7'));
    answer(bed);
    await settle();
    // Exactly one failure: an error that passes through several steps must not be reported twice.
    expect(bed.dispatchedTypes.filter((type) => type === 'login fail')).toHaveLength(1);
    expect(loading(bed)).toBe(false);
  });

  it.each([
    ['refuses the code of another provider', 'https://other.example.it', 0],
    [
      'takes the code of a provider that names itself, also with a slash at the end',
      `${PROVIDER.issuer}/`,
      1,
    ],
  ])('%s', async (_what, issuer, exchanges) => {
    // `iss` names the provider that sent the code. It must match the configured issuer, apart from
    // a slash at the end.
    const bed = await returned({ address: { hash: '', search: `?code=1&state=x;7&iss=${issuer}` } });
    // With a foreign issuer the library isn't called at all, so the code isn't redeemed; 0 calls
    // then go with one "login fail".
    expect(client.loadDiscoveryDocumentAndTryLogin).toHaveBeenCalledTimes(exchanges);
    expect(bed.dispatchedTypes.includes('login fail')).toBe(!exchanges);
  });

  // The last column counts the deletions right after the refusal. An identity without a user is
  // still needed for the sign-up, so 0; after another failure it is useless, so 1.
  it.each([
    ['keeps the identity for the sign-up page until another user signs in', { userNotFound: true }, 0],
    ['deletes the identity when the exchange fails, and when another user signs in', undefined, 1],
  ])('%s', async (_what, errors, times) => {
    const bed = await returned();
    bed.refuse('oauth/login', 400, errors);
    expect(forget).toHaveBeenCalledTimes(times);
    expect(bed.page.replaceState).toHaveBeenCalled();
    // "paolo" is `linkedTo`, so his sign-in leaves the count alone. The sign-in of "maria" below
    // raises it by one.
    bed.dispatch(new Login('paolo', 'x', '1'));
    expect(forget).toHaveBeenCalledTimes(times);
    bed.dispatch(new Login('maria', 'x', '1'));
    expect(forget).toHaveBeenCalledTimes(times + 1);
  });

  it('starts without the tokens of an earlier exchange', async () => {
    open().dispatch(new LoginOAuthWithConfig(PROVIDER));
    await settle();
    expect(forget).toHaveBeenCalledOnce();
  });

  // Both actions would delete the identity if nobody were signed in. Here "paolo" is, and the
  // identity may be his, so even the failed return must leave it in place.
  it.each([
    ['a new sign-in at the provider', new LoginOAuthWithConfig(PROVIDER)],
    ['a sign-in with a password', new Login('maria', 'x', '1')],
  ])("keeps a signed-in customer's identity after %s", async (_when, action) => {
    client.loadDiscoveryDocumentAndTryLogin.mockRejectedValueOnce(new Error('invalid_nonce_in_state'));
    const bed = await returned({}, asPaolo, action);
    expect(bed.dispatchedTypes).toContain('login fail');
    expect(forget).not.toHaveBeenCalled();
  });

  it('opens the login page when the provider does not answer, or when the customer closes its page', async () => {
    const bed = open();
    bed.dispatch(new LoginOAuthWithConfig(PROVIDER));
    // One millisecond short of a minute: the provider's page has been requested, but the app still
    // waits. The next step completes the minute and opens the login page.
    await vi.advanceTimersByTimeAsync(59_999);
    // The provider's id goes along as additional state, which is how it comes back behind the
    // semicolon.
    expect(client.initLoginFlow).toHaveBeenCalledExactlyOnceWith('7', {});
    expect(bed.page.assign).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(bed.page.assign).toHaveBeenCalledExactlyOnceWith('/login');

    bed.dispatch(new LoginOAuthWithConfig(PROVIDER));
    await settle();
    // Closing the page ends the wait at once, without the minute; the count of 2 below includes
    // the first round.
    browserClosed$.next();
    expect(bed.page.assign).toHaveBeenCalledTimes(2);
  });

  it("can start again on a web page after the customer has closed the provider's window", async () => {
    const bed = open({ isMobileApp: false });
    bed.dispatch(new LoginOAuthWithConfig(PROVIDER));
    await vi.advanceTimersByTimeAsync(60_000);
    // On a web page the minute alone ends nothing; the closed window does, and the customer stays
    // on the page.
    expect(loading(bed)).toBe(true);
    browserClosed$.next();
    expect(loading(bed)).toBe(false);
    expect(bed.page.assign).not.toHaveBeenCalled();
  });

  it('opens the provider at each press, also with "id_token token" and without a scope', async () => {
    // The real library is loaded and run here, and its promises should not depend on a clock that
    // the test must move.
    vi.useRealTimers();
    const openBrowser = vi.fn();
    const bed = new SessionTestBed({
      isMobileApp: false,
      providers: [{ provide: PhoneShell, useValue: { browserClosed$, openBrowser } }],
    });
    const library = await TestBed.inject(OAuthClient).get();
    vi.spyOn(library, 'loadDiscoveryDocument').mockImplementation(async () => {
      // The library needs this address before it can open the sign-in page; the replaced method
      // would otherwise have loaded it.
      library.loginUrl = 'https://id.example.it/authorize';
      return {} as never;
    });
    // The cast is needed because the type demands a text, while the test covers a configuration
    // whose scope is null.
    const config = { ...PROVIDER, responseType: 'id_token token', scope: null as unknown as string };
    // The library ignores a new implicit sign-in while an earlier one is marked as running, so the
    // second press passes only if that mark has been reset.
    for (const presses of [1, 2]) {
      bed.dispatch(new LoginOAuthWithConfig(config));
      await vi.waitFor(() => expect(openBrowser).toHaveBeenCalledTimes(presses));
      browserClosed$.next();
    }
    const { searchParams } = new URL(openBrowser.mock.lastCall?.[0]);
    expect(searchParams.get('scope')).toBe('openid profile email');
  });

  it('signs in from the phone app at a provider with pages on other hosts and without a sign-out', async () => {
    vi.useRealTimers();
    const openBrowser = vi.fn();
    const bed = new SessionTestBed({
      providers: [{ provide: PhoneShell, useValue: { available: true, browserClosed$, openBrowser } }],
    });
    // Outside a phone, `CapacitorHttp` calls `fetch`.
    const call = vi.spyOn(globalThis, 'fetch').mockImplementation(async () =>
      Response.json({
        issuer: PROVIDER.issuer,
        authorization_endpoint: 'https://accounts.example.com/authorize',
        token_endpoint: 'https://tokens.example.com/',
        access_token: 'of the provider',
      }),
    );
    bed.dispatch(new LoginOAuthWithConfig(PROVIDER));
    await vi.waitFor(() => expect(openBrowser).toHaveBeenCalledOnce());
    // The library's address for the sign-in page is the first argument of `openBrowser`, so its
    // parameters can be read without opening anything.
    const { searchParams } = new URL(openBrowser.mock.lastCall?.[0]);
    expect(searchParams.get('prompt')).toBe('select_account');

    // The state must be the one from the opened address, because the library compares its nonce
    // with the one it stored at the start.
    bed.page.search = `?code=1&state=${searchParams.get('state')}`;
    bed.dispatch(new TryOAuthLogin('7'));
    bed.answer('oauth/configurations/7', PROVIDER);
    await vi.waitFor(() => expect(bed.call('oauth/login').request.body.token).toBe('of the provider'));
    // The discovery document names a token address on another host than the issuer's, and the code
    // must be sent there. The same faked answer serves as discovery document and as token reply.
    expect(call).toHaveBeenLastCalledWith(
      'https://tokens.example.com/',
      expect.objectContaining({ method: 'POST', body: expect.stringContaining('&code=1&') }),
    );
  });

  it('stays on the page when it fails at once', async () => {
    client.loadDiscoveryDocument.mockRejectedValueOnce(new Error('No discovery document'));
    const bed = open();
    bed.dispatch(new LoginOAuthWithConfig(PROVIDER));
    // After a full minute the timer for an unresponsive provider would have fired, so none may be
    // left running after the early failure.
    await vi.advanceTimersByTimeAsync(60_000);
    expect(bed.page.assign).not.toHaveBeenCalled();
  });

  const signOutParameters = { client_id: 'web', logout_uri: 'https://a.it/out' };
  // The columns after the title are the provider, the token in the action, the stored token and
  // the expected calls of `logOut`. The call with true clears the library's tokens without leaving
  // the page; the second one opens the provider's sign-out page and needs a token. "gone" wins
  // over the stored "id", and without either token the second call is left out.
  it.each([
    [
      'signs out at the provider with the token of the action',
      PROVIDER,
      'gone',
      'id',
      [[true], [{ id_token_hint: 'gone', ...signOutParameters }]],
    ],
    [
      'signs out at the provider with the stored token',
      PROVIDER,
      null,
      'id',
      [[true], [{ id_token_hint: 'id', ...signOutParameters }]],
    ],
    ['opens no page of the provider after a sign-in with a password', PROVIDER, null, null, [[true]]],
    ['does nothing without a provider', null, null, 'id', []],
  ])('%s', async (_what, provider, forgotten, known, calls) => {
    client.getIdToken.mockReturnValue(known);
    open().dispatch(new LogoutOAuth(provider, forgotten));
    // The sign-out awaits the client and the discovery document, so the second call comes only
    // after the promises have settled.
    await settle();
    expect(client.logOut.mock.calls).toEqual(calls);
  });
});
