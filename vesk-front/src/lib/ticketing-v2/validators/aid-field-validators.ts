/*
 * Validators for number fields, found by the type name of a field through a lookup table, together
 * with the Italian texts for the error keys they return. An empty field passes each of them, so
 * whether a value is required isn't decided here.
 */
import { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';
import { ErrorMessages } from '@qor/error-messages/error-messages.service';

const LARGEST_INT = 2 ** 31 - 1;

/** Checks that a number fits the server's type of the field. */
export class AIDFieldValidators {
  static intValidator({ value }: AbstractControl): ValidationErrors | null {
    // Both ends count as fitting: -2147483648 and 2147483647. A text such as '5' fails, because
    // Number.isInteger converts nothing.
    const fits = Number.isInteger(value) && value <= LARGEST_INT && value >= -LARGEST_INT - 1;
    return isAbsent(value) || fits ? null : { notInt: true };
  }

  static longValidator({ value }: AbstractControl): ValidationErrors | null {
    return isAbsent(value) || Number.isSafeInteger(value) ? null : { notLong: true };
  }

  static decimalValidator({ value }: AbstractControl): ValidationErrors | null {
    // Only the size counts, so fractions pass, and an absent value is taken as 0.
    return Math.abs(value ?? 0) > Number.MAX_SAFE_INTEGER ? { notDecimal: true } : null;
  }
}

export const AID_FIELD_MESSAGES: ErrorMessages = {
  notInt: () => `Inserisci un numero intero, al massimo ${LARGEST_INT.toLocaleString('it')}`,
  notLong: () => 'Inserisci un numero intero',
  notDecimal: () => 'Il numero è troppo grande',
};

/**
 * A type name without an entry gives undefined. The methods can be listed without their class
 * because none of them uses "this".
 */
export const VALIDATORS_BY_TYPE: Readonly<Partial<Record<string, ValidatorFn>>> = {
  int: AIDFieldValidators.intValidator,
  long: AIDFieldValidators.longValidator,
  double: AIDFieldValidators.decimalValidator,
  decimal: AIDFieldValidators.decimalValidator,
};

function isAbsent(value: unknown): boolean {
  return value === null || value === undefined;
}
