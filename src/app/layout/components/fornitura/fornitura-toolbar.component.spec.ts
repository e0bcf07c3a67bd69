/*
 * Renders the supply selector on a chosen page, and checks when it is there, what it shows and how
 * it loads supplies. `show` works with the real reducers of supply and navigation: it dispatches
 * the page and the selections first and creates the component after them. The service for the
 * contracts is a mock, and a test that needs its answers queues them beforehand. The last test
 * goes on into the sheet, which lies outside the component's element.
 */
import { TestBed } from '@angular/core/testing';
import { Store, StoreModule } from '@ngrx/store';
import { Subject, of } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { FornituraState, SupplySelection } from '@vesk-front/fornitura/store/fornitura.models';
import { FornituraStore } from '@vesk-front/fornitura/store/fornitura.store';
import { NavItem } from '../../../navigation/models/nav-item';
import { loadNavTreeSuccess, setCurrentNavItem } from '../../../navigation/store/navigation.actions';
import { STORE_NAVIGATION, navigationReducer } from '../../../navigation/store/navigation.store';
import { FornituraToolbarComponent } from './fornitura-toolbar.component';

/**
 * The bar divides the two lines that are shown, here "Via Roma 1" and "IT001". The local supply
 * has no bar, so its second line stays empty.
 */
const GLOBAL: SupplySelection = { description: 'Via Roma 1|IT001', codUtility: 'EE' };
const LOCAL: SupplySelection = { description: 'Via Verdi 2', codUtility: 'GAS' };

describe('the supply selector', () => {
  const getContratti = vi.fn();
  // Also drops answers that a test has queued but not used, and sets the count of calls back to
  // zero for the last test.
  afterEach(() => getContratti.mockReset());

  // Of the pages used here, 12 has the selector, 1 lacks it, and 99 is not in the navigation tree.
  // `strip` is the selector's button, or null where the selector is missing.
  async function show(nodeId: number, selected: Partial<FornituraState> = {}) {
    TestBed.configureTestingModule({
      imports: [
        FornituraToolbarComponent,
        StoreModule.forRoot({
          auth: () => ({ anagrafica: { idAnagrafica: 7 } }),
          fornitura: createStateReducer<FornituraState>(FornituraStore),
          [STORE_NAVIGATION]: navigationReducer,
        }),
      ],
      providers: [
        { provide: APP_CONFIG, useValue: { iconType: 'svg' } },
        { provide: ContrattiService, useValue: { getContratti } },
      ],
    });
    await TestBed.compileComponents();
    const store = TestBed.inject(Store);
    const navItems = [{ ID: 1 }, { ID: 12, showFornituraSelector: true }] as NavItem[];
    store.dispatch(loadNavTreeSuccess({ navItems }));
    store.dispatch(setCurrentNavItem({ currentNavItemID: nodeId }));
    // The keys of `selected` name the side, global or local, on which the supply is selected. An
    // empty object selects nothing.
    Object.entries(selected).forEach(([side, supply]) =>
      store.dispatch(new UseFornitura(supply, side as keyof FornituraState)),
    );
    const fixture = TestBed.createComponent(FornituraToolbarComponent);
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    return { fixture, element, strip: element.querySelector('button') };
  }

  // The global supply goes before the local one, but for each value by itself: in the mixed case
  // the global one has no `codUtility`, so the text comes from it and the icon from the local one.
  it.each<[string, Partial<FornituraState>, string[], string | undefined]>([
    ['global', { global: GLOBAL, local: LOCAL }, ['Via Roma 1', 'IT001'], 'icon-energy'],
    ['local', { local: LOCAL }, ['Via Verdi 2', ''], 'icon-gas'],
    ['mixed', { global: { description: 'A|B' }, local: LOCAL }, ['A', 'B'], 'icon-gas'],
    ['no', {}, ['Seleziona la sede di fornitura'], undefined],
  ])('shows the %s supply', async (_name, selected, lines, icon) => {
    const { element } = await show(12, selected);
    // A description with a span inside is left out, because its text would repeat that of its
    // parts.
    const shown = [...element.querySelectorAll('.address, .point, .description:not(:has(span))')];
    expect(shown.map(({ textContent }) => textContent?.trim())).toEqual(lines);
    // Without a selected supply there is no image, and both sides are undefined.
    expect(element.querySelector('img')?.src.match(/icon-\w+/)?.[0]).toBe(icon);
  });

  it('loads the description of a supply that a link has selected', async () => {
    getContratti.mockReturnValueOnce(
      of([{ idrigaContratto: 5, codUtility: 'GAS', indirizzo: 'Via Verdi 2' }]),
    );
    // The selection has only an id, so both the address and the icon must come from the loaded
    // contract with the id 5.
    const { element } = await show(12, { global: { idRigaContratto: 5 } });
    expect(element.querySelector('.address')?.textContent).toBe('Via Verdi 2');
    expect(element.querySelector('img')?.src).toContain('icon-gas');
  });

  it('is missing on pages that depend on no supply', async () => {
    expect((await show(1, { global: GLOBAL })).strip).toBeNull();
    // The TestBed cannot be configured again once it has created something, and `show` does so on
    // each call.
    TestBed.resetTestingModule();
    expect((await show(99, { global: GLOBAL })).strip).toBeNull();
  });

  it('loads the supplies once for two taps, and lets the customer try again after a failure', async () => {
    const { fixture, element, strip } = await show(12);
    // Stays open until the test ends it, so that the second tap falls into the running load and
    // the spinner can be seen.
    const answer = new Subject();
    getContratti
      .mockReturnValueOnce(answer)
      .mockReturnValueOnce(of([{ codUtility: 'EE' }, { codUtility: 'ACQ' }]));
    strip?.click();
    strip?.click();
    await fixture.whenStable();
    expect(getContratti).toHaveBeenCalledOnce();
    expect(element.querySelector('mat-spinner')).not.toBeNull();

    answer.error(new Error());
    // A bottom sheet is attached to the document and not to the component, and it may take a while
    // to appear. Its button is there to try again.
    const retry = await vi.waitUntil(() => document.querySelector<HTMLElement>('app-fornitura-sheet button'));
    await fixture.whenStable();
    expect(element.querySelector('mat-spinner')).toBeNull();
    retry.click();
    await fixture.whenStable();
    // The retry takes the second queued answer. Once the rows are there, the load state must be
    // gone from the sheet that is still open.
    expect(document.querySelector('app-fornitura-sheet zel-load-state')).toBeNull();
  });
});
