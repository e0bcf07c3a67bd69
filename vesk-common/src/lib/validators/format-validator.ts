import { ValidatorFn, Validators } from '@angular/forms';

/** Like `Validators.pattern`, with an error text that says what the right format is. */
export function formatValidator(pattern: RegExp, text: string): ValidatorFn {
  const matches = Validators.pattern(pattern);
  return (control) => {
    const errors = matches(control);
    return errors && { ...errors, custom: { text } };
  };
}

export const ibanFormatValidator = (pattern: RegExp): ValidatorFn =>
  formatValidator(pattern, 'L’IBAN italiano ha 27 caratteri, come IT60X0542811101000000123456');
