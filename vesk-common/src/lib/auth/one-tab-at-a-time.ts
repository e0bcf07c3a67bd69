import { Observable, finalize } from 'rxjs';

/** Names what stores another session, or its new tokens: under several keys, which must not mix with those of others. */
export const SESSION = 'vesk-session';

/** Holds work back while another tab of the browser does work of the same name. */
export function oneTabAtATime<T>(name: string, work: Observable<T>): Observable<T> {
  return new Observable((subscriber) => {
    const waiting = new AbortController();
    const run = () =>
      new Promise<void>((release) => {
        work.pipe(finalize(release)).subscribe(subscriber);
      });
    // Pages without a secure address have no locks, and those in a sandbox are refused them.
    if (navigator.locks) {
      navigator.locks
        .request(name, { signal: waiting.signal }, run)
        .catch(() => (subscriber.closed ? undefined : run()));
    } else {
      void run();
    }
    return () => waiting.abort();
  });
}
