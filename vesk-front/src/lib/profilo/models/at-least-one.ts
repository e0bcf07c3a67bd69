import { FormGroup, ValidatorFn } from '@angular/forms';

/** Asks of a group that one of its controls passes. */
export function atLeastOne(validator: ValidatorFn): ValidatorFn {
  return (group) =>
    Object.values((group as FormGroup).controls).some((control) => !validator(control))
      ? null
      : { atLeastOne: true };
}
