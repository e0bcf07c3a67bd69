import { WritableSignal, linkedSignal } from '@angular/core';
import { Observable } from 'rxjs';
import { Followed, followSelection } from './follow-selection';

/**
 * Loads, like `followSelection`, what the customer chooses from. It isn't read again when the browser brings the page
 * back, because a new list would change what was chosen.
 */
export function followOffer<S, T extends NonNullable<unknown>>(
  selection: () => S | null | undefined,
  load: (selection: S) => Observable<T>,
): Followed<T> {
  return followSelection(selection, load, 'after writes');
}

/**
 * One of what is offered: the first, until the customer chooses. Whenever the list comes again, the same one stays
 * chosen, known by its key, as long as it is there.
 */
export function chooseOne<T extends object>(
  offered: () => readonly T[],
  keyOf: (one: T) => unknown,
  first = (all: readonly T[]) => all.at(0),
): WritableSignal<T | undefined> {
  return linkedSignal<readonly T[], T | undefined>({
    source: offered,
    computation: (all, previous) => {
      const chosen = previous?.value;
      return (chosen && all.find((one) => keyOf(one) === keyOf(chosen))) ?? first(all);
    },
  });
}
