import { HttpErrorResponse, HttpEvent, HttpHandler, HttpRequest, HttpResponse } from '@angular/common/http';
import { Observable, tap } from 'rxjs';
import { SENDER } from '@vesk-common/http/sender';
import { hasErrors } from '@vesk-common/http/vesk-response';
import { EnvironmentService } from './environment.service';

/**
 * Tells the server which of its environments a request is for. A request that changes something fails if the server
 * refuses it with the status of a success.
 */
export class HttpEnvironmentHandler implements HttpHandler {
  constructor(
    private readonly next: HttpHandler,
    private readonly environmentService: EnvironmentService,
  ) {}

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    const { key } = this.environmentService.environment;
    const next = request.context.get(SENDER) ?? this.next;
    const events = next.handle(key ? request.clone({ setHeaders: { 'x-env': key } }) : request);
    return request.method === 'GET' ? events : events.pipe(tap(failIfRefused));
  }
}

function failIfRefused(event: HttpEvent<unknown>): void {
  if (event instanceof HttpResponse && hasErrors(event.body)) {
    const { body: error, headers, url } = event;
    throw new HttpErrorResponse({ status: 400, error, headers, url: url ?? undefined });
  }
}
