import { HttpErrorResponse, HttpEvent, HttpHandler, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, map, take, tap } from 'rxjs';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { QorHttpClientBase } from '@qor/http/http-client-base';
import { QorHttpInterceptor } from '@qor/http/http-interceptor';
import { EnvironmentService } from '@vesk-common/http/environment.service';
import { HttpEnvironmentHandler } from '@vesk-common/http/http-environment.handler';

/** The part of the enrollment slice that is read here. The slice is missing until an enrollment begins. */
interface EnrollmentState {
  adesione?: { extraModel?: { Token?: string | null } | null };
}

/** Requests about an unfinished contract are authorised by the token of its stage, not by a session. */
@Injectable({ providedIn: 'root' })
export class ZelkHttpInterceptor extends QorHttpInterceptor {
  private readonly store = inject<Store<EnrollmentState>>(Store);
  private readonly flagMessage = inject(QorFlagMessage);

  override decorateRequest(request: HttpRequest<unknown>): Observable<HttpRequest<unknown>> {
    return this.store
      .select(({ adesione }) => adesione?.extraModel?.Token)
      .pipe(
        take(1),
        map((token) =>
          token ? request.clone({ setHeaders: { Authorization: `Retailer ${token}` } }) : request,
        ),
      );
  }

  override pipeEvents(events: Observable<HttpEvent<unknown>>): Observable<HttpEvent<unknown>> {
    return events.pipe(
      tap({
        error: (failure) => {
          if (failure instanceof HttpErrorResponse && failure.status === 500) {
            this.flagMessage.warning('Errore', 'generic-error', 'Si è verificato un errore inatteso.');
          }
        },
      }),
    );
  }
}

/** Calls about the contract that an enrollment is working on. */
@Injectable({ providedIn: 'root' })
export class ZelkAuthHttpService extends QorHttpClientBase {
  constructor() {
    super(
      new HttpEnvironmentHandler(inject(HttpHandler), inject(EnvironmentService)),
      inject(ZelkHttpInterceptor),
      'datetime',
    );
  }
}
