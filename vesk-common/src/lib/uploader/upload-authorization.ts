import { Observable, of, take, throwError } from 'rxjs';
import type { AuthHttpService } from '@vesk-common/http/auth-http.service';

/** Values of the header `Authorization` that the server has refused for an upload (401). */
export const refusedAuthorizations = new Set<string>();

/** Emits the value of the header `Authorization` for uploads, as soon as the access token is valid. */
export function uploadAuthorization(http: AuthHttpService): Observable<string> {
  return http
    .switchMapToken(({ options, state }) => {
      const value = `${options.authScheme} ${state.access}`;
      // After a 401, `switchMapToken` renews the access token and runs this function again.
      return refusedAuthorizations.has(value) ? throwError(() => ({ status: 401 })) : of(value);
    })
    .pipe(take(1));
}
