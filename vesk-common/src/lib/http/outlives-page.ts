import { HttpContext, HttpEvent, HttpRequest, HttpResponse } from '@angular/common/http';
import { Observable, defer, of } from 'rxjs';
import { SENDER } from './sender';

/**
 * For the `context` of a call that the server must get though the page ends at once. It has ended when the browser
 * has it: nobody reads its reply.
 */
export const outlivesPage = () => new HttpContext().set(SENDER, { handle: handOver });

/** Only `fetch` can promise it. */
function handOver({ body, headers, method, url }: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
  const given = headers.keys().map((name) => [name, headers.get(name) ?? '']);
  return defer(() => {
    fetch(url, {
      method,
      headers: { 'Content-Type': 'application/json', ...Object.fromEntries(given) },
      body: JSON.stringify(body),
      keepalive: true,
    }).catch(() => {});
    return of(new HttpResponse({ status: 202, url }));
  });
}
