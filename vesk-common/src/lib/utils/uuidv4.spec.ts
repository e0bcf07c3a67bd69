/*
 * Leaves `crypto` with nothing but `getRandomValues`, then checks a hundred ids for uniqueness and
 * the version 4 format.
 */
import { uuidv4 } from './uuidv4';

it('makes random ids on pages without https too', () => {
  vi.stubGlobal('crypto', { getRandomValues: crypto.getRandomValues.bind(crypto) });
  const ids = Array.from({ length: 100 }, uuidv4);
  vi.unstubAllGlobals();
  expect(new Set(ids).size).toBe(100);
  expect(ids.join('\n')).toMatch(
    /^([\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}\n?){100}$/,
  );
});
