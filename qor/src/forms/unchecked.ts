import { AbstractControl, AsyncValidatorFn, ValidationErrors } from '@angular/forms';
import { Observable, catchError, concatWith, defer, from, of, take } from 'rxjs';

const unchecked = new WeakSet<AbstractControl>();

/** For what may not be sent without a look at it. The form tries the check again whenever it is to be sent. */
export const REFUSED_UNCHECKED: ValidationErrors = { unchecked: true };

export function isRefusedUnchecked(control: AbstractControl): boolean {
  return control.hasError('unchecked');
}

/** Whether a control holds a value that its last check could not look at. */
export function isUnchecked(control: AbstractControl): boolean {
  return unchecked.has(control) || isRefusedUnchecked(control);
}

/** What can't be checked now may be sent, since the server looks again, but nothing says that it is right. */
export function passUnchecked(control: AbstractControl): Observable<null> {
  return defer(() => {
    unchecked.add(control);
    return of(null);
  });
}

/** A check that fails or ends without a word must not hold the form back for good. */
export function passUnanswered(check: AsyncValidatorFn): AsyncValidatorFn {
  return (control) => {
    unchecked.delete(control);
    const pass = passUnchecked(control);
    return from(check(control)).pipe(
      catchError(() => pass),
      concatWith(pass),
      take(1),
    );
  };
}
