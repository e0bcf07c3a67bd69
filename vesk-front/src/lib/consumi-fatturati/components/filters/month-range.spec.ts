import { isMonthRange } from './month-range';

it.each([
  [new Date(2024, 2, 1, 15), new Date(2024, 2, 1, 9), true],
  [new Date(2023, 9, 1), new Date(2024, 2, 1), true],
  [new Date(2024, 3, 1), new Date(2024, 2, 1), false],
  [new Date(2016, 1, 1), new Date(2024, 0, 1), true],
  [new Date(2016, 0, 1), new Date(2024, 0, 1), false],
  [null, new Date(2024, 0, 1), false],
])('from %s to %s can be shown: %s', (from, to, expected) => {
  expect(isMonthRange(from, to)).toBe(expected);
});
