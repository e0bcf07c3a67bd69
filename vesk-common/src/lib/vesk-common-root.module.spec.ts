/*
 * Checks what the library's root module does while it is constructed: renewing expired tokens and
 * making `window.iosViewFile` available on iOS. `start` seeds the store, creates the module and
 * hands back the renewal actions that a meta-reducer recorded. That happens synchronously, so the
 * token cases compare the list right away, while the iOS case has to wait for its dialog to appear
 * and to close.
 */
import { TestBed } from '@angular/core/testing';
import { EffectsModule } from '@ngrx/effects';
import { Action, ActionReducer, StoreModule } from '@ngrx/store';
import { JwtTokenExpired } from '@dalo/jwt/jwt.actions';
import { JwtState } from '@dalo/jwt/jwt.store';
import { provideMockServer } from './testing/mock-server';
import { VeskCommonModuleRoot } from './vesk-common-root.module';

describe('the common library at start', () => {
  const MINUTE = 60_000;

  /** Starts the library with the tokens of an earlier run, and returns the renewals that it dispatches. */
  const start = (jwt?: Partial<JwtState>) => {
    const refreshes: Action[] = [];
    // Wraps the combined reducer, features included, so it sees each action before the slices do.
    // The stored tokens are put in only while the state has no `jwt` slice; after that the slice's
    // own changes stand.
    const restore = (reducer: ActionReducer<object>) => (state: object | undefined, action: Action) => {
      if (action.type === JwtTokenExpired.type) {
        refreshes.push({ ...action });
      }
      return reducer(jwt && !(state && 'jwt' in state) ? { ...state, jwt } : state, action);
    };
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({}, { metaReducers: [restore] }),
        EffectsModule.forRoot([]),
        VeskCommonModuleRoot,
      ],
      providers: [provideMockServer(true)],
    });
    TestBed.inject(VeskCommonModuleRoot);
    return refreshes;
  };

  // A positive age lies in the past: `session(60_000)` expired a minute ago, `session(-60_000)`
  // expires a minute from now.
  const session = (age: number, expired?: boolean): Partial<JwtState> => ({
    access: 'old',
    refresh: 'once',
    userId: '101',
    username: 'maria',
    expiration: new Date(Date.now() - age),
    expired,
  });

  it('asks for new tokens when those of the earlier run have expired', () => {
    expect(start(session(MINUTE, false))).toEqual([{ ...new JwtTokenExpired('once', '101', 'maria') }]);
  });

  it.each([
    ['nobody is signed in', undefined],
    ['they are still valid', session(-MINUTE, false)],
    ['a renewal was running', session(MINUTE, true)],
    ['the stored tokens do not say whether they have expired', session(MINUTE)],
  ])('asks for none when %s', (_name, jwt) => {
    expect(start(jwt)).toEqual([]);
  });

  describe('in a browser on iOS', () => {
    // The user agent must be replaced before `start()`, because the module's constructor does the
    // installing.
    beforeEach(() => {
      vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Mozilla/5.0 (iPhone; CPU iPhone OS 18_1)');
    });
    afterEach(() => vi.restoreAllMocks());

    it('shows a file only after a tap', async () => {
      start();
      const view = vi.fn();
      window.iosViewFile(view);
      const button = await vi.waitFor(() => {
        const found = document.querySelector<HTMLElement>('zel-ios-view-file-dialog button');
        expect(found?.textContent).toContain('Visualizza');
        return found;
      });
      expect(view).not.toHaveBeenCalled();
      button?.click();
      expect(view).toHaveBeenCalledOnce();
      await vi.waitFor(() => expect(document.querySelector('zel-ios-view-file-dialog')).toBeNull());
    });
  });
});
