import { FormControl, ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import { NumberIntegerValidator } from '@vesk-common/validators/number-validator';

/** The errors of one field for an error key of the server. */
export interface FieldRefusal<R extends string> {
  control: R | 'data';
  errors: ValidationErrors;
}

/** The validators of the registers that a meter has. */
export type RegisterRules<R extends string> = Partial<Record<R, ValidatorFn[]>>;

export type Registri<R extends string> = Record<R, FormControl<number | null>>;

export const INFERIORE: ValidationErrors = {
  custom: { text: "Il valore è inferiore all'ultima lettura eseguita" },
};

/** The largest reading of a meter with this number of digits. */
export function maxReading(digits: number | null | undefined, otherwise: number): number {
  return 10 ** Math.trunc(digits || otherwise) - 1;
}

/** The validators of a register, whose value is a whole number. */
export function registerRules(max: number, isRequired: boolean): ValidatorFn[] {
  return [...(isRequired ? [Validators.required] : []), Validators.max(max), NumberIntegerValidator];
}
