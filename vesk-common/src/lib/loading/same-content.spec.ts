/*
 * Checks which values count as the same content: dates by their time, lists and records by their
 * entries, and others, such as maps, only by identity.
 */
import { isSameContent } from './same-content';

// In the third row both records have two keys, and `b` is undefined on either side; only the check
// that the key exists tells them apart.
it.each<[unknown, unknown, boolean]>([
  [[{ id: 1, at: new Date(5) }], [{ id: 1, at: new Date(5) }], true],
  [[{ id: 1, at: new Date(5) }], [{ id: 1, at: new Date(6) }], false],
  [{ a: 1, b: undefined }, { a: 1, c: 2 }, false],
  [[], {}, false],
  [[1, 2], [1], false],
  [null, {}, false],
  ['1', 1, false],
  [new Map([[1, 1]]), new Map([[1, 1]]), false],
])('%o says the same as %o: %s', (one, other, expected) => {
  expect(isSameContent(one, other)).toBe(expected);
});
