import { HttpErrorResponse } from '@angular/common/http';
import { catchError, throwError } from 'rxjs';

/** Makes a failed save fail with a text. `duplicate`: the server already has such a record for the same period. */
export const failWithText = (failed: string, duplicate: string) =>
  catchError((failure: HttpErrorResponse) =>
    throwError(() => (failure.error?.isDuplicate === undefined ? failed : duplicate)),
  );
