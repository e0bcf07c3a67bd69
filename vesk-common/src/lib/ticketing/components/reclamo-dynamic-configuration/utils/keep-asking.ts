import { EMPTY, Observable, catchError, retry, timer } from 'rxjs';
import { withCallContext } from '@qor/http/call-context';
import { failsInPlace } from '@vesk-common/http/fails-in-place';

const LONGEST_WAIT = 60;
/** Some seven minutes in all. */
const TRIES = 11;

/**
 * For what a field can't do without. A failed call is made again, later and later: the form heals by itself, and
 * nothing that was typed in it is lost to an offline page.
 */
export function keepAsking<T>(answer: Observable<T>): Observable<T> {
  return withCallContext(failsInPlace(), answer).pipe(
    retry({ count: TRIES, delay: (_, tries) => timer(Math.min(2 ** tries, LONGEST_WAIT) * 1000) }),
    catchError(() => EMPTY),
  );
}
