import { ActionReducer } from '@ngrx/store';

/** The state of each slice that is a `@SelectionStore`, by its key. */
export type Selections = Record<string, unknown>;

/** Sets all slices with selections back to an earlier state. */
export class RestoreSelections {
  static readonly type = '[Selections] Restore';
  readonly type = RestoreSelections.type;

  constructor(readonly selections: Selections) {}
}

const selectionKeys = new Set<string>();

export function getSelections(state: object): Selections {
  return Object.fromEntries(Object.entries(state).filter(([key]) => selectionKeys.has(key)));
}

/** Makes `getSelections` read the slice, and `RestoreSelections` set it. */
export function restorable<S>(key: string, reducer: ActionReducer<S>): ActionReducer<S> {
  selectionKeys.add(key);
  return (state, action) => {
    const { type, selections } = action as RestoreSelections;
    return type === RestoreSelections.type && key in selections
      ? reuseEqual(state, selections[key] as S)
      : reducer(state, action);
  };
}

/** Keeps current objects that have not changed, because pages load again for each new object that they follow. */
function reuseEqual<T>(current: unknown, next: T): T {
  if (JSON.stringify(current) === JSON.stringify(next)) {
    return current as T;
  }
  return isRecord(current) && isRecord(next)
    ? (Object.fromEntries(
        Object.entries(next).map(([name, value]) => [name, reuseEqual(current[name], value)]),
      ) as T)
    : next;
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
