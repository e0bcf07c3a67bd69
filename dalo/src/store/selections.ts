import { ActionReducer } from '@ngrx/store';

/** The slices that say what is selected, by key. They hold plain records. */
export type Selections = Record<string, unknown>;

/** Makes all of them say again what they once said. */
export class RestoreSelections {
  static readonly type = '[Selections] Restore';
  readonly type = RestoreSelections.type;

  constructor(readonly selections: Selections) {}
}

const keys = new Set<string>();

export function getSelections(state: object): Selections {
  return Object.fromEntries(Object.entries(state).filter(([key]) => keys.has(key)));
}

/** Adds a slice to them. */
export function restorable<S>(key: string, reducer: ActionReducer<S>): ActionReducer<S> {
  keys.add(key);
  return (state, action) => {
    const { type, selections } = action as RestoreSelections;
    return type === RestoreSelections.type && key in selections
      ? reuseEqual(state, selections[key] as S)
      : reducer(state, action);
  };
}

/** What is equal stays the same record: whoever follows a selection would load a new one again. */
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
