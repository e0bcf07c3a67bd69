import { HttpEvent, HttpHandler, HttpRequest } from '@angular/common/http';
import { Observable } from 'rxjs';
import { SENDER } from '@vesk-common/http/sender';
import { EnvironmentService } from './environment.service';

/** Tells the server which of its environments a request is for. */
export class HttpEnvironmentHandler implements HttpHandler {
  constructor(
    private readonly next: HttpHandler,
    private readonly environmentService: EnvironmentService,
  ) {}

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    const { key } = this.environmentService.environment;
    const next = request.context.get(SENDER) ?? this.next;
    return next.handle(key ? request.clone({ setHeaders: { 'x-env': key } }) : request);
  }
}
