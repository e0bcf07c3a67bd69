/*
 * Checks the VAT number validator with an empty value, a valid number and several wrong ones.
 */
import { FormControl } from '@angular/forms';
import { DaloValidators } from './dalo-validators';

// The digits of the first number add up to 40, those of the second to 41.
it.each([
  ['', true],
  ['07643520567', true],
  ['07643520568', false],
  ['7643520567', false],
  ['0764352056A', false],
  ['IT07643520567', false],
])('the VAT number "%s" is valid: %s', (number, isValid) => {
  expect(DaloValidators.piva(new FormControl(number))).toEqual(isValid ? null : { partitaIva: true });
});
