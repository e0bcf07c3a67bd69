/*
 * Runs the guard with a fake store, router and location, and checks its answer, the navigation and
 * what is left in the browser's storage. `activate` sets these up for one state of the session and
 * gives the guard's first answer. What the guard keeps for after the sign-in is read back with
 * `findReturnPage`.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { firstValueFrom, of } from 'rxjs';
import { findReturnPage } from '@vesk-common/auth/return-page';
import { addLinkActions } from '@vesk-common/page/link-payload';
import { AuthState, UserInfo } from '@vesk-common/auth/auth.models';
import { AppAuthGuard } from './app-auth.guard';

const user = { idAnagrafica: 1, idContatto: 2 };
const anagrafica = { idAnagrafica: 3 };

describe('AppAuthGuard', () => {
  const navigateByUrl = vi.fn();

  // `state` is the history state of the page: null as for a page that a link has just opened, an
  // object as for one that was visited before.
  function activate(auth: object, url = '/', state: unknown = null): Promise<boolean> {
    // The mock is shared by all tests here, so calls from an earlier one would count.
    navigateByUrl.mockReset();
    TestBed.configureTestingModule({
      providers: [
        { provide: Store, useValue: { select: () => of(auth as AuthState) } },
        { provide: Router, useValue: { navigateByUrl } },
        { provide: Location, useValue: { getState: () => state } },
      ],
    });
    return firstValueFrom(TestBed.inject(AppAuthGuard).canActivate({} as never, { url } as never));
  }

  it('lets a user with a selected customer record through', async () => {
    expect(await activate({ user, anagrafica, shared: { anagrafica: [] } })).toBe(true);
    expect(navigateByUrl).not.toHaveBeenCalled();
  });

  // Each case lacks something that a session needs: the user, the selected customer record, or one
  // of their ids. An id of 0 counts as missing.
  it.each([
    {},
    { user },
    { user: { ...user, idAnagrafica: 0 }, anagrafica },
    { user: { ...user, idContatto: undefined }, anagrafica },
    { user, anagrafica: { idAnagrafica: 0 } },
  ])('sends %o to the login page and forgets the session', async (auth) => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    localStorage.clear();
    localStorage.setItem('vesk-app-jwt', '{}');
    localStorage.setItem('loginUrl', 'x');

    expect(await activate(auth)).toBe(false);
    expect(navigateByUrl).toHaveBeenCalledExactlyOnceWith('/login', { replaceUrl: true });
    // The address of the login outlives the session, while its token must go.
    expect(Object.keys(localStorage)).toEqual(['loginUrl']);
  });

  it.each([
    [
      'keeps the page that a link has opened for after the sign-in, without its tokens',
      null,
      { url: '/18?esito=1', selections: [{ type: '[Banche] Use', idBanca: 7 }] },
    ],
    ['keeps no page to which the customer has gone back', { navigationId: 3 }, undefined],
  ])('%s', async (_title, state, kept) => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    // Both actions travel in the address, but only the selection may be kept. The second one
    // carries a token, which must not reach the storage.
    const actions = [
      { type: '[Banche] Use', idBanca: 7 },
      { type: '[auth] SharedLogin', token: 'secret' },
    ];
    await activate({}, addLinkActions('/18?esito=1', ...actions), state);
    // In the second case the state is an object, so the guard keeps nothing, although the address
    // is the same.
    expect(findReturnPage(user as UserInfo)).toEqual(kept);
  });
});
