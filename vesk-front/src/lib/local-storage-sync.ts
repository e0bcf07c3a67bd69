import { Action, ActionReducer, MetaReducer } from '@ngrx/store';
import type { JwtState } from '@dalo/jwt/jwt.store';
import type { AuthState } from '@vesk-common/session/auth.models';
import { SLICE_PREFIX, readStoredSlice, readStoredText } from '@vesk-common/storage/stored-slices';
import {
  AuthStateSyncOptions,
  FK_AuthFeature,
  FK_JwtFeature,
  JwtStateSyncOptions,
  SliceSyncOptions,
  SyncKey,
  localStorageSyncKey,
} from '@vesk-common/session/store-keys';
import { FK_FornituraFeature } from './front-store-state';

type RootState = Record<string, unknown>;

let isOutdated = false;

/** What makes a session another one: its user, and the customer record that they act for. */
const IDENTITIES: Record<string, (record: string | null) => unknown> = {
  [SLICE_PREFIX + FK_JwtFeature]: (record) => (JSON.parse(record ?? '{}') as JwtState).userId,
  [SLICE_PREFIX + FK_AuthFeature]: (record) =>
    (JSON.parse(record ?? '{}') as AuthState).anagrafica?.idAnagrafica,
};

/**
 * Another tab of the browser has signed somebody else in, or out, or switched to another customer record: this one must
 * not write its own session back, and begins anew with what is stored.
 */
export function followOtherTabs(reload: () => void): void {
  window.addEventListener('storage', ({ key, oldValue, newValue }) => {
    const identityOf = key ? IDENTITIES[key] : undefined;
    const isOther = identityOf && identityOf(oldValue) !== identityOf(newValue);
    // Without a key, all was cleared. Another session changes several keys at once: a second reload on top of the first
    // can bring the browser's page down.
    if (!isOutdated && (!key || isOther)) {
      isOutdated = true;
      reload();
    }
  });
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
    const stored = (waiting ??= readAll(slices));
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
  localStorageSyncKey(FK_JwtFeature, JwtStateSyncOptions),
  localStorageSyncKey(FK_AuthFeature, AuthStateSyncOptions),
  FK_FornituraFeature,
]);

export const metaReducers = [localStorageSyncReducer];

interface SyncedSlice {
  name: string;
  options?: SliceSyncOptions<unknown>;
  /** The state as a text, made anew with each new state only. */
  state?: unknown;
  text?: string;
  /** What this tab has read or written last. */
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
  slices.forEach((slice) => (slice.stored = readStoredText(slice.name)));
  return Object.fromEntries(
    slices.map(({ name }) => [name, readStoredSlice(name)]).filter(([, record]) => record),
  );
}

/**
 * Only what this tab has changed: another one may have written since, such as the tokens that replace those of
 * all tabs. But what was cleared meanwhile comes back.
 */
function write(slice: SyncedSlice, state: unknown): void {
  const key = SLICE_PREFIX + slice.name;
  if (isOutdated) {
    return;
  }
  try {
    if (state === undefined) {
      localStorage.removeItem(key);
      return;
    }
    if (slice.state !== state || slice.text === undefined) {
      const { options } = slice;
      slice.state = state;
      slice.text = JSON.stringify(options ? options.serialize(state) : state);
    }
    if (slice.text !== slice.stored || localStorage.getItem(key) === null) {
      localStorage.setItem(key, slice.text);
      slice.stored = slice.text;
    }
  } catch {
    // Storage that is full or switched off costs the session at the next start, nothing now.
  }
}
