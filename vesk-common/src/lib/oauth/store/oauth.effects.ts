import { Injectable, Injector, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { AuthConfig } from 'angular-oauth2-oidc';
import {
  EMPTY,
  Observable,
  catchError,
  filter,
  from,
  map,
  merge,
  of,
  switchMap,
  take,
  takeUntil,
  tap,
  timer,
} from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { SessionStart } from '@vesk-common/auth/providers/session-start.service';
import { Login, LoginFailure } from '@vesk-common/auth/store/auth.actions';
import { LoginErrors } from '@vesk-common/auth/auth.models';
import { readLoginErrors } from '@vesk-common/auth/store/login-errors';
import { LoadConfig } from '@vesk-common/config/store/config.actions';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { getFingerprint } from '@vesk-common/auth/fingerprint';
import { ensureLoaded } from '@vesk-common/store/operators';
import { AddressCleaner } from '@vesk-common/page/address-cleaner.service';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { loadAhead } from '@vesk-common/lazy/lazy-notice';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { addLinkActions } from '@vesk-common/page/link-payload';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { OAuthClient } from '../providers/oauth-client.service';
import { VeskOAuthService } from '../providers/vesk-oauth.service';
import {
  LoginOAuthEnd,
  LoginOAuthFail,
  LoginOAuthWithConfig,
  LoginOAuthWithConfigId,
  LogoutOAuth,
  LogoutOAuthEnd,
  SetOAuthConfigId,
  TryOAuthLogin,
} from './oauth.actions';
import { OAuthConfig } from '../../auth/oauth.models';

type ConfigId = OAuthConfig['oAuthConfigId'];
type SignIn = LoginOAuthWithConfig | LoginOAuthWithConfigId | TryOAuthLogin;

/** In the phone app the login page opens again when the provider hasn't answered for this long, in milliseconds. */
const ANSWER_TIMEOUT = 60_000;

/** Each answer of a provider has one of these parameters. */
const OUTCOMES = ['code', 'error', 'access_token', 'id_token'];

/** Parameters that a provider may add to the return address. */
const ANSWER_PARAMETERS = [
  'code',
  'error',
  'error_description',
  'error_uri',
  'iss',
  'scope',
  'session_state',
  'state',
];

/**
 * Signs in and out through an identity provider. The provider sends the customer back to the app, which
 * starts anew, completes the sign-in and exchanges the provider's token for the system's own.
 */
@Injectable()
export class OAuthEffects {
  private readonly actions = inject(Actions);
  private readonly store = inject(Store);
  private readonly oAuth = inject(VeskOAuthService);
  private readonly start = inject(SessionStart);
  private readonly client = inject(OAuthClient);
  private readonly shell = inject(PhoneShell);
  private readonly page = inject(PageLocation);
  private readonly address = inject(AddressCleaner);
  private readonly dialog = inject(LazyDialog);
  private readonly injector = inject(Injector);
  private readonly appConfig = inject(APP_CONFIG);
  private readonly config = this.store.selectSignal(getConfig);
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly loadFailure = loadAhead(() =>
    Promise.all([import('@qor/feedback/flag-message'), import('@vesk-common/auth/store/login-refusal')]),
  );
  /** Resolves when the provider's page is open. */
  private opening?: Promise<void>;

  readonly $login = createEffect(
    () =>
      this.actions.pipe(
        ofAction<SignIn>(LoginOAuthWithConfig, LoginOAuthWithConfigId, TryOAuthLogin),
        switchMap((action) =>
          this.signIn(action).pipe(
            catchError((errors) => {
              this.forgetIdentity();
              this.store.dispatch(new LoginOAuthFail(errors));
              return EMPTY;
            }),
          ),
        ),
      ),
    { dispatch: false },
  );

  readonly $loginError = createEffect(
    () =>
      this.actions.pipe(
        ofAction(LoginOAuthFail),
        switchMap(async ({ errors }) => {
          const [{ QorFlagMessage }, { REASONS_WITHOUT_PASSWORD, loginRefusal }] = await this.loadFailure();
          const refusal = loginRefusal((errors ?? {}) as LoginErrors);
          this.injector
            .get(QorFlagMessage)
            .warning('Errore in fase di autenticazione OAuth', refusal, REASONS_WITHOUT_PASSWORD[refusal]);
        }),
      ),
    { dispatch: false },
  );

  readonly $logout = createEffect(
    () =>
      this.actions.pipe(
        ofAction(LogoutOAuth),
        switchMap(({ oAuthConfig, idToken }) =>
          // When the provider can't be reached, the customer stays signed in there. The session here has ended already.
          oAuthConfig
            ? from(this.signOut(oAuthConfig, idToken)).pipe(catchError(() => of(undefined)))
            : EMPTY,
        ),
        tap(() => this.store.dispatch(new LogoutOAuthEnd())),
      ),
    { dispatch: false },
  );

  /** A customer who signs in with a password may be another person than the one whom the provider has identified. */
  readonly forgetIdentity$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction(Login),
        filter(({ username }) => username !== this.client.linkedTo),
        tap(() => this.forgetIdentity()),
      ),
    { dispatch: false },
  );

  /** Configures the client for the sign-up page, which reads the provider's identity from it. */
  readonly setOAuthConfigId$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction(SetOAuthConfigId),
        switchMap(({ oAuthConfigId }) => {
          if (!oAuthConfigId) {
            this.client.forget();
            return EMPTY;
          }
          return this.oAuth.getConfiguration(oAuthConfigId).pipe(
            switchMap((config) => this.configuredClient(config)),
            catchError(() => EMPTY),
          );
        }),
      ),
    { dispatch: false },
  );

  getReturnUri({ redirectUri }: OAuthConfig): string {
    const { isMobileApp, appId } = this.appConfig;
    return isMobileApp ? `${appId}://localhost/login` : (redirectUri ?? this.page.href.split(/[?#]/)[0]);
  }

  getPostLogoutReturnUri(config: OAuthConfig): string {
    const { isMobileApp, appId } = this.appConfig;
    return isMobileApp ? `${appId}://localhost` : (config.postLogoutRedirectUri ?? this.getReturnUri(config));
  }

  /** Exchanges the provider's access token for a session. */
  onTokenReceived(accessToken: string, oAuthConfigId: ConfigId, registrationUrl = ''): Observable<unknown> {
    const fingerprint = getFingerprint();
    const exchange = this.oAuth.login(oAuthConfigId, accessToken, fingerprint);
    const { isChosen } = this.client;
    // `signIn` deletes what an earlier customer has stored. The new identity lies there too, and is stored again.
    const restoreIdentity = this.client.rememberIdentity();
    return this.start.signIn(exchange, fingerprint, { isChosen, isSso: true }).pipe(
      map((isWanted) => () => {
        if (isWanted) {
          restoreIdentity();
          return;
        }
        this.forgetIdentity();
        if (this.appConfig.isMobileApp) {
          // The provider has sent the customer back to the login page.
          this.redirect('/');
        }
      }),
      catchError((failure) => {
        const errors = readLoginErrors(failure) ?? { apiNotReachable: true };
        const hasNextStep = this.openNextStep(errors, oAuthConfigId, registrationUrl);
        // The sign-up page and the dialog for an existing user still need the identity.
        if (!errors.userNotFound && !errors.emailUserFound) {
          this.forgetIdentity();
        }
        return of(() => hasNextStep || this.tellRefusal(errors));
      }),
      tap((follow) => {
        this.store.dispatch(new LoginOAuthEnd());
        follow();
      }),
    );
  }

  redirect(url: string): void {
    this.page.assign(url);
  }

  private signIn(action: SignIn): Observable<unknown> {
    const answer = action.type === TryOAuthLogin.type ? this.takeAnswer() : undefined;
    const isStart = answer === undefined;
    if (isStart) {
      this.client.isChosen =
        action.type === LoginOAuthWithConfig.type || ('isChosen' in action && action.isChosen);
    } else if (!isAnswer(answer)) {
      return of(this.store.dispatch(new LoginOAuthEnd()));
    }
    const record =
      action.type === LoginOAuthWithConfig.type
        ? of(action.oAuthConfig)
        : this.oAuth.getConfiguration(action.oAuthConfigId);
    return record.pipe(
      switchMap((config) =>
        this.registrationUrl().pipe(map((registrationUrl) => ({ config, registrationUrl }))),
      ),
      switchMap(({ config, registrationUrl }) =>
        from(this.authenticate(config, answer)).pipe(
          tap(() => isStart && this.endUnanswered()),
          filter((token) => token !== null),
          switchMap((token) => this.onTokenReceived(token, config.oAuthConfigId, registrationUrl)),
        ),
      ),
    );
  }

  /** Opens the provider's sign-in page, or reads the token from the provider's answer. */
  private async authenticate(config: OAuthConfig, answer?: string): Promise<string | null> {
    const client = await this.configuredClient(config);
    const state = String(config.oAuthConfigId);
    if (answer === undefined) {
      // Tokens of an earlier, refused sign-in must not be used.
      this.forgetIdentity();
      await client.loadDiscoveryDocument();
      // Without this, the library opens the provider's page only once if the response type is "id_token token".
      client.resetImplicitFlow();
      // A provider without a sign-out page, such as Google, may still have the previous customer signed in.
      client.initLoginFlow(state, client.logoutUrl ? {} : { prompt: 'select_account' });
      return null;
    }
    if (isFromOther(config.issuer, answer)) {
      throw new Error('The answer comes from another provider.');
    }
    const options = { state, customHashFragment: answer, preventClearHashAfterLogin: true };
    // This call never opens the provider's page, because anybody can write a link to this address.
    const token = (await client.loadDiscoveryDocumentAndTryLogin(options)) && client.getAccessToken();
    if (!token) {
      throw new Error('The answer brings no token.');
    }
    return token;
  }

  private async signOut(config: OAuthConfig, idToken?: string | null): Promise<void> {
    const client = await this.configuredClient(config);
    const knownToken = idToken ?? client.getIdToken();
    client.logOut(true);
    await this.client.signOut(knownToken);
    await this.opening;
  }

  private async configuredClient(config: OAuthConfig) {
    const client = await this.client.get();
    client.configure(this.settings(config));
    return client;
  }

  private settings(config: OAuthConfig): AuthConfig {
    return {
      issuer: config.issuer,
      // Allows addresses on other hosts than the issuer's, as Google and Microsoft have them. The issuer is still checked.
      strictDiscoveryDocumentValidation: false,
      clientId: (this.appConfig.isMobileApp && config.clientIdApp) || config.clientId,
      responseType: config.responseType,
      // The default includes the name and the mail address, because the sign-up page shows them.
      scope: config.scope || 'openid profile email',
      // Off, because browsers hide the cookie that these checks need, and the library deletes the tokens after a failed check.
      sessionChecksEnabled: false,
      redirectUri: this.getReturnUri(config),
      postLogoutRedirectUri: this.getPostLogoutReturnUri(config),
      openUri: (uri) => void (this.opening = this.shell.openBrowser(uri)),
    };
  }

  /** Address of the sign-up page; empty when there is none. */
  private registrationUrl(): Observable<string> {
    return ensureLoaded(this.store.select(getConfig), () => this.store.dispatch(new LoadConfig())).pipe(
      map(() =>
        this.appConfig.isMobileApp
          ? `${this.page.origin}/signup`
          : (this.config().config?.zelRegistrationUrl ?? ''),
      ),
    );
  }

  /**
   * Ends a sign-in when the customer closes the provider's window, and in the phone app also after `ANSWER_TIMEOUT`. On
   * web pages the customer may still be in that window.
   */
  private endUnanswered(): void {
    const { isMobileApp } = this.appConfig;
    merge(isMobileApp ? timer(ANSWER_TIMEOUT) : EMPTY, this.shell.browserClosed$)
      .pipe(
        take(1),
        takeUntil(this.actions.pipe(ofAction<LoginOAuthEnd | LoginOAuthFail>(LoginOAuthEnd, LoginOAuthFail))),
      )
      .subscribe(() => (isMobileApp ? this.redirect('/login') : this.store.dispatch(new LoginOAuthEnd())));
  }

  /** Removes the provider's answer from the address, because it works once and may hold tokens. */
  private takeAnswer(): string {
    const { hash, search } = this.page;
    this.address.clean(() => {
      const url = new URL(this.page.href);
      url.hash = '';
      ANSWER_PARAMETERS.forEach((name) => url.searchParams.delete(name));
      this.page.replaceState(url.href);
    });
    return hash && hash !== '#_=_' ? hash : search;
  }

  /** Keeps the identity while a user is signed in, because a sign-out at the provider may need it. */
  private forgetIdentity(): void {
    if (!this.auth().user) {
      this.client.forget();
    }
  }

  /** The phone app is back on the login page, which shows the reason. Web pages may have no login form open. */
  private tellRefusal(errors: LoginErrors): void {
    this.store.dispatch(this.appConfig.isMobileApp ? new LoginFailure(errors) : new LoginOAuthFail(errors));
  }

  /** Opens the sign-up page or the dialog for an existing user. Returns false when neither applies. */
  private openNextStep(
    { userNotFound, emailUserFound }: LoginErrors,
    oAuthConfigId: ConfigId,
    registrationUrl: string,
  ): boolean {
    const canSignUp = Boolean(userNotFound && registrationUrl);
    if (canSignUp) {
      this.redirect(addLinkActions(registrationUrl, new SetOAuthConfigId(oAuthConfigId)));
    }
    if (emailUserFound) {
      void this.dialog.open(
        () =>
          import('../components/associate-with-credentials/associate-with-credentials.component').then(
            (m) => m.AssociateWithCredentialsComponent,
          ),
        { data: { oAuthConfigId, email: emailUserFound } },
      );
    }
    return canSignUp || Boolean(emailUserFound);
  }
}

/** False without a nonce before the ";" of `state`, because the sign-in may have begun elsewhere then. */
function isAnswer(text: string): boolean {
  const parameters = new URLSearchParams(text.slice(1));
  return !parameters.get('state')?.startsWith(';') && OUTCOMES.some((name) => parameters.has(name));
}

/**
 * True when another provider than `issuer` names itself in the answer. Its code must not be sent to `issuer`, which could
 * sign in as the customer with it. A slash at the end makes no difference.
 */
function isFromOther(issuer: string, answer: string): boolean {
  const sender = new URLSearchParams(answer.slice(1)).get('iss') || issuer;
  return sender.replace(/\/$/, '') !== issuer.replace(/\/$/, '');
}
