import { computed, signal } from '@angular/core';
import { Observable, Subject, fromEvent, merge, take, timer, using } from 'rxjs';

const waiting = signal(0);
const hastened = new Subject<void>();

/** A call that a form can't do without has failed, and isn't made again yet. */
export const hasFailedCalls = computed(() => waiting() > 0);

/** For a customer who is waiting: makes all such calls now. */
export function repeatCalls(): void {
  hastened.next();
}

/** Until a failed call is to be made again: at once when the phone is back online, or the customer asks for it. */
export function untilNextTry(longest: number): Observable<unknown> {
  return using(
    () => {
      waiting.update((count) => count + 1);
      return { unsubscribe: () => waiting.update((count) => count - 1) };
    },
    () => merge(timer(longest), fromEvent(window, 'online'), hastened).pipe(take(1)),
  );
}
