import { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';

/** The value must be a whole number, not a text that spells one. */
export function NumberIntegerValidator({ value }: AbstractControl): ValidationErrors | null {
  const passes = value === null || value === undefined || value === Math.floor(value);
  return passes ? null : { number: { integer: true } };
}

/** At most so many decimals; without a maximum every number passes. */
export function NumberDecimalValidator(maxDecimal?: number | null): ValidatorFn {
  return ({ value }) => {
    if (value === null || value === undefined || maxDecimal === null || maxDecimal === undefined) {
      return null;
    }
    const [, decimals = '', ...more] = String(value).split('.');
    return decimals.length <= maxDecimal && !more.length ? null : { number: { decimal: true } };
  };
}
