/*
 * Turns the server's verdict on a typed password into Angular validation errors, with a debounce
 * between typing and asking.
 */
import { AsyncValidatorFn } from '@angular/forms';
import { map } from 'rxjs';
import { debounceTiming, debouncedAsyncValidator } from '@vesk-common/validators/debounced-async-validator';
import { RegistrazioneService } from './registrazione.service';

/** Asks the server whether a new password follows its rules, while the customer types. */
export function passwordPolicyValidator(registrazione: RegistrazioneService): AsyncValidatorFn {
  return debouncedAsyncValidator(
    (password: string) =>
      registrazione.checkPasswordPolicy(password).pipe(
        map((reply) => {
          const policy = reply?.data;
          if (!policy) {
            // An empty reply counts as valid too, not only one without `data`.
            return null;
          }
          // A password that is too long gets only this error: { minLength: 8, maxLength: 20 }
          // becomes { maxLength: 20 }. Otherwise the whole policy is kept for the message.
          return policy.maxLength ? { maxLength: policy.maxLength } : { policy };
        }),
      ),
    debounceTiming.fast,
  );
}
