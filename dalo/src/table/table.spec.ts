/*
 * Tests the two helpers for table rows: reading a value by its path, and sorting by one or more
 * orders.
 */
import { propertyGetter } from './property-getter';
import { sortRows } from './sort-rows';

it('reads the value at a path, or undefined where a part of the path is missing', () => {
  const city = propertyGetter('site.city');
  expect([{ site: { city: 'Lodi' } }, { site: null }, {}, undefined].map(city)).toEqual([
    'Lodi',
    undefined,
    undefined,
    undefined,
  ]);
});

it('sorts rows by texts, numbers and dates, with rows without a value last', () => {
  const rows = [
    { id: 1, street: 'Via Po 10', amount: 9, due: new Date(2026, 1, 5) },
    { id: 2, street: 'Via Po 2', amount: 10, due: null },
    { id: 3, street: 'via Èrica', amount: 9, due: new Date(2026, 0, 20) },
  ];
  const by = (key: keyof (typeof rows)[0], direction: 'asc' | 'desc') => ({
    direction,
    valueOf: (row: (typeof rows)[0]) => row[key],
  });
  const ids = (...orders: ReturnType<typeof by>[]) => sortRows(rows, orders).map(({ id }) => id);

  expect(ids(by('street', 'asc'))).toEqual([3, 2, 1]);
  // Row 2 has the highest amount. Rows 1 and 3 both have 9, so the earlier due date puts 3 first.
  expect(ids(by('amount', 'desc'), by('due', 'asc'))).toEqual([2, 3, 1]);
  expect(ids(by('due', 'asc'))).toEqual([3, 1, 2]);
  // Only the rows with a date change places; row 2 has none and stays last.
  expect(ids(by('due', 'desc'))).toEqual([1, 3, 2]);
  // Without orders all rows count as equal and keep their places.
  expect(ids()).toEqual([1, 2, 3]);
});
