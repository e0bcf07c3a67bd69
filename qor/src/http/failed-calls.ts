import { signal } from '@angular/core';
import { Subject } from 'rxjs';

/** How many calls that a form can't do without have failed, and were made again in vain so far. */
export const failedCalls = signal(0);

/** A customer waits for them: they are made again now. */
export const repeatedCalls = new Subject<void>();
