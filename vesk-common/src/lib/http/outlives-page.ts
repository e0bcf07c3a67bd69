import { HttpContext, HttpErrorResponse, HttpEvent, HttpRequest, HttpResponse } from '@angular/common/http';
import { Observable, defer, map } from 'rxjs';
import { SENDER } from './sender';

/** For the `context` of a call that the server must get though the page ends at once. Nobody reads its reply. */
export const outlivesPage = () => new HttpContext().set(SENDER, { handle: sendToTheEnd });

/** Only `fetch` can promise it. */
function sendToTheEnd(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
  const { headers, method, url } = request;
  const given = headers.keys().map((name) => [name, headers.get(name) ?? '']);
  const answer = () =>
    fetch(url, {
      method,
      headers: { 'Content-Type': 'application/json', ...Object.fromEntries(given) },
      body: JSON.stringify(request.body),
      keepalive: true,
    });
  return defer(answer).pipe(
    map(({ ok, status }) => {
      if (!ok) {
        throw new HttpErrorResponse({ status, url });
      }
      return new HttpResponse({ status, url });
    }),
  );
}
