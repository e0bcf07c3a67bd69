import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import { addMonths } from 'date-fns/addMonths';
import {
  EMPTY,
  Observable,
  ReplaySubject,
  catchError,
  defer,
  delay,
  exhaustMap,
  filter,
  map,
  merge,
  of,
  switchMap,
  take,
  takeUntil,
  tap,
  timeout,
  timer,
} from 'rxjs';
import { JwtApplyToken, JwtClearToken, JwtTokenExpired } from '@dalo/jwt/jwt.actions';
import { ofAction } from '@dalo/store/store-class';
import { $api } from '@vesk-common-root/api';
import {
  DisposeAdminPrivileges,
  LoadAdminPrivileges,
} from '@vesk-common/admin-privileges/store/admin-privileges.actions';
import { LoadConfig } from '@vesk-common/config/store/config.actions';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { VeskOAuthService } from '@vesk-common/oauth/providers/vesk-oauth.service';
import { LogoutOAuth, LogoutOAuthEnd } from '@vesk-common/oauth/store/oauth.actions';
import { OAuthConfig } from '@vesk-common/oauth/store/oauth.models';
import { checkStickers } from '@vesk-common/stickers/utils/check-stickers';
import { clearLocalStorage } from '@vesk-common/storage/storage-utils';
import { deleteStoredRecords } from '@vesk-common/storage/stored-records';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AuthHttpService } from '@vesk-common/utils/auth-http.service';
import { CookieService } from '@vesk-common/utils/cookie.service';
import { getFingerprint } from '@vesk-common/utils/fingerprint';
import { HttpService } from '@vesk-common/utils/http.service';
import { oneTabAtATime } from '@vesk-common/utils/one-tab-at-a-time';
import { ensureLoaded } from '@vesk-common/utils/operators';
import { PageLocation } from '@vesk-common/utils/page-location.service';
import { VeskResponse } from '@vesk-common/utils/vesk-response';
import { SessionRenewal } from '../providers/session-renewal.service';
import {
  ChangeAnagrafica,
  Impersonate,
  Login,
  LoginFailure,
  LoginSuccess,
  Logout,
  SetFingerprint,
  SharedLogin,
  TryRefreshUserInfo,
  UpdateUserInfo,
} from './auth.actions';
import { TokenReply } from './auth.models';
import { defaultAnagrafica, exchangedSession, openSession, readLoginErrors } from './sign-in';

/** Identity providers, for signing in and out. */
const IDENTITY_PROVIDERS = 'fen-hvx-x-063';
/** How long a sign-out waits for the identity provider, and before that for the server to name one. */
const PROVIDER_PATIENCE = 5000;
/** Who waits longer to be signed in can try again. */
const LONGEST_WAIT = 60_000;
/** Where the address of the page is kept on which the customer last signed in. */
const LOGIN_URL = 'loginUrl';

type SessionChange = LoginSuccess | ChangeAnagrafica | Logout;

interface SignOut {
  action: Logout;
  /** The identity provider to sign out from as well. */
  provider: OAuthConfig | null;
}

/** Opens, keeps and ends sessions. Each change of session starts the app anew from what it has stored. */
@Injectable()
export class AuthEffects {
  private readonly http = inject(HttpService);
  private readonly authHttp = inject(AuthHttpService);
  private readonly actions = inject(Actions);
  private readonly store = inject(Store);
  private readonly cookies = inject(CookieService);
  private readonly oAuth = inject(VeskOAuthService);
  private readonly moduli = inject(ModuliService);
  private readonly renewal = inject(SessionRenewal);
  private readonly page = inject(PageLocation);
  private readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  private readonly config = this.store.selectSignal(getConfig);
  private readonly signedOut = new ReplaySubject<SignOut>(1);
  /** Tells the provider whom to sign out, when the phone has forgotten it; a second "Esci" needs it again. */
  private idToken: string | null = null;

  readonly login$ = createEffect(() =>
    this.actions.pipe(
      ofAction(Login),
      switchMap((action) => this.signIn(action).pipe(catchError(refused))),
    ),
  );

