import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { subDays } from 'date-fns';
import { getAuth } from '@vesk-common/auth/store-keys';

const DAYS_KEPT = 30;

/** Who writes on this page: a user, for a customer record. Another customer begins with another page. */
export function injectAuthor(): string {
  const { user, anagrafica } = inject(Store).selectSignal(getAuth)();
  return [user?.idContatto, anagrafica?.idAnagrafica].join('/');
}

/** Nobody comes back to what was written before: it is forgotten. */
export function oldestKept(): Date {
  return subDays(new Date(), DAYS_KEPT);
}
