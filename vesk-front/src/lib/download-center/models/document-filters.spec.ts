/*
 * Checks that documents are accepted by day and by category. The dates run against a fixed clock,
 * because the periods count back from today.
 */
import { DocumentFilters, passesFilters } from './document-filters';

/**
 * Counts months from 1, unlike `Date`, so `at(3, 15)` is 15 March.
 */
const at = (month: number, day: number, hour = 0, minute = 0, year = 2024) =>
  new Date(year, month - 1, day, hour, minute);

describe('on 15 March 2024', () => {
  // Fakes only `Date`; timers stay real. The clock shows 10:00, so accepting midnight of 8 March
  // proves that the time is ignored.
  beforeEach(() => vi.useFakeTimers({ now: at(3, 15, 10), toFake: ['Date'] }));
  afterEach(() => vi.useRealTimers());

  // The first accepted days are 7, 30 and 365 days back: 8 March, 14 February and, because of 29
  // February, 16 March 2023. Periods have no end, so 20 March passes too.
  it.each<[DocumentFilters, [Date | null, boolean][]]>([
    [{}, [[null, true]]],
    [{ period: 'none' }, [[null, true]]],
    [
      { period: 'lastWeek' },
      [
        [at(3, 8), true],
        [at(3, 8, 23, 59), true],
        [at(3, 7, 23, 59), false],
        [at(3, 20), true],
        [null, false],
      ],
    ],
    [
      { period: 'lastMonth' },
      [
        [at(2, 14), true],
        [at(2, 13, 23, 59), false],
      ],
    ],
    [
      { period: 'lastYear' },
      [
        [at(3, 16, 0, 0, 2023), true],
        [at(3, 15, 23, 59, 2023), false],
      ],
    ],
    [
      { dateFrom: at(3, 10, 12), dateTo: at(3, 10) },
      [
        [at(3, 10), true],
        [at(3, 10, 23, 59), true],
        [at(3, 9, 23, 59), false],
        [at(3, 11), false],
      ],
    ],
    [{ dateTo: at(3, 10) }, [[null, false]]],
    [{ period: 'lastWeek', dateTo: at(3, 1) }, [[at(3, 1), false]]],
  ])('%o accepts documents by their day', (filters, documents) => {
    // Keeps each date beside its result, so a failure shows which one differs.
    const passed = documents.map(([fileDateTime]) => [
      fileDateTime,
      passesFilters({ idCategory: 1, fileDateTime }, filters),
    ]);
    expect(passed).toEqual(documents);
  });
});

it.each([
  [undefined, true],
  [[], true],
  [[3, 1], true],
  [[3], false],
])('the categories %o accept a document of category 1: %s', (idCategories, passes) => {
  expect(passesFilters({ idCategory: 1 }, { idCategories })).toBe(passes);
});
