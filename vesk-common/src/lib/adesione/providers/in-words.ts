import { HttpErrorResponse } from '@angular/common/http';
import { catchError, throwError } from 'rxjs';

/** For saves that fail with a text for the screen. `duplicate`: the server has one like it for the same period. */
export const inWords = (failed: string, duplicate: string) =>
  catchError((failure: HttpErrorResponse) =>
    throwError(() => (failure.error?.isDuplicate === undefined ? failed : duplicate)),
  );
