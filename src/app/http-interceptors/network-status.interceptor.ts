import { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Observable, tap } from 'rxjs';

/** What the server refuses is the caller's business; any other failure is one of the connection. */
const REFUSALS = [400, 401, 403, 404, 415];

@Injectable()
export class NetworkStatusInterceptor implements HttpInterceptor {
  private readonly router = inject(Router);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    return next.handle(request).pipe(
      tap({
        error: (failure) => {
          if (!REFUSALS.includes(failure?.status)) {
            void this.router.navigateByUrl('/offline');
          }
        },
      }),
    );
  }
}
