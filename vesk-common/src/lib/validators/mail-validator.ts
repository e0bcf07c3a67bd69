import { AbstractControl, ValidationErrors, Validators } from '@angular/forms';

/** An address may be missing, but not malformed. */
export function mailValidator(control: AbstractControl): ValidationErrors | null {
  return Validators.email(control);
}
