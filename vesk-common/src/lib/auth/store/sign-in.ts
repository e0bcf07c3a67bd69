import { HttpErrorResponse } from '@angular/common/http';
import { LoginErrors } from '../auth.models';

/** The hash of an address may hold actions, which must not run again, and tokens, which must not be stored. */
export const withoutHash = (url: string) => url.split('#', 1)[0];

/** Why the server refused a sign-in; undefined when something else than the call failed. */
export function readLoginErrors(failure: unknown): LoginErrors | undefined {
  return failure instanceof HttpErrorResponse
    ? (failure.error?.errors ?? { apiNotReachable: true })
    : undefined;
}
