import { AsyncValidatorFn, ValidationErrors } from '@angular/forms';
import { Observable, of, switchMap, timer } from 'rxjs';
import { passUnanswered } from '@qor/forms/unchecked';

export const debounceTiming = { default: 500, fast: 150, slow: 1000, veryslow: 2000 };

/**
 * Asks the server about a value once it has stopped changing: the form ends the check of a value when the
 * next one arrives. A check that fails lets the value pass, since the server looks again when it is sent.
 */
export function debouncedAsyncValidator<T>(
  remoteValidation: (value: T) => Observable<ValidationErrors | null>,
  debounceMs = debounceTiming.default,
): AsyncValidatorFn {
  return passUnanswered(({ value }) =>
    value ? timer(debounceMs).pipe(switchMap(() => remoteValidation(value))) : of(null),
  );
}
