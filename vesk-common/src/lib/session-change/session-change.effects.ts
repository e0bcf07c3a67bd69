import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { addMonths } from 'date-fns/addMonths';
import {
  EMPTY,
  Observable,
  catchError,
  defer,
  filter,
  from,
  map,
  merge,
  of,
  switchMap,
  take,
  tap,
  timer,
} from 'rxjs';
import { JwtInterceptor } from '@dalo/jwt/jwt.interceptor';
import { ofAction } from '@dalo/store/store-class';
import { DisposeAdminPrivileges } from '@vesk-common/admin-privileges/store/admin-privileges.actions';
import { LoadConfig } from '@vesk-common/config/store/config.actions';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { VeskOAuthService } from '@vesk-common/oauth/providers/vesk-oauth.service';
import { LogoutOAuth, LogoutOAuthEnd } from '@vesk-common/oauth/store/oauth.actions';
import { LeftPage, findLeftPage, keepWayOn, noteCutOff } from '@vesk-common/session/left-page';
import { SESSION, oneTabAtATime } from '@vesk-common/session/one-tab-at-a-time';
import { getAuth } from '@vesk-common/session/store-keys';
import { OAuthConfig } from '@vesk-common/session/oauth.models';
import { deviceStorage } from '@vesk-common/storage/browser-storage';
import { forgetCustomer } from '@vesk-common/storage/storage-utils';
import { finishWriting } from '@vesk-common/storage/finish-writing';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { CookieService } from '@vesk-common/storage/cookie.service';
import { ensureLoaded } from '@vesk-common/store/operators';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { ChangeAnagrafica, LoginSuccess, Logout, ofFailedSignIn } from '../auth/store/auth.actions';
import { LOGIN_URL, withoutHash } from '../auth/store/sign-in';

/** How long a change of session waits for each who has to end something before its page does. */
const PATIENCE = 5000;

type SessionChange = LoginSuccess | ChangeAnagrafica | Logout;

/** Each change of session starts the app anew from what it has stored. A newer one takes the place of an older. */
@Injectable()
export class SessionChangeEffects {
  private readonly authHttp = inject(AuthHttpService);
  private readonly jwt = inject(JwtInterceptor);
  private readonly actions = inject(Actions);
  private readonly store = inject(Store);
  private readonly cookies = inject(CookieService);
  private readonly oAuth = inject(VeskOAuthService);
  private readonly moduli = inject(ModuliService);
  private readonly page = inject(PageLocation);
  private readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly config = this.store.selectSignal(getConfig);
  /** Tells the provider whom to sign out, when the phone has forgotten it; a second "Esci" needs it again. */
  private idToken: string | null = null;

