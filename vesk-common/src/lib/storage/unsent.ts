import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getAuth } from '@vesk-common/auth/session-selectors';

/** The user and customer record of this page, for storage keys. Another user or record loads the page anew. */
export function injectAuthor(): string {
  const { user, anagrafica } = inject(Store).selectSignal(getAuth)();
  return [user?.idContatto, anagrafica?.idAnagrafica].join('/');
}
