/*
 * Tests `HistoryService` together with the router and the store: the tests open pages, change
 * selections, step back and compare what the store then holds. `followRouter` passes the router's
 * events to the service, as the app does. Each test starts when the initial navigation has ended,
 * so the first page that it opens has navigation id 2. The `history` variable is read at each
 * event, which lets the reload test exchange the service.
 */
import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, NavigationStart, Router, provideRouter } from '@angular/router';
import { Store, StoreModule } from '@ngrx/store';
import { filter, firstValueFrom } from 'rxjs';
import { StateStoreModule } from '@dalo/store/store-class';
import { ChangeAnagrafica, LoginSuccess } from '@vesk-common/auth/store/auth.actions';
import { AuthStore } from '@vesk-common/auth/store/auth.store';
import { sessionOf } from '@vesk-common/auth/testing/session-test-bed';
import { FK_AuthFeature } from '@vesk-common/auth/session-selectors';
import { UseBanche } from '@vesk-front/banche/store/banche.actions';
import { BancheStore } from '@vesk-front/banche/store/banche.store';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { FornituraStore } from '@vesk-front/fornitura/store/fornitura.store';
import {
  FK_BancheFeature,
  FK_FornituraFeature,
  getFornitura,
  getSelectedBanca,
} from '@vesk-front/front-store-state';
import { NavigateOptions } from '../models/history';
import { setCurrentTitle } from '../store/navigation.actions';
import { STORE_NAVIGATION, getCurrentTitle, navigationReducer } from '../store/navigation.store';
import { HistoryService } from './history.service';

/**
 * Serves every address, because the tests look at the store and the router, not at rendered
 * content.
 */
@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class PageComponent {}

