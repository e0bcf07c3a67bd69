import { HttpContext, HttpEvent, HttpRequest, HttpResponse } from '@angular/common/http';
import { Observable, defer, of } from 'rxjs';
import { SENDER } from './sender';

/**
 * The `context` of a call that the server must get although the page is closed at once. The call ends when the browser
 * has taken it over, and its reply is ignored.
 */
export const outlivesPage = () => new HttpContext().set(SENDER, { handle: handOver });

/** Uses `fetch`, because only its `keepalive` lets a call outlive the page. */
function handOver({ body, headers, method, url }: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
  const present = headers.keys().map((name) => [name, headers.get(name) ?? '']);
  return defer(() => {
    fetch(url, {
      method,
      headers: { 'Content-Type': 'application/json', ...Object.fromEntries(present) },
      body: JSON.stringify(body),
      keepalive: true,
    }).catch(() => {});
    return of(new HttpResponse({ status: 202, url }));
  });
}
