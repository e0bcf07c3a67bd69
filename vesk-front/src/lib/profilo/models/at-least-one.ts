import { FormGroup, ValidatorFn } from '@angular/forms';

/** Requires that at least one control of the group passes `validator`. */
export function atLeastOne(validator: ValidatorFn): ValidatorFn {
  return (group) =>
    Object.values((group as FormGroup).controls).some((control) => !validator(control))
      ? null
      : { atLeastOne: true };
}
