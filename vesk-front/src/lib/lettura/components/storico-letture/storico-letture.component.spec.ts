/*
 * Runs the real component against stubbed services and reads the results from the page, or from
 * the component where the list of supplies is concerned. The stub for readings returns the id of
 * the site as the reading, so the displayed number tells which supply was loaded. Most cases start
 * from contract lines and inputs, then change the selected line and look again.
 */
import { LOCALE_ID, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { Observable, of, throwError } from 'rxjs';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { StoricoLettureComponent } from './storico-letture.component';

const FAILURE = 'Si è verificato un errore inatteso';
const CHOOSE = 'Scegli una fornitura per vederne le letture';

/**
 * The address is built from the site id, so lines with the same idsede also share their address.
 */
const row = (idrigaContratto: number, idsede: number, codUtility = 'GAS') => ({
  idrigaContratto,
  idsede,
  codUtility,
  indirizzo: `VIA ${idsede}`,
  localita: 'REGGIO',
  codicePunto: '0308',
});

describe('the history of readings', () => {
  const readings = vi.fn<(idsede: number, count?: number) => Observable<unknown>>();
  beforeEach(() => {
    // Gives all elements a fixed width, so that the table's layout does not depend on the test
    // environment.
    vi.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(390);
    // The reset also drops recorded calls and one-time answers left by an earlier case.
    readings
      .mockReset()
      .mockImplementation((idsede) => of({ letturaGas: [{ data: null, lettura: idsede }] }));
  });

  // Builds the component with these contract lines and returns helpers that act on it. By default
  // it runs as in the app and without a selected supply.
  const create = async (
    lines: ReturnType<typeof row>[],
    inputs: Record<string, unknown> = {},
    isMobileApp = true,
  ) => {
    TestBed.configureTestingModule({
      providers: [
        { provide: LOCALE_ID, useValue: 'it' },
        { provide: APP_CONFIG, useValue: { isMobileApp } },
        { provide: SediService, useValue: { getLettureGas: readings } },
        {
          provide: ContrattiService,
          useValue: {
            // Returns lines of all utilities, so leaving out those that aren't gas is up to the
            // component.
            getContratti: () => of(lines),
            // An unknown id yields undefined, not an error.
            getDettaglio: (id: number) => of(lines.find(({ idrigaContratto }) => idrigaContratto === id)),
          },
        },
        { provide: Store, useValue: { selectSignal: () => signal({ local: {}, global: {} }) } },
      ],
    });
    const fixture = TestBed.createComponent(StoricoLettureComponent);
    // Waiting until the fixture is stable lets the loads that an input triggers finish before the
    // page is read.
    const set = async (values: Record<string, unknown>) => {
      Object.entries(values).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
      await fixture.whenStable();
    };
    const columns = [{ fieldRef: 'lettura', xsmallView: 1 }];
    // The component requests nothing until it has a table configuration. The case's inputs are set
    // in the same step, so the first load already sees them.
    await set({ tableConfig: { columns, emptyState: 'letture non presenti' }, ...inputs });
    const page = fixture.nativeElement as HTMLElement;
    return {
      set,
      title: () => page.querySelector('h2')?.textContent,
      // Bracket access reaches the protected member. The result is undefined when a supply is
      // preselected, and a list, maybe empty, when the customer has to choose.
      forniture: () => fixture.componentInstance['forniture']()?.map(({ idsede }) => idsede),
      /** The readings, or the text that is shown instead. */
      shown: () => {
        // A message takes precedence over table cells, so a case that expects an array also proves
        // that no message is shown.
        const text = page.querySelector('zel-empty-state p')?.textContent?.trim();
        return text ?? [...page.querySelectorAll('td .value')].map(({ textContent }) => textContent);
      },
      retry: async () => {
        page.querySelector<HTMLElement>('zel-load-state button')?.click();
        await fixture.whenStable();
      },
    };
  };

  it('loads all readings if no number is set', async () => {
    await create([row(1, 40)]);
    // The only supply is picked without a choice, which is why a load happens here at all.
    expect(readings.mock.lastCall).toEqual([40, undefined]);
  });

  it('shows the readings of the selected supply, also after it changes', async () => {
    const lines = [row(1, 4000), row(2, 5000), row(3, 6000, 'EE')];
    // The number arrives as text, as an HTML attribute would pass it, and must reach the service
    // as the number 2.
    const view = await create(lines, { idRigaContratto: 1, letturePrecedenti: '2' });
    // The Italian locale groups thousands with a point, so site 4000 reads as 4.000.
    expect([view.forniture(), view.shown(), readings.mock.lastCall]).toEqual([
      undefined,
      ['4.000'],
      [4000, 2],
    ]);
    await view.set({ idRigaContratto: 2 });
    expect(view.shown()).toEqual(['5.000']);
  });

  it.each([
    ['the selected supply', 1, 'Via 40 - Reggio, PDR: 0308'],
    ['no supply beside a choice of supplies', undefined, undefined],
  ])('names on a web page %s', async (_what, idRigaContratto, title) => {
    // In the second case the only supply comes from the list, not from a selection, so its
    // readings appear without a title.
    const view = await create([row(1, 40)], { idRigaContratto }, false);
    expect([view.shown(), view.title()]).toEqual([['40'], title]);
  });

  it('never shows the readings of another supply, and "Riprova" loads them again', async () => {
    const view = await create([row(1, 4), row(2, 5), row(3, 6, 'EE')], { idRigaContratto: 1 });
    // Only the next request fails. The retry after it gets the normal answer again.
    readings.mockReturnValueOnce(throwError(() => new Error('refused')));
    await view.set({ idRigaContratto: 2 });
    expect(view.shown()).toBe(FAILURE);
    await view.retry();
    expect(view.shown()).toEqual(['5']);
    await view.set({ idRigaContratto: 3 });
    expect([view.forniture(), view.shown()]).toEqual([[4, 5], CHOOSE]);
  });

  // In the first case site 40 occurs twice and is offered once, site 9 is left out as electricity,
  // and 7 comes first because the ids are sorted.
  it.each<[string, ReturnType<typeof row>[], number[], unknown]>([
    [
      'one for each site, in their order',
      [row(1, 40), row(2, 7), row(3, 40), row(4, 9, 'EE')],
      [7, 40],
      CHOOSE,
    ],
    ['the only one at once', [row(1, 40)], [40], ['40']],
    ['none', [row(4, 9, 'EE')], [], 'letture non presenti'],
  ])('offers the supplies of the customer: %s', async (_what, lines, forniture, shown) => {
    const view = await create(lines);
    expect([view.forniture(), view.shown()]).toEqual([forniture, shown]);
  });
});
