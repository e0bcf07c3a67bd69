import { Action, ActionReducer, MetaReducer } from '@ngrx/store';
import { ChangeAnagrafica, LoginSuccess } from '@vesk-common/auth/store/auth.actions';
import { SLICE_PREFIX, deviceStorage, readStoredSlice } from '@vesk-common/storage/browser-storage';
import {
  AuthStateSyncOptions,
  FK_AuthFeature,
  FK_JwtFeature,
  JwtStateSyncOptions,
  SliceSyncOptions,
  SyncKey,
  localStorageSyncKey,
} from '@vesk-common/auth/session-selectors';
import { FK_FornituraFeature, FornituraStateSyncOptions } from './front-store-state';

type RootState = Record<string, unknown>;

/**
 * Keeps slices in local storage, so that the session survives a reload. The store drops the state of slices whose
 * reducers are not registered yet. So each stored slice stays in `waiting` until its reducer is registered, and its key
 * is not written before.
 */
export function createLocalStorageSync(keys: SyncKey[]): MetaReducer<RootState> {
  const slices = keys.map(toSlice);
  let waiting: RootState | undefined;

  return (reducer: ActionReducer<RootState>) => (state: RootState | undefined, action: Action) => {
    const stored = (waiting ??= readAll(slices));
    let next = reducer(state, action);

    const started = Object.entries(stored).filter(([name]) => name in next);
    if (started.length) {
      next = reducer({ ...state, ...Object.fromEntries(started) }, action);
      started.forEach(([name]) => delete stored[name]);
    }
    if (action.type === LoginSuccess.type || action.type === ChangeAnagrafica.type) {
      // The new session replaces what other tabs have stored, except for tokens, which they may have renewed.
      slices.filter(({ name }) => name !== FK_JwtFeature).forEach((slice) => (slice.stored = undefined));
    }
    slices.filter(({ name }) => !(name in stored)).forEach((slice) => write(slice, next[slice.name]));
    return next;
  };
}

const SESSION_KEYS = [
  localStorageSyncKey(FK_JwtFeature, JwtStateSyncOptions),
  localStorageSyncKey(FK_AuthFeature, AuthStateSyncOptions),
];

export const localStorageSyncReducer = createLocalStorageSync([...SESSION_KEYS, FK_FornituraFeature]);

export const metaReducers = [localStorageSyncReducer];

/**
 * For web pages. The record that a detail shows (`local`) isn't stored, because web pages have no home page that clears
 * this selection.
 */
export const webPageMetaReducers = [
  createLocalStorageSync([
    ...SESSION_KEYS,
    localStorageSyncKey(FK_FornituraFeature, FornituraStateSyncOptions),
  ]),
];

interface SyncedSlice {
  name: string;
  options?: SliceSyncOptions<unknown>;
  /** The latest state, and its JSON text. */
  state?: unknown;
  text?: string;
  /** The text that this tab has read or written last. */
  stored?: string | null;
}

function toSlice(key: SyncKey): SyncedSlice {
  if (typeof key === 'string') {
    return { name: key };
  }
  const [[name, options]] = Object.entries(key);
  return { name, options };
}

function readAll(slices: SyncedSlice[]): RootState {
  slices.forEach((slice) => (slice.stored = deviceStorage.getItem(SLICE_PREFIX + slice.name)));
  return Object.fromEntries(
    slices.map(({ name }) => [name, readStoredSlice(name)]).filter(([, record]) => record),
  );
}

/**
 * Writes a slice only if this tab has changed it, because another tab may have stored a newer one, such as new tokens.
 * A key that was deleted is written again.
 */
function write(slice: SyncedSlice, state: unknown): void {
  const key = SLICE_PREFIX + slice.name;
  if (state === undefined) {
    deviceStorage.removeItem(key);
    return;
  }
  if (slice.state !== state || slice.text === undefined) {
    const { options } = slice;
    slice.state = state;
    slice.text = JSON.stringify(options ? options.serialize(state) : state);
  }
  if (slice.text !== slice.stored || deviceStorage.getItem(key) === null) {
    deviceStorage.setItem(key, slice.text);
    slice.stored = deviceStorage.getItem(key);
  }
}
