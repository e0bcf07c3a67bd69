import { Observable, finalize } from 'rxjs';

const LOCK_NAME = 'vesk-refresh-token';

/** Runs a renewal of the session when no other tab of the browser is running one. */
export function oneTabAtATime<T>(renewal: Observable<T>): Observable<T> {
  return new Observable((subscriber) => {
    const waiting = new AbortController();
    const run = () =>
      new Promise<void>((release) => {
        renewal.pipe(finalize(release)).subscribe(subscriber);
      });
    // Pages without https have no locks, and the browser refuses locks to sandboxed frames.
    if (navigator.locks) {
      navigator.locks
        .request(LOCK_NAME, { signal: waiting.signal }, run)
        .catch(() => (subscriber.closed ? undefined : run()));
    } else {
      void run();
    }
    return () => waiting.abort();
  });
}
