/*
 * Checks moves with one letter per control, so that each order reads as a word.
 */
import { FormArray, FormControl } from '@angular/forms';
import { moveItemInFormArray } from './dnd-utils';

// Indexes past the end mean the last: 7 in 'ABC' acts as 2.
it.each([
  ['ABCD', 0, 2, 'BCAD'],
  ['ABCD', 3, 1, 'ADBC'],
  ['ABC', 1, 10, 'ACB'],
  ['ABC', 7, 0, 'CAB'],
  ['ABC', 1, 1, 'ABC'],
  ['', 0, 1, ''],
])('moves in "%s" from %i to %i: "%s"', (letters, from, to, result) => {
  const array = new FormArray([...letters].map((letter) => new FormControl(letter)));
  moveItemInFormArray(array, from, to);
  expect(array.value.join('')).toBe(result);
});
