/*
 * Checks which indexes remain when several values share one width of time.
 */
import { shownIndexes } from './chart-thinning';

// In the second row hours 0 to 7 share a width and keep 1 at index 2 and 9 at index 4; the equal
// values from hour 8 on keep only index 8.
it.each([
  ['every value that has its width to itself', [3, 1, null, 2], 1, [0, 1, 2, 3]],
  ['the least and the greatest value of each width', [5, 6, 1, 4, 9, 7, 8, 2, 2, 2, 2], 8, [2, 4, 8]],
  ['gaps, and the values beside them', [1, 2, 3, null, null, null, 3, 2], 8, [0, 2, 3, 6, 7]],
  ['every value while the width is unknown', [1, 1, 1], NaN, [0, 1, 2]],
])('draws %s', (_, values, width, indexes) => {
  const hours = values.map((_value, hour) => hour);
  expect(shownIndexes(hours, values, width)).toEqual(indexes);
});
