import { Signal, computed, inject, linkedSignal, signal, untracked } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { Observable, catchError, isObservable, map, of, throwError } from 'rxjs';
import { ChangedRecords } from '../graphql/changed-records';
import { Loaded, ReloadPolicy, injectLoadTracker } from './loaded';
import { isSameContent } from './same-content';

/** Data from the server with its load state. */
export interface LoadedValue<T> extends Loaded {
  /** Undefined until the answer comes. The value stays until the selection changes, also when a later reading fails. */
  readonly value: Signal<T | undefined>;
}

/**
 * Loads data each time that the selection changes, and never shows it under another selection. While there is no
 * selection, the latest data stays. Selections are compared by identity: a new record loads again, an equal text or
 * number doesn't. If the data is read again without the customer's request, neither the loading nor a failure shows.
 */
export function followSelection<S, T extends NonNullable<unknown>>(
  selection: () => S | null | undefined,
  load: (selection: S) => Observable<T>,
  reloadPolicy?: ReloadPolicy,
): LoadedValue<T> {
  const changes = inject(ChangedRecords);
  const latest = linkedSignal<S | null | undefined, S | undefined>({
    source: selection,
    computation: (current, previous) => current ?? previous?.value,
  });
  const reading = linkedSignal({
    source: latest,
    computation: (selected) => (selected === undefined ? undefined : { selected, isQuiet: false }),
  });
  const hasContent = () => untracked(value) !== undefined;
  const readAgain = (isAsked: boolean) => {
    // Called each time, also if `isAsked` is true, because `value` can only keep a value that was read before the new
    // answer.
    const hadContent = hasContent();
    const isQuiet = hadContent && !isAsked && !untracked(isLoading);
    reading.update((last) => last && { ...last, isQuiet });
  };
  const trackLoad = injectLoadTracker(hasContent, () => readAgain(false), reloadPolicy);
  const answer = rxResource({
    params: reading,
    stream: ({ params: { selected } }) => trackLoad(load(selected)),
  });
  const value = linkedSignal<{ selected?: S; found?: T }, T | undefined>({
    source: () => ({ selected: latest(), found: answer.hasValue() ? answer.value() : undefined }),
    computation: ({ selected, found }, previous) =>
      found ?? (previous?.source.selected === selected ? previous?.value : undefined),
    equal: isSameContent,
  });
  const isLoading = computed(() => answer.isLoading() && !reading()?.isQuiet);
  return {
    value,
    isLoading,
    hasFailed: computed(() => answer.status() === 'error' && !reading()?.isQuiet),
    reload: () => {
      changes.dropAnswers();
      readAgain(true);
    },
  };
}

/** The status for a record that the server doesn't have. */
const GONE = 404;

/**
 * Like `followSelection`, for one record. The id 0 selects nothing. If the server no longer has the record, that isn't a
 * failure, and the value is undefined.
 */
export function followRecord<S, T extends object>(
  selection: () => S | null | undefined,
  load: (selection: S) => Observable<T | null | undefined>,
  reloadPolicy?: ReloadPolicy,
): LoadedValue<T> {
  const found = followSelection(
    () => selection() || undefined,
    (selected) =>
      load(selected).pipe(
        map((record) => [record]),
        catchError((failure) => (failure?.status === GONE ? of([null]) : throwError(() => failure))),
      ),
    reloadPolicy,
  );
  return mapLoaded(
    () => found,
    ([record]) => record ?? undefined,
  );
}

/** The type of inputs that accept a `LoadedValue`, a stream, or the value itself. */
export type LoadedInput<T> = LoadedValue<T> | Observable<T | null | undefined> | T | null | undefined;

/**
 * Turns each of these into a `LoadedValue`, for inputs: `{ transform: toLoadedValue() }`. A stream counts as loading
 * while its latest value is null or undefined, and before its first value if `isLoadingAtFirst` is true.
 */
export function toLoadedValue<T extends object>(
  isLoadingAtFirst = true,
): (input: LoadedInput<T>) => LoadedValue<T> {
  const stream = signal<Observable<T | null | undefined> | undefined>(undefined);
  const latest = followSelection(
    stream,
    (values) => values.pipe(map((value) => [value ?? undefined])),
    'on request',
  );
  const streamed: LoadedValue<T> = {
    ...mapLoaded(
      () => latest,
      ([value]) => value,
    ),
    isLoading: computed(() => {
      const given = latest.value();
      return !latest.hasFailed() && (given ? !given[0] : isLoadingAtFirst);
    }),
  };
  return (input) => {
    if (isObservable(input)) {
      stream.set(input);
      return streamed;
    }
    return input && 'reload' in input ? input : loaded(input ?? undefined);
  };
}

/** Wraps a value that needs no loading. */
export function loaded<T>(value?: T): LoadedValue<T> {
  return { value: signal(value), isLoading: signal(false), hasFailed: signal(false), reload: () => {} };
}

/** Converts the value of another `LoadedValue`. */
export function mapLoaded<T, R>(
  source: () => LoadedValue<T>,
  read: (value: T) => R | undefined,
): LoadedValue<R> {
  return {
    value: computed(() => {
      const value = source().value();
      return value === undefined ? undefined : read(value);
    }),
    isLoading: computed(() => source().isLoading()),
    hasFailed: computed(() => source().hasFailed()),
    reload: () => source().reload(),
  };
}

/** Joins the values of two. The state is that of the first one until its value is there, then that of the other. */
export function joinLoaded<T, U>(
  first: () => LoadedValue<T>,
  other: () => LoadedValue<U>,
): LoadedValue<[T, U]> {
  const latest = computed(() => (first().value() === undefined ? first() : other()));
  return {
    value: computed(() => {
      const [one, two] = [first().value(), other().value()];
      return one === undefined || two === undefined ? undefined : [one, two];
    }),
    isLoading: computed(() => latest().isLoading()),
    hasFailed: computed(() => latest().hasFailed()),
    reload: () => latest().reload(),
  };
}

/** Loads data that depends on no selection. */
export function loadOnce<T extends NonNullable<unknown>>(
  load: () => Observable<T>,
  reloadPolicy?: ReloadPolicy,
): LoadedValue<T> {
  return followSelection(() => true, load, reloadPolicy);
}
