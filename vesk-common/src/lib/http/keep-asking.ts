import { Observable, retry, shareReplay } from 'rxjs';
import { untilNextTry } from '@qor/http/repeated-calls';

/** In seconds. */
const LONGEST_WAIT = 60;

/**
 * For what a field can't do without. A failed call is made again, later and later: the form heals by itself, and nothing
 * that was typed in it is lost to an offline page. It ends with its subscriber alone, which must not outlive the form.
 */
export function keepAsking<T>(answer: Observable<T>): Observable<T> {
  return answer.pipe(retry({ delay: (_, tries) => untilNextTry(Math.min(2 ** tries, LONGEST_WAIT) * 1000) }));
}

/** For what several fields read: it is asked for with the first of them, and once for all. */
export function askOnce<T>(answer: Observable<T>): Observable<T> {
  return keepAsking(answer).pipe(shareReplay({ bufferSize: 1, refCount: true }));
}
