import { FattureFiltersUtils } from './fatture-filters-utils';

afterEach(() => vi.useRealTimers());

it.each([
  [new Date(2024, 2, 31), 6, new Date(2023, 8, 1)],
  [new Date(2025, 0, 15), 3, new Date(2024, 9, 1)],
])('on %s the default period of %i months starts on %s', (today, months, first) => {
  vi.useFakeTimers({ now: today });
  expect(FattureFiltersUtils.getDefaultDateFrom(months)).toEqual(first);
});

it.each([
  [new Date(2024, 1, 29), new Date(2024, 1, 1), new Date(2024, 1, 29)],
  [new Date(2023, 1, 1), new Date(2023, 1, 1), new Date(2023, 1, 28)],
  [new Date(2024, 11, 31), new Date(2024, 11, 1), new Date(2024, 11, 31)],
])('the month of %s goes from %s to %s', (day, first, last) => {
  expect([FattureFiltersUtils.setDateFrom(day), FattureFiltersUtils.setDateTo(day)]).toEqual([first, last]);
});
