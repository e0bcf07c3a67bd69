import { Observable, fromEvent, merge, retry, shareReplay, tap, timer } from 'rxjs';
import { repeatedCalls } from '@qor/http/repeated-calls';

const RETRY_AFTER_MS = 10_000;

/**
 * Repeats a call that has failed: after ten seconds, when the phone is back online, or when the customer asks for it.
 * Use it for data that a form needs, because a reload of the page would lose what the customer has typed.
 */
export function retryUntilLoaded<T>(answer: Observable<T>, noteFailure = () => {}): Observable<T> {
  return answer.pipe(
    tap({ error: noteFailure }),
    retry({ delay: () => merge(timer(RETRY_AFTER_MS), fromEvent(window, 'online'), repeatedCalls) }),
  );
}

/** Loads a list of choices. Emits null while it is loading, and undefined after a failure. */
export function loadChoices<T>(answer: Observable<T>): Observable<T | null | undefined> {
  return new Observable((subscriber) => {
    subscriber.next(null);
    return retryUntilLoaded(answer, () => subscriber.next(undefined)).subscribe(subscriber);
  });
}

/** Like `loadChoices`, for a list that several fields read: it is loaded once, when the first of them needs it. */
export function loadChoicesOnce<T>(answer: Observable<T>): Observable<T | null | undefined> {
  return loadChoices(answer).pipe(shareReplay({ bufferSize: 1, refCount: true }));
}
