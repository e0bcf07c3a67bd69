import { Subject } from 'rxjs';

/** Emits when open forms must store at once what the customer has entered. Otherwise they store it after each pause. */
export const pageEnds$ = new Subject<void>();

/** Makes open forms store what the customer has entered. Call it before the page ends. */
export function storeOpenForms(): void {
  pageEnds$.next();
}