describe('HistoryService', () => {
  // Three supplies that differ only in `idSede`: 1, 2 and 3.
  const [a, b, c] = [1, 2, 3].map((idSede) => ({ idSede }));
  let history: HistoryService;
  let store: Store;

  /** What the root component does at the start of each navigation. */
  const followRouter = () => {
    // Subscribed before `initialNavigation`, so that the service hears of the first page too.
    const router = TestBed.inject(Router);
    router.events.subscribe((event) => {
      if (event instanceof NavigationStart) {
        // Set only when the navigation comes from the browser's history. It then carries the
        // navigation id under which the page was recorded.
        if (event.restoredState) {
          // Must come before `pushState`, which overwrites the `run` that `popState` reads from
          // the navigation. The restored selections are in the store by then, so `pushState`
          // records them under the new id.
          history.popState(event.restoredState.navigationId);
        }
        // `navigateByUrl` put the options into this state. After a step back there are none, so
        // `pushState` leaves the restored supply alone.
        history.pushState(event.id, router.currentNavigation()?.extras.state?.['options']);
      }
    });
  };
  // Waits for the next end of a navigation. Call it directly after starting one, because an end
  // that has already passed is not seen.
  const arrived = () =>
    firstValueFrom(TestBed.inject(Router).events.pipe(filter((event) => event instanceof NavigationEnd)));
  const open = (url: string, options: NavigateOptions = {}) => {
    history.navigateByUrl(url, options);
    return arrived();
  };
  const back = () => {
    history.back();
    return arrived();
  };
  const supply = () => store.selectSignal(getFornitura)();
  const bank = () => store.selectSignal(getSelectedBanca)();

  beforeEach(async () => {
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({}),
        StateStoreModule.forFeature(FK_AuthFeature, AuthStore),
        StateStoreModule.forFeature(FK_BancheFeature, BancheStore),
        StateStoreModule.forFeature(FK_FornituraFeature, FornituraStore),
        StoreModule.forFeature(STORE_NAVIGATION, navigationReducer),
      ],
      providers: [provideRouter([{ path: '**', component: PageComponent }])],
    });
    store = TestBed.inject(Store);
    history = TestBed.inject(HistoryService);
    followRouter();
    TestBed.inject(Router).initialNavigation();
    await arrived();
  });

  it('selects a supply for a new page, and restores selections and title after a step back', async () => {
    store.dispatch(new UseFornitura(a, 'global'));
    await open('/middle', { actions: { post: () => store.dispatch(new UseBanche(1)) } });
    store.dispatch(setCurrentTitle({ currentTitle: 'Dettaglio' }));
    // Kept for the comparison below, since opening `/detail` replaces both supplies.
    const before = supply();
    await open('/detail', {
      fornitura: { local: b, global: c },
      data: 'kept',
      actions: { post: () => store.dispatch(new UseBanche(2)) },
    });
    // The supply comes from the options and bank 2 from `post`, which shows that both were applied
    // to the new page.
    expect([supply(), bank()]).toEqual([{ local: b, global: c }, 2]);
    expect(history.getState()).toBe('kept');

    await back();
    expect(TestBed.inject(Router).url).toBe('/middle');
    expect([supply(), bank()]).toEqual([before, 1]);
    expect(store.selectSignal(getCurrentTitle)()).toBe('Dettaglio');

    // A step forward takes the same path as a step back: supplies b and c and bank 2 come from the
    // record of `/detail`, as its options are gone.
    TestBed.inject(Location).forward();
    await arrived();
    expect([supply(), bank()]).toEqual([{ local: b, global: c }, 2]);
  });

  it('restores what was selected last on a page', async () => {
    await open('/supply', { fornitura: { global: a } });
    // Happens after the arrival on `/supply`, so b replaces a in the record of that page.
    store.dispatch(new UseFornitura(b, 'global'));
    await open('/invoices', { fornitura: { local: c } });
    const { global } = supply();
    await back();
    // The local supply c was selected for `/invoices` only, so it must not appear here.
    expect(supply()).toEqual({ local: {}, global: b });
    // The same object, so that pages don't load it again.
    expect(supply().global).toBe(global);
  });

  it('runs the actions of a page once, before and after it selects the supply', async () => {
    const seen: unknown[] = [];
    const note = () => seen.push(supply().global);
    await open('/supply', { fornitura: { global: a }, actions: { pre: note, post: note } });
    await open('/invoices');
    await back();
    // `pre` still finds the empty supply and `post` finds a. The return to `/supply` adds no third
    // entry.
    expect(seen).toEqual([{}, a]);
  });

  it('restores selections after a reload, although navigation ids start again', async () => {
    await open('/supply', { fornitura: { global: a } });
    await open('/invoices', { fornitura: { global: b } });
    // Stands for the reload: the new instance has another `run` and no current page, while the
    // stored records remain.
    history = TestBed.runInInjectionContext(() => new HistoryService());
    // Repeats ids 1 to 3 with supply c. The history entry of `/supply` holds id 2 and the old
    // `run`, so the step back must find a. With the id alone as key, it would find c.
    [1, 2, 3].forEach((id) => history.pushState(id, { fornitura: { global: c } }));
    await back();
    expect(supply().global).toEqual(a);
  });

  // Records are stored under the user and the customer record, and a change of either deletes
  // those with another prefix.
  it('forgets selections when the user changes the customer record', async () => {
    const { userInfo, anagrafiche } = sessionOf('0', [1], [2]);
    store.dispatch(new LoginSuccess(userInfo, anagrafiche));
    await open('/supply', { fornitura: { global: { description: 'Via Roma' } } });
    // An empty object still counts as a supply to select. It clears the description, which then
    // remains only in the record of `/supply`.
    await open('/records', { fornitura: { global: {} } });
    expect(JSON.stringify(sessionStorage)).toContain('Via Roma');
    store.dispatch(new ChangeAnagrafica(2));
    expect(JSON.stringify(sessionStorage)).not.toContain('Via Roma');
    await back();
    // The step back finds no record, so nothing brings the old supply back.
    expect(supply().global).toEqual({});
  });
});
