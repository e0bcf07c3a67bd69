import { HttpEvent, HttpHandler, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, of, switchMap } from 'rxjs';

/** Shared by the interceptors of all clients. It holds nothing yet. */
@Injectable({ providedIn: 'root' })
export class HttpServiceStatus {}

/** One client's own interceptor. It runs before the app-wide ones and changes nothing by itself. */
@Injectable({ providedIn: 'root' })
export class QorHttpInterceptor {
  protected readonly status = inject(HttpServiceStatus);

  decorateRequest(request: HttpRequest<unknown>): Observable<HttpRequest<unknown>> {
    return of(request);
  }

  pipeEvents(events: Observable<HttpEvent<unknown>>): Observable<HttpEvent<unknown>> {
    return events;
  }

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    return this.pipeEvents(
      this.decorateRequest(request).pipe(switchMap((decorated) => next.handle(decorated))),
    );
  }
}
