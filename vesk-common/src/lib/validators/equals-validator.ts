import { ValidatorFn } from '@angular/forms';

/** A confirmation repeats another field of its group. Link the two with `createFormControlDependency`. */
export function equalsValidator(fieldRef: string): ValidatorFn {
  return ({ parent, value }) =>
    !parent || !value || parent.get(fieldRef)?.value === value ? null : { equals: true };
}
