import { AbstractControl, AsyncValidatorFn } from '@angular/forms';
import { Observable, catchError, concatWith, defer, from, of, take, timeout } from 'rxjs';

const CHECK_LIMIT = 15_000;

const unchecked = new WeakSet<AbstractControl>();

/** Whether a control holds a value that its last check let pass without a look at it. */
export function isUnchecked(control: AbstractControl): boolean {
  return unchecked.has(control);
}

/** What can't be checked now may be sent, since the server looks again, but nothing says that it is right. */
export function passUnchecked(control: AbstractControl): Observable<null> {
  return defer(() => {
    unchecked.add(control);
    return of(null);
  });
}

/** A check that fails, ends without a word or never answers must not hold the form back for good. */
export function passUnanswered(check: AsyncValidatorFn): AsyncValidatorFn {
  return (control) => {
    unchecked.delete(control);
    const pass = passUnchecked(control);
    return from(check(control)).pipe(
      timeout({ first: CHECK_LIMIT, with: () => pass }),
      catchError(() => pass),
      concatWith(pass),
      take(1),
    );
  };
}
