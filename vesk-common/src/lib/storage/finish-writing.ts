import { Subject } from 'rxjs';

/** Tells forms that store the customer's words after each pause to store them at once. */
export const pageEnds$ = new Subject<void>();

/** Call it before the page ends. Open forms have stored the customer's words when it returns. */
export function storeOpenForms(): void {
  pageEnds$.next();
}
