import { HttpContext } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Actions } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  ReplaySubject,
  catchError,
  defer,
  distinctUntilKeyChanged,
  map,
  of,
  startWith,
  switchMap,
  takeUntil,
} from 'rxjs';
// eslint-disable-next-line no-restricted-syntax -- of all who wait for one call
import { timeout } from 'rxjs';
import {
  JwtApplyToken,
  JwtClearToken,
  JwtRefreshUnavailable,
  JwtToken,
  JwtTokenExpired,
} from '@dalo/jwt/jwt.actions';
import type { JwtState } from '@dalo/jwt/jwt.store';
import { ofAction } from '@dalo/store/store-class';
import { $api } from '@vesk-common-root/api';
import { isRefusal } from '@vesk-common/http/http-utils';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { leavePage } from '@vesk-common/session/left-page';
import { readStoredSlice } from '@vesk-common/storage/browser-storage';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { LONGEST_SILENCE, MINUTE } from '@vesk-common/http/server-calls';
import { SESSION, oneTabAtATime } from '@vesk-common/session/one-tab-at-a-time';
import { FK_AuthFeature, FK_JwtFeature, getAuth, getJwt } from '@vesk-common/session/store-keys';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { Logout, UpdateUserInfo } from '../store/auth.actions';
import { withoutHash } from '../store/sign-in';
import { AuthState, TokenReply, UserInfoReply } from '../../session/auth.models';

/** What the calls for new tokens hold, in all tabs, until they have their answer. */
const OPEN_CALLS = 'vesk-refresh-token calls';

const readLatest = defer(() => of(readStoredSlice<JwtState>(FK_JwtFeature)));

/** Asks the server whether a session goes on, and answers with the actions that follow. */
@Injectable({ providedIn: 'root' })
export class SessionRenewal {
  private readonly actions = inject(Actions);
  private readonly http = inject(HttpService);
  private readonly authHttp = inject(AuthHttpService);
  private readonly page = inject(PageLocation);
  private readonly state = inject(Store).selectSignal((state) => state);
  private readonly auth = inject(Store).selectSignal(getAuth);
  private readonly jwt = inject(Store).selectSignal(getJwt);

  /**
   * Other tabs wait for it, and requests in all of them: nobody does so for longer than a call may be silent. An answer
   * that comes later still counts, as the old refresh token may be used up.
   */
  renewToken(expired: JwtTokenExpired): Observable<Observable<Action>> {
    // Another session has begun meanwhile, or this one has ended.
    const isOver$ = this.actions.pipe(ofAction<Action>(JwtApplyToken, JwtClearToken));
    const answer = new ReplaySubject<Action>(1);
    const ask = defer(() => {
      this.askForToken(expired).pipe(takeUntil(isOver$)).subscribe(answer);
      return answer;
    });
    return oneTabAtATime('vesk-refresh-token', ask).pipe(
      map((action) => of(action)),
      timeout({
        first: MINUTE,
        with: () => of(answer.pipe(startWith(new JwtRefreshUnavailable()), distinctUntilKeyChanged('type'))),
      }),
      takeUntil(isOver$),
    );
  }

  renewUser(): Observable<Action> {
    if (!this.auth().user) {
      return of(new UpdateUserInfo());
    }
    return this.authHttp.get<UserInfoReply>($api`user/info`).pipe(
      map(({ userInfo }) => new UpdateUserInfo(userInfo)),
      // Whether the session goes on is decided by the renewal of its token. After a 401 that has been asked for.
      catchError((failure) =>
        isRefusal(failure) && failure.status !== 401 ? of(JwtTokenExpired.of(this.jwt())) : EMPTY,
      ),
    );
  }

  private askForToken(expired: JwtTokenExpired): Observable<Action> {
    const { refreshToken, userId, username } = expired;
    // A refresh token works once: another tab may have used this one, and stored the next.
    const stored = readStoredSlice<JwtState>(FK_JwtFeature);
    const isStored = stored?.refresh && (stored.userId ?? '') === userId;
    const { fingerprint } = (isStored && readStoredSlice<AuthState>(FK_AuthFeature)) || this.auth();
    const body = { refresh_token: isStored ? stored.refresh : refreshToken, username, fingerprint };
    // Another tab may have stored newer tokens, those of somebody else, or that their customer has signed out.
    const isReplaced = (latest?: JwtState) => latest && latest.refresh !== body.refresh_token;
    // An answer that nobody waits for any more is still good.
    const context = new HttpContext().set(LONGEST_SILENCE, 2 * MINUTE);
    const call = this.http
      .post<VeskResponse<TokenReply> | null>($api`refresh-token`, body, { context })
      .pipe(
        switchMap((reply) =>
          oneTabAtATime(SESSION, readLatest).pipe(
            map((latest) => (isReplaced(latest) ? new JwtRefreshUnavailable() : this.outcomeOf(reply))),
          ),
        ),
      );
    return oneTabAtATime(OPEN_CALLS, call, 'shared').pipe(
      // Without a connection the session stays, and the next call asks again.
      catchError((failure) => {
        if (!isRefusal(failure)) {
          return of(new JwtRefreshUnavailable());
        }
        // The token may have been used up by a call that nobody waits for any more.
        return oneTabAtATime(OPEN_CALLS, readLatest).pipe(
          switchMap((latest) => {
            if (!isReplaced(latest)) {
              return of(this.refused());
            }
            return isStored && latest?.refresh && latest.userId === stored.userId
              ? this.askForToken(expired)
              : of(new JwtRefreshUnavailable());
          }),
        );
      }),
    );
  }

  /** An answer without a token is as good as none. */
  private outcomeOf(reply: VeskResponse<TokenReply> | null): Action {
    return reply?.data?.access_token
      ? new JwtApplyToken(new JwtToken(reply.data.access_token, reply.data.refresh_token))
      : new JwtRefreshUnavailable();
  }

  /** A sign-in that is still under way tells of its failure itself. */
  private refused(): Action {
    const { user, isAdmin, pending } = this.auth();
    if (!user) {
      return new JwtClearToken();
    }
    if (pending) {
      // A link may be about to begin another session. If it doesn't, this one is asked for again.
      return new JwtRefreshUnavailable();
    }
    leavePage(this.state(), withoutHash(this.page.href));
    return new Logout(isAdmin, undefined, undefined, true);
  }
}
