import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { subDays } from 'date-fns';
import { getAuth } from '@vesk-common/auth/store-keys';

const DAYS_KEPT = 30;

/** The user and customer record of this page, for storage keys. Another user or record loads the page anew. */
export function injectAuthor(): string {
  const { user, anagrafica } = inject(Store).selectSignal(getAuth)();
  return [user?.idContatto, anagrafica?.idAnagrafica].join('/');
}

/** Unsent texts from before this time are deleted. */
export function oldestKept(): Date {
  return subDays(new Date(), DAYS_KEPT);
}
