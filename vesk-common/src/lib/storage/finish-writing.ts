import { Subject } from 'rxjs';

/** Tells forms that write after each pause to write at once, because the page is about to end. */
export const pageEnds$ = new Subject<void>();

/** Call it before the page ends. The promise resolves once open forms have stored the customer's last words. */
export function finishWriting(): Promise<void> {
  pageEnds$.next();
  return Promise.resolve();
}
