import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Action, ActionReducer, MetaReducer, ScannedActionsSubject, Store } from '@ngrx/store';
import { fromEvent, merge } from 'rxjs';
import type { JwtState } from '@dalo/jwt/jwt.store';
import { ChangeAnagrafica, LoginSuccess, ofFailedSignIn } from '@vesk-common/auth/store/auth.actions';
import { withoutHash } from '@vesk-common/auth/store/sign-in';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { pageRestored$ } from '@vesk-common/page/page-restored';
import { findAwaited, findLeftPage, keepWayOn, leavePage, noteCutOff } from '@vesk-common/session/left-page';
import type { AuthState } from '@vesk-common/session/auth.models';
import { SLICE_PREFIX, deviceStorage, readStoredSlice } from '@vesk-common/storage/browser-storage';
import {
  AuthStateSyncOptions,
  FK_AuthFeature,
  FK_JwtFeature,
  JwtStateSyncOptions,
  SliceSyncOptions,
  SyncKey,
  getAuth,
  getJwt,
  localStorageSyncKey,
} from '@vesk-common/session/store-keys';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { FK_FornituraFeature } from './front-store-state';

type RootState = Record<string, unknown>;

let isOutdated = false;

/** What makes a session another one: its user, and the customer record that they act for. */
const identityOf = (jwt?: JwtState, auth?: AuthState) => `${jwt?.userId}/${auth?.anagrafica?.idAnagrafica}`;

/** Nobody is in until the server has answered: this tab stores nothing by then, and doesn't follow others. */
const isSigningIn = (auth?: AuthState) => Boolean(auth?.pending && !auth.user);

/**
 * Another tab of the browser has signed somebody else in, or out, or switched to another customer record: this one must
 * not write its own session back, and begins anew with what is stored. So does a page that the browser has kept since
 * another session.
 */
export function followOtherTabs(store: Store, page: PageLocation): void {
  const state = store.selectSignal((all) => all);
  const { isMobileApp } = inject(APP_CONFIG);
  const failedSignIn$ = inject(ScannedActionsSubject).pipe(ofFailedSignIn);
  const follow = () => {
    const jwt = readStoredSlice<JwtState>(FK_JwtFeature);
    const auth = readStoredSlice<AuthState>(FK_AuthFeature);
    const own = getAuth(state());
    // Another session changes several keys, and each of them is heard by itself.
    const isHalfThere = jwt?.userId && !auth?.user;
    const isOther = identityOf(jwt, auth) !== identityOf(getJwt(state()), own);
    if (isOther && !isHalfThere && !isOutdated && !own.pending) {
      isOutdated = true;
      const here = withoutHash(page.href);
      if (!auth?.user && findAwaited(own.user)) {
        leavePage(state(), here);
      } else if (own.user) {
        noteCutOff('change of record');
      }
      if (auth?.user && !own.user && !isMobileApp) {
        const target = getConfig(state()).config?.zelLoginRedirectUrl;
        keepWayOn(here, findLeftPage(auth), target && new URL(target, here).href);
      }
      page.renew();
    }
  };
  merge(fromEvent(window, 'storage'), pageRestored$, failedSignIn$)
    .pipe(takeUntilDestroyed())
    .subscribe(follow);
}

/**
 * Keeps slices in local storage, so that the session outlives a reload. The store drops the state of
 * slices whose reducers are not registered yet, and builds this reducer anew with each registration;
 * so the stored records wait here until their slice first runs, and their keys are left alone until then.
 */
export function createLocalStorageSync(keys: SyncKey[]): MetaReducer<RootState> {
  const slices = keys.map(toSlice);
  isOutdated = false;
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
      // Over what other tabs have stored of the session before. They may have renewed tokens that go on.
      slices.filter(({ name }) => name !== FK_JwtFeature).forEach((slice) => (slice.stored = undefined));
    }
    if (!isSigningIn(next[FK_AuthFeature] as AuthState | undefined)) {
      slices.filter(({ name }) => !(name in stored)).forEach((slice) => write(slice, next[slice.name]));
    }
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
  slices.forEach((slice) => (slice.stored = deviceStorage.getItem(SLICE_PREFIX + slice.name)));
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
