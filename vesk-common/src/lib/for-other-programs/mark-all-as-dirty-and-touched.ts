import { AbstractControl } from '@angular/forms';
import { childrenOf } from '@qor/forms/form-state';

/**
 * Makes every field of the form show its errors, but runs no validators. Other programs import this function from
 * `extensions`, and `checkAllAsDirtyAndTouched` under the same name from `framework/layout`.
 */
export function markAllAsDirtyAndTouched(control: AbstractControl): void {
  control.markAsDirty();
  control.markAsTouched();
  childrenOf(control).filter(Boolean).forEach(markAllAsDirtyAndTouched);
}

/** Marks every field of the form and runs its validators. A form around this one stays as it is. */
export function checkAllAsDirtyAndTouched(control: AbstractControl): void {
  childrenOf(control).filter(Boolean).forEach(checkAllAsDirtyAndTouched);
  control.markAsDirty({ onlySelf: true });
  control.markAsTouched({ onlySelf: true });
  control.updateValueAndValidity({ onlySelf: true });
}
