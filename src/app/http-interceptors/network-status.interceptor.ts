import { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Observable, tap } from 'rxjs';
import { isRefusal } from '@vesk-common/http/http-utils';

/** What the server refuses is the caller's business; any other failure leads to the offline page. */
@Injectable()
export class NetworkStatusInterceptor implements HttpInterceptor {
  private readonly router = inject(Router);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    return next.handle(request).pipe(
      tap({
        error: (failure) => {
          if (!isRefusal(failure)) {
            void this.router.navigateByUrl('/offline');
          }
        },
      }),
    );
  }
}
