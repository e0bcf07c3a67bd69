/*
 * Checks that `chosenItem` finds the chosen item by its key in a new list, and falls back to the
 * first item, or to undefined if the list is empty.
 */
import { signal } from '@angular/core';
import { chosenItem } from './options';

interface Site {
  id: number;
  name?: string;
}

const keyOf = ({ id }: Site) => id;

it.each<[string, Site[], number | undefined]>([
  ['in another order', [{ id: 3 }, { id: 2 }, { id: 1 }], 2],
  ['with a change in the chosen item', [{ id: 1 }, { id: 2, name: 'Casa' }], 2],
  ['without the chosen item', [{ id: 3 }, { id: 1 }], 3],
  ['without any item', [], undefined],
])('chooses from a new list %s', (_, next, expected) => {
  const offered = signal<Site[]>([{ id: 1 }, { id: 2 }]);
  const chosen = chosenItem(offered, keyOf);
  expect(chosen()).toBe(offered()[0]);
  chosen.set(offered()[1]);
  offered.set(next);
  // `toBe` demands the new list's own object, so a changed name comes along with the choice.
  expect(chosen()).toBe(next.find(({ id }) => id === expected));
});
