/*
 * Checks when data in a tab's session storage outlives the start of a page. `start` stores a
 * signed-in customer, or none, and runs `tidyTab`; the entry under `CONTRACT` then shows whether
 * the tab was emptied.
 */
import { clearLocalStorage, clearSessionStorage } from '@vesk-common/storage/storage-utils';
import { AuthState } from './auth.models';
import { findLeftPage, leavePage, tidyTab } from './left-page';

const CONTRACT = 'zelk-open-contract';
const authOf = (idContatto: number) => ({ user: { idContatto }, anagrafica: { idAnagrafica: 5 } });

describe('what a tab keeps of its customer', () => {
  /** Each page begins with what is stored by then. */
  const start = (idContatto?: number) => {
    localStorage.setItem('vesk-app-auth', JSON.stringify(idContatto ? authOf(idContatto) : {}));
    tidyTab();
  };
  const isKept = () => sessionStorage.getItem(CONTRACT) !== null;

  // The customer must be known before the entry is written, so that it counts as theirs.
  beforeEach(() => {
    start(1);
    sessionStorage.setItem(CONTRACT, '{}');
  });

  it.each<[string, (number | undefined)[], boolean]>([
    ['them', [1], true],
    ['whoever comes after they have signed out, elsewhere too', [undefined], false],
    ['somebody else', [2], false],
  ])('is there for %s', (_who, starts, isThere) => {
    starts.forEach(start);
    expect(isKept()).toBe(isThere);
  });

  it('waits for them when their session has run out, with the page that they have left', () => {
    // Without this call, the start without a customer would count as a sign-out and remove the
    // entry, as in the cases above.
    leavePage({ auth: authOf(1) }, 'https://localhost/4');
    start();
    expect(isKept()).toBe(true);
    // The page is given only to the customer who left it, here 1 and not 2.
    expect(findLeftPage({ user: { idContatto: 2 } as AuthState['user'] })).toBeUndefined();
    start(1);
    expect(findLeftPage(authOf(1) as AuthState)).toMatchObject({
      url: 'https://localhost/4',
      idAnagrafica: 5,
    });
    // Once they are back, a sign-out in another tab is one.
    start();
    expect(isKept()).toBe(false);
  });

  // Nobody was signed in before either start, so no customer has gone and the entry stays.
  it('is not taken for that of a visitor who comes after a sign-out', () => {
    clearLocalStorage();
    clearSessionStorage();
    start();
    sessionStorage.setItem(CONTRACT, '{}');
    start();
    expect(isKept()).toBe(true);
  });
});
