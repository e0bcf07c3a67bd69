/*
 * Sends a request through the injected `JwtInterceptor`, then passes the resulting events through
 * `pipeEvents` of the base class. What the JWT step emits or fails with thus gets the same
 * handling.
 */
import { HttpEvent, HttpHandler, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { JwtInterceptor } from '@dalo/jwt/jwt.interceptor';
import { QorHttpInterceptor } from '@qor/http/http-interceptor';

@Injectable({ providedIn: 'root' })
export class JwtInterceptorService extends QorHttpInterceptor {
  private readonly jwtInterceptor = inject(JwtInterceptor);

  override intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    return this.pipeEvents(this.jwtInterceptor.intercept(request, next));
  }
}
