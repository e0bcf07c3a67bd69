import { Action } from '@ngrx/store';
import {
  EMPTY,
  MonoTypeOperatorFunction,
  Observable,
  catchError,
  defer,
  distinctUntilChanged,
  filter,
  map,
  of,
  switchMap,
  take,
} from 'rxjs';
import { VeskResponse } from '../http/vesk-response';

/** State of a slice that is loaded once. */
export interface LoadableState {
  loading: boolean;
  loaded: boolean;
}

type SuccessClass<T> = new (result: T) => Action;
type FailureClass = new (errors: never) => Action;
type Retriever<A, T> = (action: A, index: number) => Observable<T>;

/**
 * Emits when the slice is loaded, or when a load has failed. Calls `load` once if the slice is neither loaded nor
 * loading.
 */
export function _ensureLoaded<S extends LoadableState>(load: () => void): MonoTypeOperatorFunction<S> {
  return (states) => {
    let requested = false;
    return states.pipe(
      filter(({ loading, loaded }) => {
        if (loading) {
          requested = true;
          return false;
        }
        if (!loaded && !requested) {
          // Set before `load`, because the next state may arrive during the call.
          requested = true;
          load();
          return false;
        }
        return true;
      }),
    );
  };
}

/** Loads a slice unless it is loaded or loading, and waits for it. Emits false when the load has failed. */
export function ensureLoaded<S extends LoadableState>(
  state$: Observable<S>,
  load: () => void,
): Observable<boolean> {
  return state$.pipe(
    _ensureLoaded(load),
    take(1),
    map(({ loaded }) => loaded),
  );
}

/** Turns the result of one server call into a success or failure action. A failure doesn't end the effect. */
export function handleEffect<A extends Action, T>(
  retrieve: Retriever<A, T>,
  Success: SuccessClass<T>,
  Failure?: FailureClass,
): (action: A, index: number) => Observable<Action> {
  return (action, index) =>
    defer(() => retrieve(action, index)).pipe(
      map((result) => new Success(result)),
      catchError((error) => (Failure ? of(new Failure(error as never)) : EMPTY)),
    );
}

/** Like `handleEffect`, for a reply with `data` and `errors`: `errors` are a failure too. */
export function handleVeskResponseEffect<A extends Action, T>(
  retrieve: Retriever<A, VeskResponse<T>>,
  Success: SuccessClass<T>,
  Failure?: FailureClass,
): (action: A, index: number) => Observable<Action> {
  return (action, index) =>
    defer(() => retrieve(action, index)).pipe(
      switchMap(({ data, errors }) => {
        if (errors) {
          return Failure ? of(new Failure(errors as never)) : EMPTY;
        }
        return of(new Success(data as T));
      }),
      catchError((error) => (Failure ? of(new Failure(error as never)) : EMPTY)),
    );
}

/** Drops a list that has the same elements in the same order as the last one. */
export function distinctArrayUntilChanged<T>(): MonoTypeOperatorFunction<T[]> {
  return distinctUntilChanged(
    (last, next) =>
      Boolean(last && next) &&
      last.length === next.length &&
      last.every((element, index) => element === next[index]),
  );
}
