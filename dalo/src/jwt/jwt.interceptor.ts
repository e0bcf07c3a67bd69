import { HttpErrorResponse, HttpEvent, HttpHandler, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, defer, map, merge, of, switchMap, take, timer } from 'rxjs';
import { ofAction } from '../store/store-class';
import { JwtApplyToken, JwtClearToken, JwtRefreshUnavailable, JwtTokenExpired } from './jwt.actions';
import { JwtState, JwtStore } from './jwt.store';

export interface TokenContext {
  options: { authScheme: string };
  state: JwtState;
}

/**
 * Sends the access token with each request. While the token is expired, requests wait for the new one. One
 * that is refused all the same, since the phone's clock lags or the token ended on the way, is sent once more
 * with a newer token.
 */
@Injectable({ providedIn: 'root' })
export class JwtInterceptor {
  readonly options = { authScheme: 'Bearer' };

  private readonly store = inject(Store);
  private readonly actions = inject(ScannedActionsSubject);
  private readonly state = this.store.selectSignal(JwtStore.$state$);
  /** Not the slice's `expired`: that one may come from an earlier run that ended while it waited. */
  private refreshing = false;
  private readonly refreshEnd$ = this.actions.pipe(
    ofAction<object & { type: string }>(JwtApplyToken, JwtClearToken, JwtRefreshUnavailable),
  );

  constructor() {
    this.actions.pipe(ofAction(JwtTokenExpired)).subscribe(() => (this.refreshing = true));
    this.refreshEnd$.subscribe(() => (this.refreshing = false));
  }

  /** Waits for the end of a refresh that is under way. Asks for none. */
  finishRefresh(): Observable<unknown> {
    return defer(() => (this.refreshing ? this.refreshEnd$.pipe(take(1)) : of(null)));
  }

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    return this.switchMapToken(({ options, state }) =>
      next.handle(
        state.access
          ? request.clone({ setHeaders: { Authorization: `${options.authScheme} ${state.access}` } })
          : request,
      ),
    );
  }

  /** Hands on the token once it can be used. When that one is refused (401), the project runs once more. */
  switchMapToken<T>(project: (context: TokenContext) => Observable<T>): Observable<T> {
    const run = (state: JwtState) => project({ options: this.options, state });
    return this.usableToken().pipe(
      switchMap((state) =>
        run(state).pipe(
          catchError((failure) => {
            if (!state.access || failure?.status !== 401) {
              throw failure;
            }
            return this.usableToken(state.access).pipe(
              switchMap((newer) => {
                if (!newer.access) {
                  throw failure;
                }
                return run(newer);
              }),
            );
          }),
        ),
      ),
    );
  }

  private usableToken(refused?: string): Observable<JwtState> {
    return defer(() => {
      const { access, expired, expiration } = this.state();
      const usable = access !== refused && !expired && !(expiration && expiration.getTime() <= Date.now());
      // The request listens before it asks: the answer may come while the question is put.
      return !access || usable ? of(this.state()) : merge(this.refreshedToken(), this.askForRefresh());
    });
  }

  private askForRefresh(): Observable<never> {
    return defer(() => {
      if (!this.refreshing) {
        // Not left to the action: one dispatched while another is handled waits for its turn.
        this.refreshing = true;
        this.store.dispatch(JwtTokenExpired.of(this.state()));
      }
      return EMPTY;
    });
  }

  private refreshedToken(): Observable<JwtState> {
    return this.refreshEnd$.pipe(
      take(1),
      switchMap(({ type }) =>
        type === JwtRefreshUnavailable.type
          ? // Not at once: who then asks again would meet the refresh that is only just ending.
            timer(0).pipe(map(failUnrefreshed))
          : of(this.state()),
      ),
    );
  }
}

function failUnrefreshed(): never {
  throw new HttpErrorResponse({ status: 0, statusText: 'No connection to refresh the session' });
}
