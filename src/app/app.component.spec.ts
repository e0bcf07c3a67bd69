import { Location } from '@angular/common';
import { provideLocationMocks } from '@angular/common/testing';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, RouterOutlet, provideRouter } from '@angular/router';
import { Store, StoreModule } from '@ngrx/store';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AppComponent, nodeIdOf } from './app.component';
import { NavItem } from './navigation/models/nav-item';
import { HistoryService } from './navigation/services/history.service';
import { loadNavTreeSuccess, setCurrentTitle } from './navigation/store/navigation.actions';
import { STORE_NAVIGATION, getNavigationState, navigationReducer } from './navigation/store/navigation.store';

it.each([
  ['/12/15', 15],
  ['/18?idfattura=5&data=01/12/2024', 18],
  ['/12/15/edit', 15],
  ['/2#vskdo=a/7', 2],
  ['/12a', undefined],
  ['/', undefined],
])('the node of %s is %s', (address, id) => {
  expect(nodeIdOf(address)).toBe(id);
});

describe('AppComponent', () => {
  @Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
  class PageComponent {}

  const history = { pushState: vi.fn(), popState: vi.fn() };
  const tree = [{ ID: 12, label: 'Fornitura' }] as NavItem[];
  const shown = () => {
    const { currentNavItemID, currentTitle } = TestBed.inject(Store).selectSignal(getNavigationState)();
    return [currentNavItemID, currentTitle];
  };

  beforeEach(() => {
    vi.resetAllMocks();
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({ [STORE_NAVIGATION]: navigationReducer })],
      providers: [
        provideRouter([
          { path: 'navigation', component: PageComponent },
          { path: '12', component: PageComponent },
        ]),
        provideLocationMocks(),
        { provide: APP_CONFIG, useValue: {} },
        { provide: HistoryService, useValue: history },
      ],
    }).overrideComponent(AppComponent, { set: { imports: [RouterOutlet], template: '<router-outlet />' } });
    TestBed.createComponent(AppComponent);
  });

  it('shows node and title of the current address once the tree is loaded', async () => {
    const [router, store] = [TestBed.inject(Router), TestBed.inject(Store)];
    store.dispatch(setCurrentTitle({ currentTitle: 'Fornitura' }));
    await router.navigateByUrl('/12');
    expect(shown()).toEqual([0, 'Fornitura']);
    store.dispatch(loadNavTreeSuccess({ navItems: tree }));
    expect(shown()).toEqual([12, 'Fornitura']);
    await router.navigateByUrl('/navigation');
    expect(shown()).toEqual([0, null]);
  });

  it('records every navigation, and restores the page that the customer returns to', async () => {
    const router = TestBed.inject(Router);
    const options = { data: 1 };
    router.initialNavigation();
    await router.navigateByUrl('/12', { state: { options } });
    const [id] = history.pushState.mock.lastCall ?? [];
    expect(history.pushState).toHaveBeenLastCalledWith(id, options);
    await router.navigateByUrl('/navigation');
    expect(history.popState).not.toHaveBeenCalled();

    TestBed.inject(Location).back();
    await vi.waitFor(() => expect(router.url).toBe('/12'));
    expect(history.popState).toHaveBeenCalledExactlyOnceWith(id);
    expect(history.pushState.mock.invocationCallOrder.at(-1)).toBeGreaterThan(
      history.popState.mock.invocationCallOrder[0],
    );
  });
});
