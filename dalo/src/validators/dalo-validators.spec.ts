import { FormControl } from '@angular/forms';
import { DaloValidators } from './dalo-validators';

it.each([
  ['', true],
  ['07643520567', true],
  ['07643520568', false],
  ['7643520567', false],
  ['0764352056A', false],
  ['IT07643520567', false],
])('the VAT number "%s" is good: %s', (number, isGood) => {
  expect(DaloValidators.piva(new FormControl(number))).toEqual(isGood ? null : { partitaIva: true });
});
