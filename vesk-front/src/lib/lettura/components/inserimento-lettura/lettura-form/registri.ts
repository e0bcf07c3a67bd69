import { FormControl, ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import { NumberIntegerValidator } from '@vesk-common/validators/number-validator';

/** What a named refusal says of a field. */
export interface FieldRefusal<R extends string> {
  control: R | 'data';
  errors: ValidationErrors;
}

/** The rules of the registers that a meter has. */
export type RegisterRules<R extends string> = Partial<Record<R, ValidatorFn[]>>;

export type Registri<R extends string> = Record<R, FormControl<number | null>>;

export const INFERIORE: ValidationErrors = {
  custom: { text: "Il valore è inferiore all'ultima lettura eseguita" },
};

/** The largest reading that a meter of so many digits shows. */
export function maxReading(digits: number | null | undefined, otherwise: number): number {
  return 10 ** Math.trunc(digits || otherwise) - 1;
}

/** Every register holds a whole number. */
export function registerRules(max: number, isRequired: boolean): ValidatorFn[] {
  return [...(isRequired ? [Validators.required] : []), Validators.max(max), NumberIntegerValidator];
}
