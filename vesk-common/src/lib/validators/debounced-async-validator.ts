import { AsyncValidatorFn, ValidationErrors } from '@angular/forms';
import { Observable, of, switchMap, timer } from 'rxjs';
import { acceptIfCheckFails } from '@qor/forms/unchecked';

export const debounceTiming = { default: 500, fast: 150, slow: 1000, veryslow: 2000 };

/**
 * Checks a value on the server once the customer has stopped typing. If the check fails, the value is accepted, because
 * the server checks it again when it is sent.
 */
export function debouncedAsyncValidator<T>(
  remoteValidation: (value: T) => Observable<ValidationErrors | null>,
  debounceMs = debounceTiming.default,
): AsyncValidatorFn {
  return acceptIfCheckFails(({ value }) =>
    value ? timer(debounceMs).pipe(switchMap(() => remoteValidation(value))) : of(null),
  );
}
