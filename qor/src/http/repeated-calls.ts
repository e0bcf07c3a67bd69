import { Subject } from 'rxjs';

/** Emits when the customer needs something whose call may have failed. Failed calls are repeated then. */
export const repeatedCalls = new Subject<void>();
