import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { addMonths } from 'date-fns/addMonths';
import { Observable, catchError, filter, from, map, merge, of, switchMap, take, tap, timer } from 'rxjs';
import { JwtInterceptor } from '@dalo/jwt/jwt.interceptor';
import { ofAction } from '@dalo/store/store-class';
import { DisposeAdminPrivileges } from '@vesk-common/admin-privileges/store/admin-privileges.actions';
import { LoadConfig } from '@vesk-common/config/store/config.actions';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { VeskOAuthService } from '@vesk-common/oauth/providers/vesk-oauth.service';
import { LogoutOAuth, LogoutOAuthEnd } from '@vesk-common/oauth/store/oauth.actions';
import { OAuthConfig } from '@vesk-common/auth/oauth.models';
import { deviceStorage, storageWrites } from '@vesk-common/storage/browser-storage';
import { LOGIN_URL, forgetCustomer } from '@vesk-common/storage/storage-utils';
import { storeOpenForms } from '@vesk-common/storage/store-open-forms';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { CookieService } from '@vesk-common/storage/cookie.service';
import { ensureLoaded } from '@vesk-common/store/operators';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { findReturnPage, withoutHash } from './return-page';
import { ChangeAnagrafica, LoginSuccess, Logout } from './store/auth.actions';

/** How long a sign-out waits for each answer about the identity provider, in milliseconds. */
const PROVIDER_TIMEOUT = 5000;

type SessionChange = LoginSuccess | ChangeAnagrafica | Logout;

/** True for an operator, and for a `Logout` that a sign-in follows at once: the page does not load anew then. */
const keepsPage = (action: SessionChange) =>
  action.type !== ChangeAnagrafica.type &&
  Boolean(action.isAdmin || (action.type === Logout.type && action.preventReload));

/** Each change of session starts the app anew from storage. A newer change replaces one that is still under way. */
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
  private readonly config = this.store.selectSignal(getConfig);
  /** The provider's token, for a second press of "Esci" after the first has emptied the storage. */
  private idToken: string | null = null;

  readonly redirect$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction<SessionChange>(LoginSuccess, ChangeAnagrafica, Logout),
        switchMap((action) =>
          (action.type === Logout.type ? this.end(action) : this.finishPage()).pipe(
            filter(() => !keepsPage(action)),
            switchMap(() => this.loadTargets()),
            tap(() => this.beginAnew(action)),
          ),
        ),
      ),
    { dispatch: false },
  );

  /** The provider to sign out from as well, or null. */
  readonly oAuthLogoutConfiguration$: Observable<OAuthConfig | null> = merge(
    this.moduli.isOn(MODULES.identityProviders).pipe(
      // Without an answer, a provider may have signed the customer in.
      catchError(() => of(true)),
      switchMap((on) => (on ? this.oAuth.getLogoutConfiguration() : of(null))),
    ),
    timer(PROVIDER_TIMEOUT).pipe(map(() => null)),
  ).pipe(
    catchError(() => of(null)),
    take(1),
  );

  /** Deletes the customer's data before it asks for the provider, because that may take long. */
  private end(action: Logout): Observable<unknown> {
    const finished$ = this.finishPage();
    this.forget(action);
    return finished$.pipe(
      tap(() => (storageWrites.areStopped ||= !keepsPage(action))),
      switchMap(() => this.leaveProvider(action)),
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
        // If this page loaded anew before the provider's page is open, the customer would stay signed in there.
        return merge(this.actions.pipe(ofAction(LogoutOAuthEnd)), timer(PROVIDER_TIMEOUT)).pipe(take(1));
      }),
    );
  }

  /** The configuration names the targets of web pages. Without it, they load anew. */
  private loadTargets(): Observable<unknown> {
    return this.isMobileApp
      ? of(undefined)
      : ensureLoaded(this.store.select(getConfig), () => this.store.dispatch(new LoadConfig()));
  }

  private beginAnew(action: SessionChange): void {
    const isSignIn = action.type === LoginSuccess.type;
    const returnPage = isSignIn && findReturnPage(action.userInfo);
    if (returnPage) {
      this.page.replace(returnPage.url);
    } else {
      this.redirect(this.targetAfter(action.type), isSignIn && Boolean(action.isSso));
    }
  }

  /**
   * Lets open forms store the customer's words, and waits for a renewal of the tokens that is under way: a refresh
   * token works once, so a page that ends before the answer would sign the customer out.
   */
  private finishPage(): Observable<unknown> {
    storeOpenForms();
    // Not at once, because a sign-in dispatches and stores more after the action that brought us here.
    return from(Promise.resolve()).pipe(switchMap(() => this.jwt.finishRefresh()));
  }

  /**
   * Starts the app anew at the target. A relative target is resolved against the page on which the customer signed in
   * with a password. The new page replaces this one in the history, so that no step leads back to the login form.
   */
  redirect(target: string | undefined, isSso: boolean): void {
    const here = withoutHash(this.page.href);
    // On a web page where nobody has signed in with a password, targets are relative to the page itself.
    const loginUrl = deviceStorage.getItem(LOGIN_URL) ?? (this.isMobileApp ? null : here);
    this.page.replaceState(here);

    if (target && loginUrl && !isSso) {
      const { href } = new URL(target, loginUrl);
      this.cookies.put('postLoginUrl', href, { expires: addMonths(new Date(), 6) });
      this.page.replace(href);
    } else if (target && this.isMobileApp) {
      this.page.replace(target);
    } else if (isSso) {
      this.page.assign(here);
    } else {
      this.page.reload();
    }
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
