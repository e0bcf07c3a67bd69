/*
 * Checks how cell values become text, how typed text finds that text, and which columns count as
 * numeric.
 */
import { VALUES } from '@vesk-common/pipes';
import { cellText, layOutColumns, searchRows } from './columns';

const energy = { id: 'tot', prop: 'tot', label: 'Totale (kWh)', pipe: VALUES.energy, searchable: true };
const row = { tot: 1234.5, day: new Date(2026, 2, 5) };

// The searched text is "1.234,5" plus "1234,5". A dot as the decimal sign is in neither, and
// "2345" fails because the comma interrupts the digits.
it.each([
  ['1.234', true],
  ['1234,5', true],
  ['1234.5', false],
  ['2345', false],
])('finds 1.234,5 by "%s": %s', (typed, found) => {
  expect(searchRows([row], [energy], typed).length === 1).toBe(found);
});

// "05/03/26" gets a second line, "05/03/2026", so a part of either form matches.
it.each(['05/03/26', '5/03/2026', '03/2026'])('finds a day by "%s"', (typed) => {
  const day = { id: 'day', prop: 'day', label: 'Data', pipe: VALUES.date, searchable: true };
  expect(searchRows([row], [day], typed)).toHaveLength(1);
});

it.each(['forli', 'Forlì', 'FORLÌ, via ', 'dante', 'forli dante'])(
  'finds "Forlì, Via Dante" by "%s"',
  (typed) => {
    const town = { id: 'town', prop: 'town', label: 'Città', searchable: true };
    expect(searchRows([{ town: 'Forlì, Via Dante' }], [town], typed)).toHaveLength(1);
  },
);

// Both values are the number 7, so only the `id` prefix of `prop` makes the difference.
it('aligns amounts as numbers, and ids as texts', () => {
  const columns = ['idreclamo', 'tot'].map((prop) => ({ id: prop, prop, label: prop }));
  const { row: drawn } = layOutColumns('lg', ['idreclamo', 'tot'], columns, [], [{ idreclamo: 7, tot: 7 }]);
  expect(drawn.map(({ numeric }) => numeric)).toEqual([false, true]);
});

it('writes a date without a format in the short format', () => {
  expect(cellText({ prop: 'day' }, row)).toBe('05/03/26');
});
