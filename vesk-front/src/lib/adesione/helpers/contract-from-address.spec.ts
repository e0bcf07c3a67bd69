/*
 * Checks what the page's address adds to a contract, and which of two parameters names the
 * partner. The result has its four groups even when they are empty, so each row lists only what it
 * adds to `NOTHING`.
 */
import { contractFromAddress, partnerOf } from './contract-from-address';

const NOTHING = { Info: {}, Pagamento: {}, Custom: {}, AidRighe: {} };

// In `+3x` the plus is decoded as a space, and `parseInt` stops at the `x`, which leaves 3. Of a
// repeated name the last value wins.
it.each<[string, string | null, object]>([
  ['', null, {}],
  ['token=a&qelmoCode=b&partner=c&codicepartner=d', 'c', { Custom: { codicepartner: 'c' } }],
  [
    'operazione=Switch&frequenza=+3x',
    null,
    { Info: { Operazione: 'Switch' }, Pagamento: { IdPagamentoFrequenza: 3 } },
  ],
  ['operazione=&frequenza=mese&promocode=', null, {}],
  ['promocode=ESTATE', null, { AidRighe: { ModConoscenza: 'promocode', CodicePromozionale: 'ESTATE' } }],
  ['taglia=50&taglia=100&Token=1', '', { Custom: { taglia: '100', Token: '1', codicepartner: '' } }],
])('the address "%s" with the partner "%s" fills in %o', (query, partner, expected) => {
  expect(contractFromAddress(new URLSearchParams(query), partner)).toEqual({ ...NOTHING, ...expected });
});

// An empty `partner` still wins, since only a missing one gives way to `codicepartner`.
it.each([
  ['partner=a&codicepartner=b', 'a'],
  ['partner=&codicepartner=b', ''],
  ['codicepartner=b', 'b'],
  ['', null],
])('the address "%s" has the partner "%s"', (query, partner) => {
  expect(partnerOf(new URLSearchParams(query))).toBe(partner);
});
