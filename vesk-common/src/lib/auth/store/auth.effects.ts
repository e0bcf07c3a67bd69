import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  catchError,
  exhaustMap,
  filter,
  merge,
  mergeAll,
  of,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { JwtTokenExpired } from '@dalo/jwt/jwt.actions';
import { ofAction } from '@dalo/store/store-class';
import { $api } from '@vesk-common-root/api';
import { LoadAdminPrivileges } from '@vesk-common/admin-privileges/store/admin-privileges.actions';
import { checkStickers } from '@vesk-common/stickers/utils/check-stickers';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AddressCleaner } from '@vesk-common/page/address-cleaner.service';
import { HttpService } from '@vesk-common/http/http.service';
import { lazyService } from '@vesk-common/lazy/lazy-service';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { getAuth } from '@vesk-common/session/store-keys';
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
import { LOGIN_URL, readLoginErrors, withoutHash } from './sign-in';

/** Opens sessions and keeps them. */
@Injectable()
export class AuthEffects {
  private readonly http = inject(HttpService);
  private readonly actions = inject(Actions);
  private readonly store = inject(Store);
  private readonly renewal = inject(SessionRenewal);
  private readonly start = inject(SessionStart);
  private readonly page = inject(PageLocation);
  private readonly address = inject(AddressCleaner);
  private readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  private readonly auth = this.store.selectSignal(getAuth);
  /** Few sign in by a link. */
  private readonly linkSignIn = lazyService(() =>
    import('../providers/link-sign-in.service').then((m) => m.LinkSignIn),
  );

  readonly login$ = createEffect(() =>
    this.actions.pipe(
      ofAction(Login),
      switchMap((action) => this.signIn(action).pipe(catchError(refused))),
    ),
  );

  readonly singlesignon$ = createEffect(() =>
    this.actions.pipe(
      ofAction<Impersonate | SharedLogin>(Impersonate, SharedLogin),
      // At once: wherever the customer goes meanwhile, the history keeps no token.
      tap(() => this.address.cleanHash()),
      switchMap((action) =>
        this.linkSignIn((links) => links.run(action)).pipe(
          // Its script could not be loaded.
          catchError((failure) => (this.auth().user ? of(new DropLinkLogin()) : refused(failure))),
          takeUntil(this.actions.pipe(ofAction(Logout))),
        ),
      ),
    ),
  );

  readonly tokenExpired$ = createEffect(() =>
    this.actions.pipe(
      ofAction(JwtTokenExpired),
      // A renewal that is given up may have used the refresh token.
      exhaustMap((action) => this.renewal.renewToken(action)),
      mergeAll(),
    ),
  );

  readonly tryRefreshUserInfo$ = createEffect(() =>
    this.actions.pipe(
      // The session that a link has left as it was may have ended meanwhile.
      ofAction<Action>(TryRefreshUserInfo, DropLinkLogin),
      switchMap(() =>
        this.renewal.renewUser().pipe(
          takeUntil(
            merge(
              this.actions.pipe(ofAction<Action>(Login, LoginSuccess, Logout)),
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

  private signIn({ username, password, fingerprint, isAdmin, stickersBitMask }: Login): Observable<Action> {
    const body = { username, password, fingerprint, app: this.isMobileApp };
    const options = {
      isChosen: true,
      isAdmin: !!isAdmin,
      passes: ({ stickers }: { stickers?: string }) => checkStickers(stickersBitMask, stickers),
    };
    return this.start.signIn(this.http.post($api`login`, body), fingerprint, options).pipe(
      switchMap(() => {
        localStorage.setItem(LOGIN_URL, withoutHash(this.page.href));
        return isAdmin ? of(new LoadAdminPrivileges()) : EMPTY;
      }),
    );
  }
}

const refused = (failure: unknown) => of(new LoginFailure(readLoginErrors(failure)));
