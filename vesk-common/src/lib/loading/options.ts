import { WritableSignal, linkedSignal } from '@angular/core';
import { Observable } from 'rxjs';
import { LoadedValue, followSelection } from './follow-selection';

/**
 * Loads the options of a choice, like `followSelection`. They aren't read again when the browser brings the page back,
 * because a new list would change what was chosen.
 */
export function followOptions<S, T extends NonNullable<unknown>>(
  selection: () => S | null | undefined,
  load: (selection: S) => Observable<T>,
): LoadedValue<T> {
  return followSelection(selection, load, 'after writes');
}

/**
 * The chosen item of a list: the first one until the customer chooses. When the list comes again, the item with the
 * same key stays chosen, if there is one.
 */
export function chosenItem<T extends object>(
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
