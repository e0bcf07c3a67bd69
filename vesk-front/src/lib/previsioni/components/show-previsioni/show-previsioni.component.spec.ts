/*
 * Tests the viewer of forecasts through its consumption and production wrappers, with mocked
 * services and a fixed date. A test opens a wrapper, presses buttons by their name, ticks sites,
 * and then answers the recorded loads in an order of its own. That way it can check both the
 * filters that are sent and which answer ends up in the table.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { NEVER, Subject, of } from 'rxjs';
import { ByPod } from '@vesk-front/misure-elettriche/models/misure';
import { SedeRow } from '@vesk-front/sede/models/sede';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { PrevisioniCurveFilters, PrevisioniCurveGiorno } from '../../models/previsioni';
import { PrevisioniConsumoService } from '../../services/previsioni-consumo.service';
import { PrevisioniProduzioneService } from '../../services/previsioni-produzione.service';
import { ShowPrevisioniConsumoComponent } from './show-previsioni-consumo.component';
import { ShowPrevisioniProduzioneComponent } from './show-previsioni-produzione.component';

const site = (idsede: number, podpdr = `IT${idsede}`) =>
  ({ idsede, idanagrafica: 5, podpdr, indirizzoFull: `Via Roma ${idsede}` }) as SedeRow;
/**
 * Month 2 is March, so the day is shown as 05/03/26. The values run from 100 to 123, which makes
 * the first and the last hour easy to find.
 */
const day = { day: new Date(2026, 2, 5), measures: Array.from({ length: 24 }, (_, hour) => 100 + hour) };

describe('the viewer of forecasts', () => {
  const sites = vi.fn<SediService['get']>();
  const getCurve = vi.fn<(filters: PrevisioniCurveFilters) => Subject<ByPod<PrevisioniCurveGiorno> | null>>();
  const downloadCurveExcel = vi.fn(() => NEVER);
  // The open loads in the order of their calls, so a test can answer the second before the first.
  const replies: ReturnType<typeof getCurve>[] = [];

  beforeEach(() => {
    // Only `Date` is faked, so real timers still run and `whenStable` can settle. On 31 March the
    // previous month is shorter, which a plain step back by one month would get wrong.
    vi.useFakeTimers({ now: new Date(2026, 2, 31, 10), toFake: ['Date'] });
    // Site 9 comes first in this answer, yet the tests expect the first checkbox to be that of
    // site 1.
    sites.mockReset().mockReturnValue(of([site(9, ''), ...[1, 2, 3, 4, 5].map((id) => site(id))]));
    getCurve.mockReset().mockImplementation(() => {
      const reply: ReturnType<typeof getCurve> = new Subject();
      replies.push(reply);
      return reply;
    });
    downloadCurveExcel.mockClear();
    replies.length = 0;
  });
  afterEach(() => vi.useRealTimers());

  async function open(type: Type<unknown>, service: Type<unknown>) {
    const auth = { user: { idAnagrafica: 5 }, anagrafica: { idAnagrafica: 5 } };
    // For a token provided twice the last entry wins. So the consumption test gets the mock, while
    // in the production test the consumption service is an empty object, and a call to it would
    // fail.
    TestBed.configureTestingModule({
      providers: [
        provideStore({ auth: () => auth }),
        { provide: SediService, useValue: { get: sites } },
        { provide: PrevisioniConsumoService, useValue: {} },
        { provide: service, useValue: { getCurve, downloadCurveExcel } },
      ],
    });
    const fixture = TestBed.createComponent(type);
    const columns = ['indirizzofull', 'date', 'previsioni_orarie'].map((fieldRef) => ({
      fieldRef,
      xsmallView: 1,
      largeView: 1,
    }));
    fixture.componentRef.setInput('tableConfig', { columns });
    fixture.componentRef.setInput('excelExportAction', true);
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    // Without `whenStable`, which would wait for running loads.
    const press = (name: string) => {
      // Searches the whole document, because menus open in an overlay outside the component. A
      // name that matches no button is passed over silently.
      [...document.querySelectorAll<HTMLElement>('button')]
        .find(({ textContent, ariaLabel }) => textContent?.includes(name) || ariaLabel === name)
        ?.click();
      TestBed.tick();
    };
    // Ticks by position and in the order given, which decides the order of the ids in the filters.
    const tick = (...places: number[]) => {
      const boxes = page.querySelectorAll<HTMLElement>('zel-sedi-picker tbody input[type=checkbox]');
      places.forEach((place) => boxes[place].click());
      TestBed.tick();
    };
    const answer = async (place: number, reply: ByPod<PrevisioniCurveGiorno> | null) => {
      replies[place].next(reply);
      await fixture.whenStable();
      return page.querySelector('zel-previsioni-curve-table')?.textContent;
    };
    return { page, press, tick, answer };
  }

  it.each([
    [ShowPrevisioniConsumoComponent, PrevisioniConsumoService, false],
    [ShowPrevisioniProduzioneComponent, PrevisioniProduzioneService, true],
  ])('makes one call for all chosen sites: %o', async (type, service, producersOnly) => {
    const { page, press, tick, answer } = await open(type, service);
    expect(sites.mock.lastCall?.slice(0, 2)).toEqual([[5], [5]]);
    // The fifth argument limits the sites to producers: false for consumption, true for
    // production.
    expect(sites.mock.lastCall?.at(4)).toBe(producersOnly);
    // Nothing was applied yet, so this export must not start a download, as is checked below.
    press('Altre azioni');
    press('Esporta in Excel');
    press('Applica filtri');
    expect(page.textContent).toContain('È necessario selezionare un periodo');

    press('Mese precedente');
    press('Applica filtri');
    // There is a period now but still no site, so nothing is loaded.
    expect(getCurve).not.toHaveBeenCalled();
    expect(downloadCurveExcel).not.toHaveBeenCalled();

    // The second box comes first, hence `idSedi` is [2, 1].
    tick(1, 0);
    press('Applica filtri');
    // The whole of February 2026, from midnight on the 1st to the last millisecond of the 28th.
    const filters = {
      from: new Date(2026, 1, 1),
      to: new Date(2026, 1, 28, 23, 59, 59, 999),
      idSedi: [2, 1],
      idAnagrafica: [5],
    };
    expect(getCurve.mock.calls).toEqual([[filters]]);
    // The second key belongs to no offered site, and its day has no measures, yet its date is
    // expected in the table.
    const shown = await answer(0, { IT2: [day], 'not offered': [{ day: new Date(2026, 2, 6) }] });
    expect(shown).toMatch(/Via Roma 2.*05\/03\/26.*100.*123.*06\/03\/26/s);

    // The export has to use the same filters as the load.
    press('Altre azioni');
    press('Esporta in Excel');
    expect(downloadCurveExcel.mock.calls).toEqual([[filters]]);
  });

  it('shows the latest choice, also if it has no forecasts', async () => {
    const { press, tick, answer } = await open(ShowPrevisioniConsumoComponent, PrevisioniConsumoService);
    press('Da inizio anno');
    tick(0);
    press('Applica filtri');
    // The first load is still open when the second choice is applied.
    tick(1);
    press('Applica filtri');
    expect(await answer(1, null)).toContain('Nessun elemento trovato.');
    // The answer to the first load comes last and must not replace the newer result.
    expect(await answer(0, { IT1: [day] })).not.toContain('Via Roma');
  });
});
