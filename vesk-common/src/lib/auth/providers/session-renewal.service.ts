import { Injectable, inject } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, defer, map, of } from 'rxjs';
import {
  JwtApplyToken,
  JwtClearToken,
  JwtRefreshUnavailable,
  JwtToken,
  JwtTokenExpired,
} from '@dalo/jwt/jwt.actions';
import type { JwtState } from '@dalo/jwt/jwt.store';
import { RestoreSelections, getSelections } from '@dalo/store/selections';
import { $api } from '@vesk-common-root/api';
import { isRefusal } from '@vesk-common/http/http-utils';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { readStoredSlice } from '@vesk-common/storage/browser-storage';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { oneTabAtATime } from '@vesk-common/auth/one-tab-at-a-time';
import { FK_AuthFeature, FK_JwtFeature, getAuth, getJwt } from '@vesk-common/auth/session-selectors';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { keepReturnPage, withoutHash } from '../return-page';
import { Logout, UpdateUserInfo } from '../store/auth.actions';
import { AuthState, TokenReply, UserInfoReply } from '../auth.models';

type RenewalAnswer = TokenReply | 'refused' | 'unreachable';

/** Renews the tokens and the user of a session. Each method answers with the actions to dispatch. */
@Injectable({ providedIn: 'root' })
export class SessionRenewal {
  private readonly http = inject(HttpService);
  private readonly authHttp = inject(AuthHttpService);
  private readonly page = inject(PageLocation);
  private readonly state = inject(Store).selectSignal((state) => state);
  private readonly auth = inject(Store).selectSignal(getAuth);
  private readonly jwt = inject(Store).selectSignal(getJwt);

  /** Runs in one tab at a time, because a refresh token works once. The next tab then reads the new one from storage. */
  renewToken({ username }: JwtTokenExpired): Observable<Action> {
    const renewal = defer(() => {
      const { refresh, userId } = this.latestJwt();
      if (userId !== this.jwt().userId) {
        // Another tab has signed out, or has signed in another user. This page is about to load anew.
        return of(new JwtRefreshUnavailable());
      }
      return this.askForTokens(refresh, username).pipe(
        map((answer): Action => {
          // The answer no longer counts if a sign-in or a sign-out has replaced the token that was sent.
          if (answer === 'unreachable' || this.latestJwt().refresh !== refresh) {
            return new JwtRefreshUnavailable();
          }
          return answer === 'refused'
            ? this.endSession()
            : new JwtApplyToken(new JwtToken(answer.access_token, answer.refresh_token));
        }),
      );
    });
    return oneTabAtATime(renewal);
  }

  renewUser(): Observable<Action> {
    if (!this.auth().user) {
      return of(new UpdateUserInfo());
    }
    return this.authHttp.get<UserInfoReply>($api`user/info`).pipe(
      map(({ userInfo }) => new UpdateUserInfo(userInfo)),
      // Only the renewal of the tokens decides whether the session ends. After a 401 `JwtInterceptor` has asked for it.
      catchError((failure) =>
        isRefusal(failure) && failure.status !== 401 ? of(JwtTokenExpired.of(this.jwt())) : EMPTY,
      ),
    );
  }

  private askForTokens(refresh_token: string | undefined, tokenUser: string): Observable<RenewalAnswer> {
    if (!refresh_token) {
      return of('refused');
    }
    const { fingerprint } = readStoredSlice<AuthState>(FK_AuthFeature) ?? this.auth();
    // The tokens of some servers don't name the user.
    const username = tokenUser || this.auth().user?.username;
    const body = { refresh_token, username, fingerprint };
    return this.http.post<VeskResponse<TokenReply> | null>($api`refresh-token`, body).pipe(
      map((reply): RenewalAnswer => (reply?.data?.access_token ? reply.data : 'refused')),
      catchError((failure) =>
        of<RenewalAnswer>(isRefusal(failure) || failure.error?.errors ? 'refused' : 'unreachable'),
      ),
    );
  }

  /** The tokens that any tab has stored last. A page without storage uses its own. */
  private latestJwt(): JwtState {
    return readStoredSlice<JwtState>(FK_JwtFeature) ?? this.jwt();
  }

  private endSession(): Action {
    const { user, anagrafica, isAdmin, pending } = this.auth();
    if (!user) {
      return new JwtClearToken();
    }
    if (pending) {
      // A sign-in that is under way may replace this session. If it fails, the next call asks for tokens again.
      return new JwtRefreshUnavailable();
    }
    const url = withoutHash(this.page.href);
    // A sign-in must not lead back to the login page.
    if (!url.endsWith('/login')) {
      keepReturnPage({
        url,
        selections: [new RestoreSelections(getSelections(this.state()))],
        idContatto: user.idContatto,
        idAnagrafica: anagrafica?.idAnagrafica,
      });
    }
    return Logout.afterExpiry(isAdmin);
  }
}
