import { Action, ActionReducer, MetaReducer } from '@ngrx/store';
import type { JwtState } from '@dalo/jwt/jwt.store';
import {
  AuthStateSyncOptions,
  FK_AuthFeature,
  FK_JwtFeature,
  SliceSyncOptions,
  SyncKey,
  localStorageSyncKey,
} from '@vesk-common/utils/store-keys';
import { FK_FornituraFeature } from './front-store-state';

type RootState = Record<string, unknown>;

const KEY_PREFIX = 'vesk-app-';
const ISO_DATE = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/;

let isOutdated = false;

/**
 * Another tab of the browser has signed somebody else in, or out: this one must not write its own session back, and
 * begins anew with what is stored.
 */
export function followOtherTabs(reload: () => void): void {
  window.addEventListener('storage', ({ key, oldValue, newValue }) => {
    const isSession = key === KEY_PREFIX + FK_JwtFeature;
    // Without a key, all was cleared.
    if (!key || (isSession && userOf(oldValue) !== userOf(newValue))) {
      isOutdated = true;
      reload();
    }
  });
}

function userOf(record: string | null): string | undefined {
  return (JSON.parse(record ?? '{}') as JwtState).userId;
}

/**
 * Keeps slices in local storage, so that the session outlives a reload. The store drops the state of
 * slices whose reducers are not registered yet, and builds this reducer anew with each registration;
 * so the stored records wait here until their slice first runs, and their keys are left alone until then.
 */
export function createLocalStorageSync(keys: SyncKey[]): MetaReducer<RootState> {
  const slices = keys.map(toSlice);
  let waiting: RootState | undefined;

  return (reducer: ActionReducer<RootState>) => (state: RootState | undefined, action: Action) => {
    const stored = (waiting ??= readAll(slices.map(({ name }) => name)));
    let next = reducer(state, action);

    const started = Object.entries(stored).filter(([name]) => name in next);
    if (started.length) {
      next = reducer({ ...state, ...Object.fromEntries(started) }, action);
      started.forEach(([name]) => delete stored[name]);
    }
    slices.filter(({ name }) => !(name in stored)).forEach((slice) => write(slice, next[slice.name]));
    return next;
  };
}

export const localStorageSyncReducer = createLocalStorageSync([
  FK_JwtFeature,
  localStorageSyncKey(FK_AuthFeature, AuthStateSyncOptions),
  FK_FornituraFeature,
]);

export const metaReducers = [localStorageSyncReducer];

interface SyncedSlice {
  name: string;
  options?: SliceSyncOptions<unknown>;
  /** As it was written last. */
  written?: { state: unknown; text: string };
}

function toSlice(key: SyncKey): SyncedSlice {
  if (typeof key === 'string') {
    return { name: key };
  }
  const [[name, options]] = Object.entries(key);
  return { name, options };
}

function readAll(names: string[]): RootState {
  return Object.fromEntries(names.map((name) => [name, read(name)]).filter(([, record]) => record));
}

function read(name: string): unknown {
  try {
    const text = localStorage.getItem(KEY_PREFIX + name);
    return text && JSON.parse(text, (_key, value) => (ISO_DATE.test(value) ? new Date(value) : value));
  } catch {
    return undefined;
  }
}

function write(slice: SyncedSlice, state: unknown): void {
  const key = KEY_PREFIX + slice.name;
  if (isOutdated) {
    return;
  }
  try {
    if (state === undefined) {
      localStorage.removeItem(key);
      return;
    }
    // Most actions change none of the slices; but what was cleared meanwhile comes back.
    if (slice.written?.state !== state) {
      const { options } = slice;
      slice.written = { state, text: JSON.stringify(options ? options.serialize(state) : state) };
    }
    if (localStorage.getItem(key) !== slice.written.text) {
      localStorage.setItem(key, slice.written.text);
    }
  } catch {
    // Storage that is full or switched off costs the session at the next start, nothing now.
  }
}
