import { Observable, defer, finalize, fromEvent, merge, of, retry, shareReplay, tap, timer } from 'rxjs';
import { failedCalls, repeatedCalls } from '@qor/http/failed-calls';

/** In seconds. */
const LONGEST_WAIT = 60;

/** The customer asks again. No `Error`: for the stack of one the browser reads the start's whole script a second time. */
const GIVEN_UP = {};

/**
 * For what a field can't do without. A failed call is made again, later and later, and at once when the phone is back
 * online or the customer says so: the form heals by itself, and nothing that was typed in it is lost to an offline page.
 * It ends with its subscriber alone, which must not outlive the form.
 */
export function keepAsking<T>(answer: Observable<T>): Observable<T> {
  return defer(() => {
    let hasFailed = false;
    const note = (failed: boolean) => {
      failedCalls.update((count) => count + Number(failed) - Number(hasFailed));
      hasFailed = failed;
    };
    // The one that is under way may be silent for a minute more.
    const attempt = new Observable<T>((subscriber) => {
      subscriber.add(repeatedCalls.subscribe(() => hasFailed && subscriber.error(GIVEN_UP)));
      subscriber.add(answer.subscribe(subscriber));
    });
    const next = (tries: number) =>
      merge(
        timer(Math.min(2 ** tries, LONGEST_WAIT) * 1000),
        fromEvent(window, 'online'),
        repeatedCalls.pipe(tap(() => note(false))),
      );
    return attempt.pipe(
      tap({ next: () => note(false), error: (failure) => note(failure !== GIVEN_UP) }),
      retry({ delay: (failure, tries) => (failure === GIVEN_UP ? of(null) : next(tries)) }),
      finalize(() => note(false)),
    );
  });
}

/** For what several fields read: it is asked for with the first of them, and once for all. */
export function askOnce<T>(answer: Observable<T>): Observable<T> {
  return keepAsking(answer).pipe(shareReplay({ bufferSize: 1, refCount: true }));
}
