import { ValidationErrors } from '@angular/forms';

/** The errors that are set, or null if none is. The server also sends errors whose value is false. */
export function presentErrors(errors: ValidationErrors): ValidationErrors | null {
  const present = Object.entries(errors).filter(([, value]) => value);
  return present.length ? Object.fromEntries(present) : null;
}
