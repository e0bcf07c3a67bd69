/*
 * Checks that a type is open from `validoDal` to `validoAl`, both moments included, and that a
 * missing or null end sets no limit.
 */
import { isOpenAt } from './is-open-at';

const now = new Date(2026, 2, 12, 10);
const [before, after] = [new Date(2026, 2, 12, 9), new Date(2026, 2, 12, 11)];

it.each([
  [{}, true],
  [{ validoDal: null, validoAl: null }, true],
  [{ validoDal: after }, false],
  [{ validoAl: before }, false],
  [{ validoDal: before, validoAl: after }, true],
  [{ validoDal: now, validoAl: now }, true],
])('a type with the days %o is open: %s', (config, isOpen) => {
  expect(isOpenAt(now, config)).toBe(isOpen);
});
