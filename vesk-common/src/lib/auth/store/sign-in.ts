import { HttpErrorResponse } from '@angular/common/http';
import { LoginErrors } from '../auth.models';

/** Where the address of the page is kept on which the customer last signed in with a password. */
export const LOGIN_URL = 'loginUrl';

/** The hash may carry actions, which must not run again, and their tokens, which must not be kept. */
export const withoutHash = (url: string) => url.split('#', 1)[0];

/** Why the server refused a sign-in; nothing when the failure was not the server's. */
export function readLoginErrors(failure: unknown): LoginErrors | undefined {
  return failure instanceof HttpErrorResponse
    ? (failure.error?.errors ?? { apiNotReachable: true })
    : undefined;
}
