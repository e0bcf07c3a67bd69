import { Observable, of, take } from 'rxjs';
import type { AuthHttpService } from '@vesk-common/http/auth-http.service';

/** What the header `Authorization` of uploads holds, as soon as the access token can be used. */
export function uploadAuthorization(http: AuthHttpService): Observable<string> {
  return http
    .switchMapToken(({ options, state }) => of(`${options.authScheme} ${state.access}`))
    .pipe(take(1));
}
