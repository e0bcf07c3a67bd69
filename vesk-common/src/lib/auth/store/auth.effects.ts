/*
 * Turns sign-in, renewal and refresh actions into server calls and their results into further
 * actions. Password and link sign-ins build their own request and hand it to SessionStart, which
 * carries it through; renewals go to SessionRenewal. The choice of operator decides what happens
 * on overlap: a new sign-in replaces the running one, whereas a running token renewal makes later
 * ones wait for another expiry. Failures are caught inside each sign-in's inner stream, so that
 * the effect keeps listening. A link sign-in that leads nowhere ends in DropLinkLogin, which
 * clears the pending state and also triggers a refresh of the user.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  catchError,
  defaultIfEmpty,
  exhaustMap,
  filter,
  merge,
  of,
  switchMap,
  takeUntil,
} from 'rxjs';
import { JwtTokenExpired } from '@dalo/jwt/jwt.actions';
import { ofAction } from '@dalo/store/store-class';
import { $api } from '@vesk-common-root/api';
import { LoadAdminPrivileges } from '@vesk-common/admin-privileges/store/admin-privileges.actions';
import { checkStickers } from '@vesk-common/stickers/utils/check-stickers';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { HttpService } from '@vesk-common/http/http.service';
import { isRefusal } from '@vesk-common/http/http-utils';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { injectLinkCheck } from '@vesk-common/mailed-links/mailed-link';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { getFingerprint } from '@vesk-common/auth/fingerprint';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { deviceStorage } from '@vesk-common/storage/browser-storage';
import { LOGIN_URL } from '@vesk-common/storage/storage-utils';
import { SessionRenewal } from '../providers/session-renewal.service';
import { SessionStart } from '../providers/session-start.service';
import {
  DropLinkLogin,
  Impersonate,
  Login,
  LoginFailure,
  LoginSuccess,
  Logout,
  SharedLogin,
  TryRefreshUserInfo,
  UpdateUserInfo,
} from './auth.actions';
import { TokenReply } from '../auth.models';
import { readLoginErrors } from './login-errors';
import { withoutHash } from '../return-page';

/** Signs users in, and renews their sessions. */
@Injectable()
export class AuthEffects {
  private readonly http = inject(HttpService);
  private readonly actions = inject(Actions);
  private readonly store = inject(Store);
  private readonly renewal = inject(SessionRenewal);
  private readonly start = inject(SessionStart);
  private readonly page = inject(PageLocation);
  private readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  private readonly auth = this.store.selectSignal(getAuth);
  private readonly checkLink = injectLinkCheck();
  /**
   * The dialog's code is loaded through this callback and not with the effects.
   */
  private readonly tellFailedLink = lazyNotice(() =>
    import('../components/failed-link-dialog.component').then((m) => m.FailedLinkDialogComponent),
  );

  /**
   * A second Login cancels the request of the first. The stream emits at most the follow-up for an
   * operator, or LoginFailure.
   */
  readonly login$ = createEffect(() =>
    this.actions.pipe(
      ofAction(Login),
      switchMap((action) => this.signIn(action).pipe(catchError(refused))),
    ),
  );

  /**
   * Both kinds of link share one stream, so a new link of either kind replaces the one in
   * progress. A Logout ends the attempt without a further action, since its reducer already resets
   * the pending state.
   */
  readonly singlesignon$ = createEffect(() =>
    this.actions.pipe(
      ofAction<Impersonate | SharedLogin>(Impersonate, SharedLogin),
      switchMap((action) =>
        this.signInByLink(action).pipe(
          catchError((failure) => of(this.tellFailure(failure, action))),
          takeUntil(this.actions.pipe(ofAction(Logout))),
        ),
      ),
    ),
  );

  /**
   * Expiries that arrive during a renewal are dropped, so two calls that fail together send one
   * request. The next renewal can start only once `renewToken` has completed.
   */
  readonly tokenExpired$ = createEffect(() =>
    this.actions.pipe(
      ofAction(JwtTokenExpired),
      // A renewal is never cancelled, because the server may have accepted its refresh token, which works once.
      exhaustMap((action) => this.renewal.renewToken(action)),
    ),
  );

  /**
   * A reply that was requested before one of these actions would describe an outdated user, so it
   * is abandoned. An UpdateUserInfo without a user changes nothing and therefore does not stop the
   * refresh.
   */
  readonly tryRefreshUserInfo$ = createEffect(() =>
    this.actions.pipe(
      // After a sign-in by link that failed, the earlier session goes on, but it may have ended meanwhile.
      ofAction<Action>(TryRefreshUserInfo, DropLinkLogin),
      switchMap(() =>
        this.renewal.renewUser().pipe(
          takeUntil(
            merge(
              this.actions.pipe(ofAction<Action>(Login, LoginSuccess, Logout)),
              // The customer has just saved a newer profile.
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

  /** Signs in with the token of an operator or of another front end. */
  private signInByLink(link: Impersonate | SharedLogin): Observable<Action> {
    // The token refresh repeats the fingerprint that the sign-in sent, not the one of the link.
    const fingerprint = getFingerprint();
    const url = link.type === Impersonate.type ? $api`impersonate` : $api`shared-login`;
    const call = this.http.post<VeskResponse<TokenReply, object>>(url, { token: link.token, fingerprint });
    // The stream may end without a value, which `defaultIfEmpty` turns into false. Without it, no
    // DropLinkLogin would follow and the state would stay pending. A wanted sign-in needs no
    // action from here.
    return this.start.signIn(call, fingerprint, { isSso: true, showWait: this.checkLink }).pipe(
      defaultIfEmpty(false),
      switchMap((isWanted) => (isWanted ? EMPTY : of(new DropLinkLogin()))),
    );
  }

  /**
   * Picks the place where the customer learns of the failure. LoginFailure is used only if the
   * server refused, nobody is signed in and this is the mobile app; in each other case the dialog
   * opens and the attempt is dropped.
   */
  private tellFailure(error: unknown, failedAction: Impersonate | SharedLogin): Action {
    if (isRefusal(error) && !this.auth().user && this.isMobileApp) {
      // The login page shows the reason.
      return new LoginFailure(readLoginErrors(error));
    }
    // Not awaited: the pending state ends at once, while the dialog is still loading or open.
    void this.tellFailedLink({ error, failedAction });
    return new DropLinkLogin();
  }

  private signIn({ username, password, fingerprint, isAdmin, stickersBitMask }: Login): Observable<Action> {
    const body = { username, password, fingerprint, app: this.isMobileApp };
    const options = {
      isChosen: true,
      isAdmin: !!isAdmin,
      // Applied to whatever carries `stickers`, so the same requirement can be checked for the
      // user and for a record.
      hasTags: ({ stickers }: { stickers?: string }) => checkStickers(stickersBitMask, stickers),
    };
    return this.start.signIn(this.http.post($api`login`, body), fingerprint, options).pipe(
      switchMap(() => {
        // Runs only after a successful sign-in. The hash is cut off, so `/login#vskdo=actions` is
        // kept as `/login`.
        deviceStorage.setItem(LOGIN_URL, withoutHash(this.page.href));
        return isAdmin ? of(new LoadAdminPrivileges()) : EMPTY;
      }),
    );
  }
}

/**
 * Declared after the class, which works because it is first read when a Login action arrives, long
 * after the module has loaded.
 */
const refused = (failure: unknown) => of(new LoginFailure(readLoginErrors(failure)));
