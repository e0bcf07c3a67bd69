import { WritableSignal, computed, linkedSignal } from '@angular/core';
import { Observable } from 'rxjs';
import { Followed, followSelection } from './follow-selection';

/**
 * Loads, like `followSelection`, what the customer chooses from. Once it is there it stays until something else is
 * selected: it is read again in silence, and when that fails, the choice goes on with what is known.
 */
export function followOffer<S, T extends NonNullable<unknown>>(
  selection: () => S | null | undefined,
  load: (selection: S) => Observable<T>,
): Followed<T> {
  const { value: latest, isLoading, hasFailed, reload } = followSelection(selection, load);
  const value = linkedSignal<{ selected?: S | null; found?: T }, T | undefined>({
    source: () => ({ selected: selection(), found: latest() }),
    computation: ({ selected, found }, previous) =>
      found ?? (previous && previous.source.selected === selected ? previous.value : undefined),
  });
  const isMissing = computed(() => value() === undefined);
  return {
    value,
    isLoading: computed(() => isMissing() && isLoading()),
    hasFailed: computed(() => isMissing() && hasFailed()),
    reload,
  };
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
