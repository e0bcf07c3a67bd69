import { Injectable } from '@angular/core';
import { AuthState } from '@vesk-common/auth/store/auth.models';

@Injectable({ providedIn: 'root' })
export class AuthService {
  /** A user is signed in and acts for a customer record. Whether the token is still good shows at the next call. */
  isAuthorized({ user, anagrafica }: AuthState): boolean {
    return Boolean(user?.idAnagrafica && user.idContatto && anagrafica?.idAnagrafica);
  }
}
