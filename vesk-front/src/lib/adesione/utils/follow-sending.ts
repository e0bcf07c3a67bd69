import { Signal, signal } from '@angular/core';
import { Observable } from 'rxjs';

/**
 * Sends something to the customer, who may close the dialog before it has left. False once nobody can say whether it
 * did, null before.
 */
export function followSending(call: Observable<unknown>): Signal<boolean | null> {
  const isSent = signal<boolean | null>(null);
  call.subscribe({ next: () => isSent.set(true), error: () => isSent.set(false) });
  return isSent.asReadonly();
}
