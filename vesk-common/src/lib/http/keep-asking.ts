import { Observable, defer, fromEvent, merge, of, retry, shareReplay, tap, timer } from 'rxjs';
import { repeatedCalls } from '@qor/http/repeated-calls';

/** In seconds. */
const LONGEST_WAIT = 60;

/** The customer asks again. No `Error`: for the stack of one the browser reads the start's whole script a second time. */
const GIVEN_UP = {};

/**
 * For what a field can't do without. A failed call is made again, later and later, and at once when the phone is back
 * online or the customer says so: the form heals by itself, and nothing that was typed in it is lost to an offline page.
 * It ends with its subscriber alone, which must not outlive the form.
 */
export function keepAsking<T>(answer: Observable<T>, noteFailure = () => {}): Observable<T> {
  return defer(() => {
    let hasFailed = false;
    // The one that is under way may be silent for a minute more.
    const attempt = new Observable<T>((subscriber) => {
      subscriber.add(repeatedCalls.subscribe(() => hasFailed && subscriber.error(GIVEN_UP)));
      subscriber.add(answer.subscribe(subscriber));
    });
    const next = (tries: number) =>
      merge(
        timer(Math.min(2 ** tries, LONGEST_WAIT) * 1000),
        fromEvent(window, 'online'),
        repeatedCalls.pipe(tap(() => (hasFailed = false))),
      );
    return attempt.pipe(
      tap({
        next: () => (hasFailed = false),
        error: (failure) => {
          hasFailed = failure !== GIVEN_UP;
          if (hasFailed) {
            noteFailure();
          }
        },
      }),
      retry({ delay: (failure, tries) => (failure === GIVEN_UP ? of(null) : next(tries)) }),
    );
  });
}

/** A list of choices: null while it is on its way, undefined while it could not be had. */
export function askForList<T>(answer: Observable<T>): Observable<T | null | undefined> {
  return new Observable((subscriber) => {
    subscriber.next(null);
    return keepAsking(answer, () => subscriber.next(undefined)).subscribe(subscriber);
  });
}

/** For what several fields read: it is asked for with the first of them, and once for all. */
export function askOnce<T>(answer: Observable<T>): Observable<T | null | undefined> {
  return askForList(answer).pipe(shareReplay({ bufferSize: 1, refCount: true }));
}
