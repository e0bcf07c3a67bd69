import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { firstValueFrom, of } from 'rxjs';
import { AuthState } from '@vesk-common/session/auth.models';
import { LinkedPage } from '../services/linked-page.service';
import { AppAuthGuard } from './app-auth.guard';

const user = { idAnagrafica: 1, idContatto: 2 };
const anagrafica = { idAnagrafica: 3 };

describe('AppAuthGuard', () => {
  const navigateByUrl = vi.fn();

  function activate(auth: object): Promise<boolean> {
    navigateByUrl.mockReset();
    TestBed.configureTestingModule({
      providers: [
        { provide: Store, useValue: { select: () => of(auth as AuthState) } },
        { provide: Router, useValue: { navigateByUrl } },
        { provide: LinkedPage, useValue: { keep: () => undefined } },
      ],
    });
    return firstValueFrom(TestBed.inject(AppAuthGuard).canActivate());
  }

  it('lets a user with a selected customer record through', async () => {
    expect(await activate({ user, anagrafica, shared: { anagrafica: [] } })).toBe(true);
    expect(navigateByUrl).not.toHaveBeenCalled();
  });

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
    expect(Object.keys(localStorage)).toEqual(['loginUrl']);
  });

  it('leaves the session alone that another tab has begun since', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    localStorage.setItem('vesk-app-auth', JSON.stringify({ user, anagrafica }));
    expect(await activate({})).toBe(false);
    expect(localStorage.getItem('vesk-app-auth')).not.toBeNull();
  });
});