  /** Sign-in with a token that an operator or another front end hands over in a link. */
  readonly singlesignon$ = createEffect(() =>
    this.actions.pipe(
      ofAction<Impersonate | SharedLogin>(Impersonate, SharedLogin),
      switchMap((action) => this.exchange(action).pipe(catchError(refused))),
    ),
  );

  /** Nobody is signed in: a later start must not take up the tokens of this attempt. */
  readonly loginFailure$ = createEffect(() =>
    this.actions.pipe(
      ofAction(LoginFailure),
      map(() => new JwtClearToken()),
    ),
  );

  readonly tokenExpired$ = createEffect(() =>
    this.actions.pipe(
      ofAction(JwtTokenExpired),
      // A renewal that is given up may have used the refresh token.
      exhaustMap((action) =>
        oneTabAtATime(
          'vesk-refresh-token',
          defer(() => this.renewal.renewToken(action)),
        ).pipe(
          // Another session has begun meanwhile, or this one has ended.
          takeUntil(this.actions.pipe(ofAction<Action>(JwtApplyToken, JwtClearToken))),
        ),
      ),
    ),
  );

  readonly tryRefreshUserInfo$ = createEffect(() =>
    this.actions.pipe(
      ofAction(TryRefreshUserInfo),
      switchMap(() =>
        this.renewal.renewUser().pipe(
          takeUntil(
            merge(
              this.actions.pipe(ofAction<Action>(Login, Impersonate, SharedLogin, LoginSuccess, Logout)),
              // What was saved meanwhile is newer.
              this.actions.pipe(
                ofAction(UpdateUserInfo),
                filter(({ userInfo }) => Boolean(userInfo)),
              ),
            ),
          ),
        ),
      ),
    ),
  );

  /** The provider to sign out from as well, or null. */
  readonly oAuthLogoutConfiguration$: Observable<OAuthConfig | null> = merge(
    this.moduli
      .hasModulo(IDENTITY_PROVIDERS)
      .pipe(switchMap((on) => (on ? this.oAuth.getLogoutConfiguration() : of(null)))),
    timer(PROVIDER_PATIENCE).pipe(map(() => null)),
  ).pipe(
    catchError(() => of(null)),
    take(1),
  );

