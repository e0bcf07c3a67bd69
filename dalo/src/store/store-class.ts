import { ModuleWithProviders, NgModule } from '@angular/core';
import { Action, ActionReducer as Reducer, StoreFeatureModule, StoreModule } from '@ngrx/store';
import { OperatorFunction, filter } from 'rxjs';
import { restorable } from './selections';

/**
 * Slices written as classes: `@StateStore(initial)` sets the initial state, and each method with `@ActionReducer(...)`
 * reduces the actions of the classes that it lists. Actions are matched by their `type`, so that a plain object from a
 * link is reduced like an action of the app.
 */

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the constructor of an action may take any arguments
export type ActionClass<A extends Action = Action> = (new (...args: any[]) => A) & { readonly type: string };

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- a store class may have any methods
type StoreClass = new () => any;

interface Slice {
  key?: string;
  initialState: unknown;
  isSelection?: boolean;
}

type ReducerMethod = (state: unknown, action: Action) => unknown;

const slices = new WeakMap<object, Slice>();
const reducerMethods = new WeakMap<object, Map<string, string[]>>();

export function StateStore<S>(initialState: S) {
  return (storeClass: StoreClass): void => {
    slices.set(storeClass, { initialState });
  };
}

/** Like `StateStore`, for a slice that holds what is selected. When the customer goes back to a page, it is restored. */
export function SelectionStore<S>(initialState: S) {
  return (storeClass: StoreClass): void => {
    slices.set(storeClass, { initialState, isSelection: true });
  };
}

export function ActionReducer<A extends Action>(...actionClasses: ActionClass<A>[]) {
  return <S>(
    prototype: object,
    method: string,
    _descriptor: { value?: (state: S, action: A) => S },
  ): void => {
    const methods = reducerMethods.get(prototype) ?? new Map<string, string[]>();
    for (const { type } of actionClasses) {
      methods.set(type, [...(methods.get(type) ?? []), method]);
    }
    reducerMethods.set(prototype, methods);
  };
}

/** Lets only actions of these classes through, also plain objects from a link. */
export function ofAction<A extends Action>(...actionClasses: ActionClass<A>[]): OperatorFunction<Action, A> {
  const types = new Set(actionClasses.map(({ type }) => type));
  return filter((action): action is A => types.has(action.type));
}

export function createStateReducer<S>(storeClass: StoreClass): Reducer<S> {
  const { initialState } = sliceOf(storeClass);
  const methods = reducerMethods.get(storeClass.prototype);
  const store: Record<string, ReducerMethod> = new storeClass();
  return (state = initialState as S, action) =>
    (methods?.get(action.type) ?? []).reduce((current, method) => store[method](current, action) as S, state);
}

/** Selects the whole slice. Looks its key up at each read, because selectors are created before `forFeature` runs. */
export function createStateStoreSelector<S>(storeClass: StoreClass): (state: object) => S {
  return (state) => {
    const { key } = sliceOf(storeClass);
    if (key === undefined) {
      throw new Error(`${storeClass.name} is not registered as a slice.`);
    }
    return (state as Record<string, S>)[key];
  };
}

@NgModule()
export class StateStoreModule {
  static forFeature(key: string, storeClass: StoreClass): ModuleWithProviders<StoreFeatureModule> {
    const slice = sliceOf(storeClass);
    slice.key = key;
    const reducer = createStateReducer(storeClass);
    return StoreModule.forFeature(key, slice.isSelection ? restorable(key, reducer) : reducer);
  }
}

function sliceOf(storeClass: StoreClass): Slice {
  const slice = slices.get(storeClass);
  if (!slice) {
    throw new Error(`${storeClass.name} has no initial state: it lacks @StateStore.`);
  }
  return slice;
}
