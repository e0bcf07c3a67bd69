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
 * Sends the access token with each request. Requests wait while an expired token is renewed. If the server refuses
 * the token (401), the request is sent once more with a newer one.
 */
@Injectable({ providedIn: 'root' })
export class JwtInterceptor {
  readonly options = { authScheme: 'Bearer' };

  private readonly store = inject(Store);
  private readonly actions = inject(ScannedActionsSubject);
  private readonly state = this.store.selectSignal(JwtStore.$state$);
  /**
   * True while new tokens are awaited. The slice's `expired` can't tell, because it is stored: the app may have been
   * closed while it waited for tokens.
   */
  private refreshing = false;
  private readonly refreshEnd$ = this.actions.pipe(
    ofAction<object & { type: string }>(JwtApplyToken, JwtClearToken, JwtRefreshUnavailable),
  );

  constructor() {
    this.actions.pipe(ofAction(JwtTokenExpired)).subscribe(() => (this.refreshing = true));
    this.refreshEnd$.subscribe(() => (this.refreshing = false));
  }

  /** Emits once no refresh is running. Starts none. */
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

  /** Runs `project` with a usable token. If the server refuses that token (401), it runs once more with a newer one. */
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
      // Listens for the new token before asking, because the answer may come at once.
      return !access || usable ? of(this.state()) : merge(this.refreshedToken(), this.askForRefresh());
    });
  }

  private askForRefresh(): Observable<never> {
    return defer(() => {
      if (!this.refreshing) {
        // Set before the action arrives, because the store delays it while it handles another one.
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
          ? // Fails a moment later, because a renewal that is just ending would ignore a request that asks again.
            timer(0).pipe(map(failUnrefreshed))
          : of(this.state()),
      ),
    );
  }
}

function failUnrefreshed(): never {
  throw new HttpErrorResponse({ status: 0, statusText: 'No connection to refresh the session' });
}
