import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, map, take } from 'rxjs';
import { AuthState } from '@vesk-common/auth/auth.models';
import { getAuth } from '@vesk-common/auth/store-keys';

/** A user is signed in and acts for a customer record. Whether the token is still good shows at the next call. */
export function isUserAuthorized({ user, anagrafica }: AuthState): boolean {
  return Boolean(user?.idAnagrafica && user.idContatto && anagrafica?.idAnagrafica);
}

/** For pages that embed widgets: those of a customer's own data need a session. */
@Injectable({ providedIn: 'root' })
export class AuthorizeWidgetGuard {
  private readonly store = inject(Store);

  canActivate(): Observable<boolean> {
    return this.store.select(getAuth).pipe(take(1), map(isUserAuthorized));
  }
}
