import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { JwtApplyToken, JwtClearToken, JwtToken } from '@dalo/jwt/jwt.actions';
import { JwtInterceptor, TokenContext } from '@dalo/jwt/jwt.interceptor';
import { ApiHttpClient } from './api-http-client';
import { JwtInterceptorService } from './jwt-interceptor.service';

/** Calls made for the signed-in user: each carries the access token. */
@Injectable({ providedIn: 'root' })
export class AuthHttpService extends ApiHttpClient {
  readonly store = inject(Store);
  readonly jwtInterceptor = inject(JwtInterceptor);

  constructor() {
    super(inject(JwtInterceptorService));
  }

  /** Gives a valid token to code that sends requests itself, such as the upload queues. */
  switchMapToken<T>(project: (context: TokenContext) => Observable<T>): Observable<T> {
    return this.jwtInterceptor.switchMapToken(project);
  }

  applyToken(accessToken: string, refreshToken: string): void {
    this.store.dispatch(new JwtApplyToken(new JwtToken(accessToken, refreshToken)));
  }

  clearToken(): void {
    this.store.dispatch(new JwtClearToken());
  }
}
