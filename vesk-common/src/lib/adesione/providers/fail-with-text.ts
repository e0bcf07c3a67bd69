import { HttpErrorResponse } from '@angular/common/http';
import { catchError, throwError } from 'rxjs';

/**
 * Replaces the error of a failed save by a text for the screen. `duplicate` is the text if the server already has such
 * a record for the same period.
 */
export const failWithText = (failed: string, duplicate: string) =>
  catchError((failure: HttpErrorResponse) =>
    throwError(() => (failure.error?.isDuplicate === undefined ? failed : duplicate)),
  );
