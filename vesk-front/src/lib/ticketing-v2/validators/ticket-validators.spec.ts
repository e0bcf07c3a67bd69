/*
 * Runs each validator at the edges of its range, through a real form control: 2147483647 is the
 * last int, and 2 ** 53 is the first whole number that is no longer safe as a long.
 */
import { FormControl } from '@angular/forms';
import { AIDFieldValidators } from './aid-field-validators';

it.each([
  ['intValidator', 2147483647, null],
  ['intValidator', 2147483648, { notInt: true }],
  ['intValidator', 1.5, { notInt: true }],
  ['intValidator', null, null],
  ['longValidator', 2147483648, null],
  ['longValidator', 2 ** 53, { notLong: true }],
  ['decimalValidator', 1.5, null],
  ['decimalValidator', -(2 ** 54), { notDecimal: true }],
] as const)('%s of %s', (name, value, errors) => {
  expect(AIDFieldValidators[name](new FormControl<number | null>(value))).toEqual(errors);
});
