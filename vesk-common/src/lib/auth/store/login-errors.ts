import { HttpErrorResponse } from '@angular/common/http';
import { LoginErrors } from '../auth.models';

/** Why the server refused a sign-in; undefined when something else than the call failed. */
export function readLoginErrors(failure: unknown): LoginErrors | undefined {
  return failure instanceof HttpErrorResponse
    ? (failure.error?.errors ?? { apiNotReachable: true })
    : undefined;
}
