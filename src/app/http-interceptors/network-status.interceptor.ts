import { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { FAILS_IN_PLACE } from '@vesk-common/http/fails-in-place';
import { isRefusal } from '@vesk-common/http/http-utils';
import { ONLY_ASKS } from '@vesk-common/http/only-asks';
import { OfflinePage } from '../components/offline/offline-page.service';

/** Whoever sends something has it before them, and tries again there. Questions may be posted too. */
const isSending = ({ context, method, url }: HttpRequest<unknown>) =>
  method !== 'GET' && !context.get(ONLY_ASKS) && !url.endsWith('/graphql/batch');

/**
 * What the server refuses is the caller's business; any other failure leads to the offline page, unless the
 * caller shows it in place.
 */
@Injectable()
export class NetworkStatusInterceptor implements HttpInterceptor {
  private readonly offline = inject(OfflinePage);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    return next.handle(request).pipe(
      tap({
        error: (failure) => {
          if (!isRefusal(failure) && !isSending(request) && !request.context.get(FAILS_IN_PLACE)()) {
            void this.offline.open();
          }
        },
      }),
    );
  }
}
