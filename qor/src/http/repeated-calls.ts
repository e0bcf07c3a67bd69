import { Subject } from 'rxjs';

/** A customer waits for calls that have failed: they are made again now. */
export const repeatedCalls = new Subject<void>();
