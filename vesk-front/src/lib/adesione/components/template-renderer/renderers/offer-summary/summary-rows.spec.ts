/*
 * Checks the texts that `priceRows` writes for the prices of a product. Each case is a row of a
 * table, whose result is flattened into strings of label and values and compared in order.
 */
import { PrezziProdotto, TipoIndicizzazione } from '@vesk-common/adesione/models/prezzi-prodotto';
import { priceRows } from './summary-rows';

const { Fissa, Variabile } = TipoIndicizzazione;

it.each<[string, 'ee' | 'gas', PrezziProdotto, string[]]>([
  [
    'each band',
    'ee',
    {
      indicizzazione: Fissa,
      prezzoF1: 0.1,
      prezzoF2: 0.09,
      prezzoF3: 0.08,
      prezzoScontoCarica: 0.01,
      prezzoScontoOnline: 0.005,
    },
    [
      'Prezzo di listino: F1 0.1 €/kWh, F2 0.09 €/kWh, F3 0.08 €/kWh',
      'Sconto sulla Carica: - 0.01 €/kWh',
      'Sconto Online: - 0.005 €/kWh',
      'La nostra migliore offerta: F1 0.085 €/kWh, F2 0.075 €/kWh, F3 0.065 €/kWh',
    ],
  ],
  [
    'a band without a price',
    'ee',
    { indicizzazione: Fissa, prezzoF1: 0.1, prezzoF2: 0.09, prezzoF3: 0, prezzoScontoOnline: 0.015 },
    [
      'Prezzo di listino: F1 0.1 €/kWh, F2 0.09 €/kWh, F3 0 €/kWh',
      'Sconto Online: - 0.015 €/kWh',
      'La nostra migliore offerta: F1 €/kWh, F2 €/kWh, F3 €/kWh',
    ],
  ],
  [
    'a price on top of an index',
    'ee',
    { indicizzazione: Variabile, prezzoF0: 0.003, prezzoScontoCarica: 0.005, prezzoScontoOnline: 0 },
    [
      'Prezzo di listino: PUN + 0.003 €/kWh',
      'Sconto sulla Carica: - 0.005 €/kWh',
      'La nostra migliore offerta: PUN + -0.002 €/kWh',
    ],
  ],
  [
    'five decimals',
    'gas',
    { indicizzazione: Variabile, prezzoSmc: 0.1234567, prezzoScontoOnline: 0.01 },
    [
      'Prezzo di listino: PSV + 0.1234567 €/mc',
      'Sconto Online: - 0.01 €/mc',
      'La nostra migliore offerta: PSV + 0.11346 €/mc',
    ],
  ],
  ['no discount', 'gas', { indicizzazione: Fissa, prezzoSmc: 0.45 }, ['Prezzo di listino: 0.45 €/mc']],
])('the prices of a product: %s', (_, utility, prices, rows) => {
  // The names and bands of the rows are left out here, so the cases do not check them.
  const written = priceRows(utility, prices).map(
    ({ label, values }) => `${label}: ${values.map(({ text }) => text).join(', ')}`,
  );
  expect(written).toEqual(rows);
});
