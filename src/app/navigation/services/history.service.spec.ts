import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, NavigationStart, Router, provideRouter } from '@angular/router';
import { Store, StoreModule } from '@ngrx/store';
import { filter, firstValueFrom } from 'rxjs';
import { StateStoreModule } from '@dalo/store/store-class';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { FornituraStore } from '@vesk-front/fornitura/store/fornitura.store';
import { FK_FornituraFeature, getFornitura } from '@vesk-front/front-store-state';
import { NavigateOptions } from '../models/history';
import { setCurrentTitle } from '../store/navigation.actions';
import { STORE_NAVIGATION, getCurrentTitle, navigationReducer } from '../store/navigation.store';
import { HistoryService } from './history.service';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class PageComponent {}

describe('the supply of each page in the history', () => {
  const [a, b, c] = [1, 2, 3].map((idSede) => ({ idSede }));
  let history: HistoryService;
  let store: Store;

  /** What the root component does at the start of each navigation. */
  const followRouter = () => {
    const router = TestBed.inject(Router);
    router.events.subscribe((event) => {
      if (event instanceof NavigationStart) {
        if (event.restoredState) {
          history.popState(event.restoredState.navigationId);
        }
        history.pushState(event.id, router.currentNavigation()?.extras.state?.['options']);
      }
    });
  };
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

  beforeEach(async () => {
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({}),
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

  it('is set before the page opens, and the page before gets its own back with its title', async () => {
    store.dispatch(setCurrentTitle({ currentTitle: 'Forniture' }));
    store.dispatch(new UseFornitura(a, 'global'));
    await open('/middle');
    store.dispatch(setCurrentTitle({ currentTitle: 'Dettaglio' }));
    await open('/detail', { fornitura: { local: b, global: c }, data: 'kept' });
    expect(supply()).toEqual({ local: b, global: c });
    expect(history.getState()).toBe('kept');

    await back();
    expect(TestBed.inject(Router).url).toBe('/middle');
    expect(supply()).toEqual({ local: {}, global: a });
    expect(store.selectSignal(getCurrentTitle)()).toBe('Forniture');
  });

  it('is the one chosen on the page, not the one that the page was opened with', async () => {
    await open('/supply', { fornitura: { global: a } });
    store.dispatch(new UseFornitura(b, 'global'));
    history.replaceState({ local: null, global: b });
    await open('/invoices');
    await back();
    expect(supply().global).toEqual(b);
  });

  it('runs the actions of the options once, around the change of supply', async () => {
    const seen: unknown[] = [];
    const note = () => seen.push(supply().global);
    await open('/supply', { fornitura: { global: a }, actions: { pre: note, post: note } });
    await open('/invoices');
    await back();
    expect(seen).toEqual([{}, a]);
  });

  it('is left alone by entries from before a restart, whose numbers begin anew', async () => {
    await open('/supply', { fornitura: { global: a } });
    await open('/invoices', { fornitura: { global: b } });
    history = TestBed.runInInjectionContext(() => new HistoryService());
    [1, 2, 3].forEach((id) => history.pushState(id, { fornitura: { global: c } }));
    store.dispatch(new UseFornitura(a, 'global'));
    await back();
    expect(supply().global).toEqual(a);
  });
});
