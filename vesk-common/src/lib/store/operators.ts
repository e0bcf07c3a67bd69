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

/** What a slice that is loaded once tells of itself. */
export interface LoadableState {
  loading: boolean;
  loaded: boolean;
}

type SuccessClass<T> = new (result: T) => Action;
type FailureClass = new (errors: never) => Action;
type Retriever<A, T> = (action: A, index: number) => Observable<T>;

/**
 * Lets the states through that end a wait: the slice is loaded, or idle after a load that was requested
 * here or seen running. Requests the load at most once.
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
          // Before the call: the next state may arrive while it runs.
          requested = true;
          load();
          return false;
        }
        return true;
      }),
    );
  };
}

/** Waits for a slice that is loaded once, and asks for it when nobody has. Gives whether it is loaded. */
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

/** Turns one server call of an effect into its success or failure action; the effect lives on. */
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

/** The same for a call that answers with the reply envelope: its refusal flags are a failure too. */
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

/** Drops a list whose elements are those of the last one passed on, in the same order. */
export function distinctArrayUntilChanged<T>(): MonoTypeOperatorFunction<T[]> {
  return distinctUntilChanged(
    (last, next) =>
      Boolean(last && next) &&
      last.length === next.length &&
      last.every((element, index) => element === next[index]),
  );
}
