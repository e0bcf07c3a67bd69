import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, map, take } from 'rxjs';
import { AuthState } from '@vesk-common/auth/auth.models';
import { getAuth } from '@vesk-common/auth/session-selectors';

/** True when a user and a customer record are stored. The token may have expired. */
export function isUserAuthorized({ user, anagrafica }: AuthState): boolean {
  return Boolean(user?.idAnagrafica && user.idContatto && anagrafica?.idAnagrafica);
}

/** Embedding pages use it for widgets that show the customer's data. */
@Injectable({ providedIn: 'root' })
export class AuthorizeWidgetGuard {
  private readonly store = inject(Store);

  canActivate(): Observable<boolean> {
    return this.store.select(getAuth).pipe(take(1), map(isUserAuthorized));
  }
}
