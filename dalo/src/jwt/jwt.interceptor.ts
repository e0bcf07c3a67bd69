import { HttpErrorResponse, HttpEvent, HttpHandler, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { EMPTY, Observable, defer, map, merge, of, switchMap, take } from 'rxjs';
import { ofAction } from '../store/store-class';
import { JwtApplyToken, JwtClearToken, JwtRefreshUnavailable, JwtTokenExpired } from './jwt.actions';
import { JwtState, JwtStore } from './jwt.store';

export interface TokenContext {
  options: { authScheme: string };
  state: JwtState;
}

/**
 * Sends the access token with each request. While the token is expired, requests wait for the new one:
 * a request sent with the old token would be refused, and the refusal would sign the customer out.
 */
@Injectable({ providedIn: 'root' })
export class JwtInterceptor {
  readonly options = { authScheme: 'Bearer' };

  private readonly store = inject(Store);
  private readonly actions = inject(ScannedActionsSubject);
  private readonly state = this.store.selectSignal(JwtStore.$state$);
  /** Not the slice's `expired`: that one may come from an earlier run that ended while it waited. */
  private refreshing = false;

  constructor() {
    this.actions.pipe(ofAction(JwtTokenExpired)).subscribe(() => (this.refreshing = true));
    this.actions
      .pipe(ofAction<object & { type: string }>(JwtApplyToken, JwtClearToken, JwtRefreshUnavailable))
      .subscribe(() => (this.refreshing = false));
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

  /** Hands on the token once it can be used. */
  switchMapToken<T>(project: (context: TokenContext) => Observable<T>): Observable<T> {
    return this.usableToken().pipe(switchMap((state) => project({ options: this.options, state })));
  }

  private usableToken(): Observable<JwtState> {
    return defer(() => {
      const { access, expired, expiration } = this.state();
      const usable = !expired && !(expiration && expiration.getTime() <= Date.now());
      // The request listens before it asks: the answer may come while the question is put.
      return !access || usable ? of(this.state()) : merge(this.refreshedToken(), this.askForRefresh());
    });
  }

  private askForRefresh(): Observable<never> {
    return defer(() => {
      if (!this.refreshing) {
        // Not left to the action: one dispatched while another is handled waits for its turn.
        this.refreshing = true;
        const { refresh, userId, username } = this.state();
        this.store.dispatch(new JwtTokenExpired(refresh ?? '', userId ?? '', username ?? ''));
      }
      return EMPTY;
    });
  }

  private refreshedToken(): Observable<JwtState> {
    return this.actions.pipe(
      ofAction<object & { type: string }>(JwtApplyToken, JwtClearToken, JwtRefreshUnavailable),
      take(1),
      map(({ type }) => {
        if (type === JwtRefreshUnavailable.type) {
          throw new HttpErrorResponse({ status: 0, statusText: 'No connection to refresh the session' });
        }
        return this.state();
      }),
    );
  }
}
