import { Observable, finalize } from 'rxjs';

/** Names the browser's lock. */
const RENEWAL = 'vesk-refresh-token';

/** Runs the renewal of the session once no other tab of the browser runs one. */
export function oneTabAtATime<T>(renewal: Observable<T>): Observable<T> {
  return new Observable((subscriber) => {
    const waiting = new AbortController();
    const run = () =>
      new Promise<void>((release) => {
        renewal.pipe(finalize(release)).subscribe(subscriber);
      });
    // Pages without a secure address have no locks, and the browser refuses them to pages in a sandbox.
    if (navigator.locks) {
      navigator.locks
        .request(RENEWAL, { signal: waiting.signal }, run)
        .catch(() => (subscriber.closed ? undefined : run()));
    } else {
      void run();
    }
    return () => waiting.abort();
  });
}