  readonly logout$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction(Logout),
        // Before anybody is asked: whatever they do, nothing of the customer stays on the phone.
        tap((action) => this.forgetSession(action)),
        switchMap((action) =>
          (action.isAdmin ? of(null) : this.oAuthLogoutConfiguration$).pipe(
            takeUntil(this.actions.pipe(ofAction(LoginSuccess))),
            map((provider) => ({ action, provider })),
          ),
        ),
        tap((signOut) => {
          if (signOut.provider) {
            this.store.dispatch(new LogoutOAuth(signOut.provider, this.idToken));
          }
          this.signedOut.next(signOut);
        }),
      ),
    { dispatch: false },
  );

  readonly redirect$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction<SessionChange>(LoginSuccess, ChangeAnagrafica, Logout),
        switchMap((action) =>
          this.settled(action).pipe(
            delay(500),
            switchMap(() =>
              ensureLoaded(this.store.select(getConfig), () => this.store.dispatch(new LoadConfig())),
            ),
            filter(Boolean),
            map(() => action),
          ),
        ),
        delay(30),
        filter((action) => action.type !== Logout.type || !this.isAtLogin()),
        tap((action) =>
          this.redirect(this.targetAfter(action), action.type === LoginSuccess.type && !!action.isSso),
        ),
      ),
    { dispatch: false },
  );

  /**
   * Starts the app anew at the target, seen from the page on which the customer signed in. No way leads back
   * to the page of the session before: to a login form for somebody who is signed in, or to a link's actions.
   */
  redirect(target: string | undefined, isSso: boolean): void {
    const loginUrl = localStorage.getItem(LOGIN_URL);
    const here = withoutHash(this.page.href);
    this.page.replaceState(here);

    if (target && loginUrl && !isSso) {
      const url = new URL(target, loginUrl).href;
      this.cookies.put('postLoginUrl', url, { expires: addMonths(new Date(), 6) });
      this.page.replace(url);
    } else if (target && this.isMobileApp) {
      this.page.replace(target);
    } else if (isSso) {
      this.page.assign(here);
    } else {
      this.page.reload();
    }
  }

  private signIn({ username, password, fingerprint, isAdmin, stickersBitMask }: Login): Observable<Action> {
    const passes = ({ stickers }: { stickers?: string }) => checkStickers(stickersBitMask, stickers);
    const body = { username, password, fingerprint, app: this.isMobileApp };
    return this.http.post<VeskResponse<TokenReply>>($api`login`, body).pipe(
      switchMap((reply) => {
        const session = openSession(this.authHttp, reply);
        if (isAdmin) {
          this.store.dispatch(new LoadAdminPrivileges());
        }
        return session;
      }),
      map((session) => {
        const { userInfo, anagrafiche } = session;
        if (!isAdmin && !(passes(userInfo) && anagrafiche.some(passes))) {
          return new LoginFailure({ missingMandatoryStickers: true });
        }
        localStorage.setItem(LOGIN_URL, withoutHash(this.page.href));
        return new LoginSuccess(userInfo, anagrafiche, defaultAnagrafica(session, passes), !!isAdmin, false);
      }),
      timeout(LONGEST_WAIT),
    );
  }

  private exchange({ type, token }: Impersonate | SharedLogin): Observable<Action> {
    const fingerprint = getFingerprint();
    const url = type === Impersonate.type ? $api`impersonate` : $api`shared-login`;
    // The token refresh repeats the fingerprint that the sign-in sent, not the one of the link.
    this.store.dispatch(new SetFingerprint(fingerprint));
    const body = { token, fingerprint };
    return this.http.post<VeskResponse<TokenReply>>(url, body).pipe(
      switchMap((reply) => openSession(this.authHttp, reply)),
      map((session) => exchangedSession(session)),
    );
  }

  private forgetSession({ isAdmin, preventClearLocalStorage, hasExpired }: Logout): void {
    if (isAdmin) {
      this.store.dispatch(new DisposeAdminPrivileges());
    }
    this.idToken = localStorage.getItem('id_token') ?? this.idToken;
    if (!preventClearLocalStorage) {
      clearLocalStorage();
    }
    // Whose session has only run out finds after the next sign-in what they were writing.
    if (!hasExpired) {
      deleteStoredRecords();
    }
    this.authHttp.clearToken();
  }

  /** Where somebody may be typing already. The next sign-in starts the app anew. */
  private isAtLogin(): boolean {
    return this.isMobileApp && new URL(this.page.href).pathname === '/login';
  }

  /** Waits until the app may start anew. It never does in an operator's session. */
  private settled(action: SessionChange): Observable<unknown> {
    switch (action.type) {
      case ChangeAnagrafica.type:
        return of(action);
      case LoginSuccess.type:
        return action.isAdmin ? EMPTY : of(action);
      case Logout.type:
        return this.signedOut.pipe(
          filter((signOut) => signOut.action === action),
          filter(() => !action.isAdmin && !action.preventReload),
          take(1),
          switchMap(({ provider }) => (provider ? this.providerLeft() : of(action))),
        );
    }
  }

  /** A page that starts anew before the provider's is open would leave the customer signed in there. */
  private providerLeft(): Observable<unknown> {
    return merge(this.actions.pipe(ofAction(LogoutOAuthEnd)), timer(PROVIDER_PATIENCE)).pipe(take(1));
  }

  private targetAfter({ type }: SessionChange): string | undefined {
    const signedOut = type === Logout.type;
    if (this.isMobileApp) {
      return signedOut ? '/login' : '/';
    }
    const { zelLoginRedirectUrl, zelLogoutRedirectUrl } = this.config().config ?? {};
    return signedOut ? zelLogoutRedirectUrl : zelLoginRedirectUrl;
  }
}

const refused = (failure: unknown) => of(new LoginFailure(readLoginErrors(failure)));

/** The hash may carry actions, which must not run again, and their tokens, which must not be kept. */
const withoutHash = (url: string) => url.split('#', 1)[0];
