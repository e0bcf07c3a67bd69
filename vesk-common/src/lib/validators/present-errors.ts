import { ValidationErrors } from '@angular/forms';

/** The errors that hold something, or null when none does: refusal flags may be there and be false. */
export function presentErrors(errors: ValidationErrors): ValidationErrors | null {
  const present = Object.entries(errors).filter(([, value]) => value);
  return present.length ? Object.fromEntries(present) : null;
}
