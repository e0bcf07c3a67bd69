import { Signal, computed, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Observable } from 'rxjs';

/** What belongs to the current selection: nothing while it loads, and nothing after a refusal. */
export interface Followed<T> {
  readonly value: Signal<T | undefined>;
  readonly isLoading: Signal<boolean>;
  /** Asks again for the same selection. */
  reload(): void;
}

/**
 * Loads what a selection points to, whenever it changes: an answer never shows under another selection, and a
 * refused call leaves the next one its chance. A cleared selection leaves what was there. Selections are told
 * apart by identity: a new record loads again, an equal text or number doesn't.
 */
export function followSelection<S, T>(
  selection: () => S | null | undefined,
  load: (selection: S) => Observable<T>,
): Followed<T> {
  const latest = linkedSignal<S | null | undefined, S | undefined>({
    source: selection,
    computation: (current, previous) => current ?? previous?.value,
  });
  const answer = rxResource({ params: latest, stream: ({ params }) => load(params as S) });
  return {
    value: computed(() => (answer.hasValue() ? answer.value() : undefined)),
    isLoading: answer.isLoading,
    reload: () => answer.reload(),
  };
}
