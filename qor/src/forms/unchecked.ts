import { AbstractControl, AsyncValidatorFn, ValidationErrors } from '@angular/forms';
import { Observable, catchError, concatWith, defer, from, of, take } from 'rxjs';

const unchecked = new WeakSet<AbstractControl>();

/**
 * The error of a value whose check has failed, if it must not be sent unchecked. The form repeats the check each time
 * the customer sends it.
 */
export const REFUSED_UNCHECKED: ValidationErrors = { unchecked: true };

export function isRefusedUnchecked(control: AbstractControl): boolean {
  return control.hasError('unchecked');
}

/** True if the last check of the control's value has failed. */
export function isUnchecked(control: AbstractControl): boolean {
  return unchecked.has(control) || isRefusedUnchecked(control);
}

/**
 * Accepts a value whose check has failed, because the server checks it again. `isUnchecked` tells it from a right one.
 */
export function acceptUnchecked(control: AbstractControl): Observable<null> {
  return defer(() => {
    unchecked.add(control);
    return of(null);
  });
}

/** Accepts the value if its check fails or ends without an answer, because the form would stay blocked. */
export function acceptIfCheckFails(check: AsyncValidatorFn): AsyncValidatorFn {
  return (control) => {
    unchecked.delete(control);
    const pass = acceptUnchecked(control);
    return from(check(control)).pipe(
      catchError(() => pass),
      concatWith(pass),
      take(1),
    );
  };
}
