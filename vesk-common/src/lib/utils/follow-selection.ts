import { Signal, computed, linkedSignal, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Observable, map } from 'rxjs';
import { Loaded, injectAsk } from '../loading/loaded';

/** What belongs to the current selection. */
export interface Followed<T> extends Loaded {
  /** Nothing before the first selection, while it loads, and after a failure. */
  readonly value: Signal<T | undefined>;
}

/**
 * Loads what a selection points to, whenever it changes: an answer never shows under another selection, and a
 * refused call leaves the next one its chance. A cleared selection leaves what was there. Selections are told
 * apart by identity: a new record loads again, an equal text or number doesn't. An answer that holds nothing is a
 * failure: where there may be none, load a list.
 */
export function followSelection<S, T>(
  selection: () => S | null | undefined,
  load: (selection: S) => Observable<T>,
): Followed<NonNullable<T>> {
  const latest = linkedSignal<S | null | undefined, S | undefined>({
    source: selection,
    computation: (current, previous) => current ?? previous?.value,
  });
  const turn = signal(0);
  const ask = injectAsk(() => answer.hasValue());
  const answer = rxResource({
    params: () => (turn(), latest() === undefined ? undefined : { selection: latest() as S }),
    stream: ({ params }) => ask(load(params.selection).pipe(map(present))),
  });
  return {
    value: computed(() => (answer.isLoading() || !answer.hasValue() ? undefined : answer.value())),
    isLoading: answer.isLoading,
    hasFailed: computed(() => answer.status() === 'error'),
    reload: () => {
      // An answer that is on its way may be older than what asks for this.
      if (!answer.reload()) {
        turn.update((last) => last + 1);
      }
    },
  };
}

/** The same for what depends on nothing. */
export function loadOnce<T>(load: () => Observable<T>): Followed<NonNullable<T>> {
  return followSelection(() => true, load);
}

function present<T>(answer: T): NonNullable<T> {
  if (answer === null || answer === undefined) {
    throw new Error('The answer holds nothing.');
  }
  return answer;
}