  readonly redirect$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction<SessionChange>(LoginSuccess, ChangeAnagrafica, Logout),
        switchMap((action) => (action.type === Logout.type ? this.end(action) : this.beginAnew(action))),
      ),
    { dispatch: false },
  );

  /** The provider to sign out from as well, or null. */
  readonly oAuthLogoutConfiguration$: Observable<OAuthConfig | null> = merge(
    this.moduli.isOn(MODULES.identityProviders).pipe(
      // Where nobody knows, a provider may have signed the customer in.
      catchError(() => of(true)),
      switchMap((on) => (on ? this.oAuth.getLogoutConfiguration() : of(null))),
    ),
    timer(PATIENCE).pipe(map(() => null)),
  ).pipe(
    catchError(() => of(null)),
    take(1),
  );

  private end(action: Logout): Observable<unknown> {
    const forget = defer(() => of(this.forget(action)));
    // Before anybody is asked: whatever they do, nothing of the customer stays on the phone. A session that takes the
    // place of this one has the turn already.
    return (action.preventReload ? forget : oneTabAtATime(SESSION, forget)).pipe(
      switchMap(() => this.leaveProvider(action)),
      switchMap(() => (action.preventReload ? EMPTY : this.beginAnew(action))),
    );
  }

  private forget(action: Logout): void {
    if (action.isAdmin) {
      this.store.dispatch(new DisposeAdminPrivileges());
    }
    this.idToken = deviceStorage.getItem('id_token') ?? this.idToken;
    forgetCustomer(action);
    this.authHttp.clearToken();
  }

  private leaveProvider({ isAdmin }: Logout): Observable<unknown> {
    return (isAdmin ? of(null) : this.oAuthLogoutConfiguration$).pipe(
      switchMap((provider) => {
        if (!provider) {
          return of(undefined);
        }
        this.store.dispatch(new LogoutOAuth(provider, this.idToken));
        // A page that starts anew before the provider's is open would leave the customer signed in there.
        return merge(this.actions.pipe(ofAction(LogoutOAuthEnd)), timer(PATIENCE)).pipe(take(1));
      }),
    );
  }

  /** An operator's page stays. So does a form that needs no session, where somebody may be typing already. */
  private beginAnew(action: SessionChange): Observable<unknown> {
    if (action.type !== ChangeAnagrafica.type && action.isAdmin) {
      return EMPTY;
    }
    return this.finishPage().pipe(
      switchMap(() =>
        // Names the targets of web pages. Without it, they load anew.
        this.isMobileApp
          ? of(undefined)
          : ensureLoaded(this.store.select(getConfig), () => this.store.dispatch(new LoadConfig())),
      ),
      // A sign-in that has begun since leads on itself, unless it fails.
      switchMap(() => (this.auth().pending ? this.actions.pipe(ofFailedSignIn, take(1)) : of(undefined))),
      filter(() => !(action.type === Logout.type && this.isAtOpenForm())),
      tap(() => {
        const isSignIn = action.type === LoginSuccess.type;
        if (action.type === ChangeAnagrafica.type) {
          noteCutOff('change of record');
        }
        // The app itself leads there from its home page.
        const left = isSignIn && !this.isMobileApp ? findLeftPage(this.auth()) : undefined;
        this.redirect(this.targetAfter(action.type), isSignIn && !!action.isSso, left);
      }),
    );
  }

  /**
   * Ends with what the page would cut short: last words on their way into storage, and the renewal of a token. Whose
   * renewal is cut short is signed out, as a refresh token works once.
   */
  private finishPage(): Observable<unknown> {
    return merge(from(finishWriting()), timer(PATIENCE)).pipe(
      take(1),
      switchMap(() => this.jwt.finishRefresh()),
    );
  }

  /**
   * Starts the app anew at the target, seen from the page on which the customer signed in. No way leads back
   * to the page of the session before: to a login form for somebody who is signed in, or to a link's actions.
   * Who comes back after a session that ran out is led to the page that it has left, unless they have opened another.
   */
  redirect(target: string | undefined, isSso: boolean, left?: LeftPage): void {
    const here = withoutHash(this.page.href);
    // Web pages that have seen no sign-in with a password know no better place to look from.
    const loginUrl = deviceStorage.getItem(LOGIN_URL) ?? (this.isMobileApp ? null : here);
    this.page.replaceState(here);

    const url = target && loginUrl && new URL(target, loginUrl).href;
    const elsewhere = left?.url === here ? undefined : left;
    const signOutPage = this.targetAfter(Logout.type);
    if (elsewhere && signOutPage && here === new URL(signOutPage, here).href) {
      this.page.replace(elsewhere.url);
    } else if (url && !isSso && !left) {
      this.cookies.put('postLoginUrl', url, { expires: addMonths(new Date(), 6) });
      this.page.replace(url);
    } else if (target && this.isMobileApp) {
      this.page.replace(target);
    } else if (isSso || left) {
      keepWayOn(here, left, url);
      this.page.assign(here);
    } else {
      this.page.reload();
    }
  }

  private isAtOpenForm(): boolean {
    return this.isMobileApp && ['/login', '/signup'].includes(new URL(this.page.href).pathname);
  }

  private targetAfter(type: SessionChange['type']): string | undefined {
    const signedOut = type === Logout.type;
    if (this.isMobileApp) {
      return signedOut ? '/login' : '/';
    }
    const { zelLoginRedirectUrl, zelLogoutRedirectUrl } = this.config().config ?? {};
    return signedOut ? zelLogoutRedirectUrl : zelLoginRedirectUrl;
  }
}
