import { Observable, of, take } from 'rxjs';
import type { AuthHttpService } from '@vesk-common/http/auth-http.service';

/** Emits the value of the header `Authorization` for uploads, as soon as the access token is valid. */
export function uploadAuthorization(http: AuthHttpService): Observable<string> {
  return http
    .switchMapToken(({ options, state }) => of(`${options.authScheme} ${state.access}`))
    .pipe(take(1));
}
