/*
 * Runs the storage meta-reducer inside a real NgRx store and compares the store's state with what
 * local storage holds. `start` builds the store without reducers and then registers them one at a
 * time, so stored slices have to wait for theirs. Records that a case wants restored must be in
 * storage before `start`, because the meta-reducer reads them once, on the first action it sees.
 */
import { TestBed } from '@angular/core/testing';
import { ReducerManager, Store, StoreModule } from '@ngrx/store';
import { JwtApplyToken, JwtToken, JwtTokenExpired } from '@dalo/jwt/jwt.actions';
import { JwtState, JwtStore } from '@dalo/jwt/jwt.store';
import { createStateReducer } from '@dalo/store/store-class';
import { LoginFailure, SetFingerprint } from '@vesk-common/auth/store/auth.actions';
import { AuthStore } from '@vesk-common/auth/store/auth.store';
import { clearLocalStorage } from '@vesk-common/storage/storage-utils';
import {
  AuthStateSyncOptions,
  JwtStateSyncOptions,
  localStorageSyncKey,
} from '@vesk-common/auth/session-selectors';
import { FornituraStore } from '@vesk-front/fornitura/store/fornitura.store';
import { createLocalStorageSync } from './local-storage-sync';

const EXPIRATION = '2026-03-12T09:41:00.000Z';
const JWT = { access: 'a', refresh: 'r', expiration: EXPIRATION, expired: false, userId: '7', username: 'm' };
const AUTH = { pending: false, isAdmin: false, user: { idContatto: 7 } };
const FORNITURA = { local: { idSede: 1 }, global: { idRigaContratto: 2 } };

describe('the slices kept in local storage', () => {
  let store: Store<Record<string, unknown>>;

  const stored = (slice: string) => JSON.parse(localStorage.getItem(`vesk-app-${slice}`) ?? 'null');
  const state = () => store.selectSignal((all) => all)();
  const register = (slice: string, reducer: () => unknown) =>
    TestBed.inject(ReducerManager).addReducer(slice, reducer);

  /** Registers the reducers one after the other, as feature modules do. */
  function start(): void {
    // Each start needs a new meta-reducer: it keeps the waiting slices and the last stored texts
    // in its closure, so a shared one wouldn't read the storage again for the next case.
    const metaReducers = [
      createLocalStorageSync([
        localStorageSyncKey('jwt', JwtStateSyncOptions),
        localStorageSyncKey('auth', AuthStateSyncOptions),
        'fornitura',
      ]),
    ];
    TestBed.configureTestingModule({ imports: [StoreModule.forRoot({}, { metaReducers })] });
    store = TestBed.inject(Store);
    // `config`, `moduli` and `entities` have no sync key. Each registration also sends an action
    // through the meta-reducer, so `auth` and `fornitura` must outlast several actions before
    // their reducers exist.
    register('config', () => 'config');
    register('jwt', createStateReducer(JwtStore) as () => unknown);
    register('moduli', () => 'moduli');
    register('auth', createStateReducer(AuthStore) as () => unknown);
    register('entities', () => 'entities');
    register('fornitura', createStateReducer(FornituraStore) as () => unknown);
  }

  beforeEach(() => localStorage.clear());

  it('are restored after a restart, even if their reducers are registered later', () => {
    Object.entries({ jwt: JWT, auth: AUTH, fornitura: FORNITURA }).forEach(([slice, record]) =>
      localStorage.setItem(`vesk-app-${slice}`, JSON.stringify(record)),
    );
    start();

    // The expiration is text in storage but a `Date` in the state, so restoring has to convert it.
    expect(state()).toMatchObject({
      jwt: { ...JWT, expiration: new Date(EXPIRATION) },
      auth: AUTH,
      fornitura: FORNITURA,
    });
    expect([stored('jwt'), stored('auth'), stored('fornitura')]).toEqual([JWT, AUTH, FORNITURA]);
  });

  it('are stored after every change, and other keys stay as they are', () => {
    localStorage.setItem('loginUrl', 'x');
    localStorage.setItem('vesk-app-jwt', '{ broken');
    start();
    // Text that isn't valid JSON counts as nothing stored, so the slice begins with its initial
    // state.
    expect(state()['jwt']).toEqual({ expired: false });

    store.dispatch(new JwtApplyToken(new JwtToken('access', 'refresh')));
    store.dispatch(new LoginFailure({ invalidCredential: true }));
    expect(stored('jwt')).toMatchObject({ access: 'access', refresh: 'refresh' });
    // The exact match shows that the details of the failed login don't reach the storage.
    expect(stored('auth')).toEqual({ pending: false, isAdmin: false });

    clearLocalStorage();
    store.dispatch(new SetFingerprint('print'));
    expect(stored('auth')).toMatchObject({ pending: false, fingerprint: 'print' });
    // The action concerns `auth`, yet this slice is stored again too: a missing key is rewritten
    // even when its text hasn't changed.
    expect(stored('fornitura')).toEqual({ local: {}, global: {} });
    expect(localStorage.getItem('loginUrl')).toBe('x');
  });

  it('do not overwrite newer tokens of another tab', () => {
    localStorage.setItem('vesk-app-jwt', JSON.stringify(JWT));
    start();
    // Writing past the store imitates another tab. This tab still remembers the text with `r`, and
    // writes only when its own text differs from that.
    localStorage.setItem('vesk-app-jwt', JSON.stringify({ ...JWT, refresh: 'newer' }));
    store.dispatch(new JwtTokenExpired('r', '7', 'm'));
    expect(stored('jwt').refresh).toBe('newer');
    store.dispatch(new JwtApplyToken(new JwtToken('access', 'newest')));
    expect(stored('jwt').refresh).toBe('newest');
  });

  it('stay in memory when the storage refuses a write', () => {
    start();
    // The spy sits on the prototype, where the storage methods are defined.
    const refuse = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    store.dispatch(new JwtApplyToken(new JwtToken('access', 'refresh')));
    refuse.mockRestore();
    expect((state()['jwt'] as JwtState).access).toBe('access');
  });
});
