/*
 * Runs followStoredSession on a mock page with the browser's storage, and checks when the page
 * loads anew and whether the tab keeps its data. `start` signs a user in and begins to follow the
 * stored session. A case then rewrites the stored session as another tab would, and raises the
 * event itself, because a browser sends `storage` events only to other tabs.
 */
import { TestBed } from '@angular/core/testing';
import { deviceStorage } from '@vesk-common/storage/browser-storage';
import { AuthState, UserInfo } from '@vesk-common/auth/auth.models';
import { followStoredSession } from './stored-session';
import { LoginSuccess } from './store/auth.actions';
import { SessionTestBed, sessionOf } from './testing/session-test-bed';

const CONTRACT = 'zelk-open-contract';
const { userInfo, anagrafiche } = sessionOf('0', [1]);
const user: UserInfo = { ...userInfo, idContatto: 7 };
const [anagrafica] = anagrafiche;

describe('a page', () => {
  const renew = vi.fn();
  const store = (auth: object) => localStorage.setItem('vesk-app-auth', JSON.stringify(auth));
  // The test bed comes first, because its constructor clears localStorage. The stored session and
  // the contract must be in place before followStoredSession, which at once compares the tab's
  // owner with them.
  const start = (stored: Partial<AuthState> = { user }) => {
    const bed = new SessionTestBed();
    Object.assign(bed.page, { renew });
    if (stored.user) {
      bed.dispatch(new LoginSuccess(stored.user, anagrafiche));
    }
    store(stored);
    sessionStorage.setItem(CONTRACT, '{}');
    TestBed.runInInjectionContext(followStoredSession);
  };
  const restore = () => window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));

  beforeEach(() => renew.mockReset());

  // After the name come the session that the other tab stores, whether this tab is signed in,
  // whether it loads anew and whether the contract stays. With { expiredUser: 7 } the identities
  // differ, so the page renews, but 7 is still the tab's own user and the contract survives. User
  // 8 differs from 7, so the contract goes.
  it.each([
    ['stays when the same user is signed in', { user, anagrafica }, true, false, true],
    ["loads anew and deletes the user's data when the user signs out", {}, true, true, false],
    ['loads anew and keeps a begun contract when the session runs out', { expiredUser: 7 }, true, true, true],
    [
      "loads anew and deletes the user's data when another user signs in",
      { user: { idContatto: 8 }, anagrafica },
      true,
      true,
      false,
    ],
    [
      'loads anew when the customer record changes',
      { user, anagrafica: { idAnagrafica: 2 } },
      true,
      true,
      true,
    ],
    [
      'loads anew and keeps a begun contract when a visitor signs in',
      { user, anagrafica },
      false,
      true,
      true,
    ],
  ])('%s in another tab', (_what, stored, isSignedIn, isRenewed, isKept) => {
    start(isSignedIn ? { user } : {});
    store(stored);
    window.dispatchEvent(new Event('storage'));
    expect(renew).toHaveBeenCalledTimes(Number(isRenewed));
    expect(sessionStorage.getItem(CONTRACT) !== null).toBe(isKept);
    // Once a renewal has begun, writes are stopped, so this one must leave no trace in
    // localStorage.
    deviceStorage.setItem('late', '1');
    expect(localStorage.getItem('late') === null).toBe(isRenewed);
  });

  // The identities are equal here, so only the elements in the document decide. A plain form is
  // not among the private ones.
  it.each([
    ['mat-dialog-container', 1],
    ['zel-login-modal', 1],
    ['form', 0],
  ])('restored by the browser with <%s> loads anew %i times', (tag, times) => {
    start();
    store({ user, anagrafica });
    const element = document.body.appendChild(document.createElement(tag));
    restore();
    element.remove();
    expect(renew).toHaveBeenCalledTimes(times);
  });

  // With { expiredUser: 7 } the owner '7' still matches and stays as it is, since only a signed-in
  // user is written as owner. After a sign-out nothing matches '7', so contract and owner are both
  // deleted.
  it.each([
    ['while user 7 is signed in', true, { user }, '7'],
    ['while user 8 is signed in', false, { user: { ...user, idContatto: 8 } }, '8'],
    ['after a sign-out', false, {}, null],
    ['after the session of user 7 has run out', true, { expiredUser: 7 }, '7'],
  ])('%s, data that the tab has stored for user 7 are kept: %s', (_when, isKept, stored, owner) => {
    sessionStorage.setItem('vesk-tab-owner', '7');
    start(stored);
    expect(sessionStorage.getItem(CONTRACT) !== null).toBe(isKept);
    expect(sessionStorage.getItem('vesk-tab-owner')).toBe(owner);
  });
});
