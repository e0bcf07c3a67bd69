import { Observable, fromEvent, merge, retry, shareReplay, tap, timer } from 'rxjs';
import { repeatedCalls } from '@qor/http/repeated-calls';

/** In milliseconds. */
const WAIT = 10_000;

/**
 * Repeats a call that has failed: after ten seconds, when the phone is back online, or when the customer asks for it.
 * It is for what a form can't do without, because the form then heals by itself and keeps what was typed.
 */
export function keepAsking<T>(answer: Observable<T>, noteFailure = () => {}): Observable<T> {
  return answer.pipe(
    tap({ error: noteFailure }),
    retry({ delay: () => merge(timer(WAIT), fromEvent(window, 'online'), repeatedCalls) }),
  );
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
