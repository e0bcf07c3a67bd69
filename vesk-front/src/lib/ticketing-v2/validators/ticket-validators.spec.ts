import { FormControl } from '@angular/forms';
import { AIDFieldValidators } from './aid-field-validators';
import { FattureValidator } from './fatture-validator';
import { SediValidator } from './sedi-validator';

describe('the sites of a request', () => {
  const sites = [
    { idsede: 1, listTipiSede: [2] },
    { idsede: 2, listTipiSede: [2, 5] },
  ];
  const type = (idTipoSede: number, minNumeroSedi: number, maxNumeroSedi?: number) => ({
    idTipoSede,
    minNumeroSedi,
    maxNumeroSedi,
  });

  it.each([
    ['no limit', {}, null, null],
    ['too few', { minNumeroSedi: 2 }, [1], { minSedi: 2 }],
    ['too many', { maxNumeroSedi: 1 }, [1, 2], { maxSedi: 1 }],
    [
      'none of a type, the first by its id',
      { motiviReclamoSedi: [type(3, 1), type(1, 1)] },
      [1, 2],
      { minTipoSede: { value: 1, idTipoSede: 1 } },
    ],
    [
      'a type that is not for it',
      { motiviReclamoSedi: [type(5, 0, 0)] },
      [2],
      { maxTipoSede: { value: 0, idTipoSede: 5 } },
    ],
  ])('%s', (_, config, chosen, errors) => {
    expect(SediValidator.getValidator(config, sites)(new FormControl(chosen))).toEqual(errors);
  });
});

it.each([
  [{}, null, null],
  [{ maxNumeroFatture: 0 }, [1, 2, 3], null],
  [{ minNumeroFatture: 1 }, null, { minFatture: 1 }],
  [{ minNumeroFatture: 3, maxNumeroFatture: 1 }, [1, 2], { maxFatture: 1 }],
])('invoices with the limits %o: %o', (config, chosen, errors) => {
  expect(FattureValidator.getValidator(config)(new FormControl(chosen))).toEqual(errors);
});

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
