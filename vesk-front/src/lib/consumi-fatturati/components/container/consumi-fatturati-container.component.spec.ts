/*
 * Checks that a page with applied filters does not start a new extraction by itself when the
 * customer comes back to it or when records are written. Each case chooses one site, applies the
 * filters, triggers its event and then compares the header, the chart's requests and the export.
 * The services are replaced by mocks, so their recorded calls show what the page asked for.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { NEVER, Observable, of, throwError } from 'rxjs';
import { ChangedRecords } from '@vesk-common/graphql/changed-records';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { ConsumiRequest } from '../../models/consumi';
import { ConsumiFatturatiService } from '../../services/consumi-fatturati.service';
import { ConsumiFatturatiContainerComponent } from './consumi-fatturati-container.component';

/**
 * Builds new records on each call, so a second reading is equal in content but does not consist of
 * the same objects.
 */
const sites = (...ids: number[]) =>
  of(
    ids.map((idsede) => ({
      idsede,
      idanagrafica: 5,
      podpdr: `IT${idsede}`,
      indirizzoFull: 'Via Roma',
      listTipiSede: [5],
    })),
  );
const WRITE = () => TestBed.inject(ChangedRecords).emit();
/**
 * Imitates a page that the browser restores from its back/forward cache, which `persisted` stands
 * for.
 */
const STEP_BACK = () => window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));

// In each case: its name, the event, what the next reading of the sites answers, and how often
// they are read in all. The third case also reverses the order, so the chosen site has to be found
// by its id and not by its row.
it.each<[string, () => void, Observable<unknown>, number]>([
  ['a step back', STEP_BACK, sites(1, 2, 3), 1],
  ['a write that changes no site', WRITE, sites(1, 2, 3), 2],
  ['a write that adds a site', WRITE, sites(9, 3, 2, 1), 2],
  ['a write, with the sites refused', WRITE, throwError(() => ({ status: 500 })), 2],
])(
  '%s starts no extraction; header, chart and export have the same filters',
  async (_case, change, again, readings) => {
    const get = vi.fn<() => Observable<unknown>>(() => sites(1, 2, 3));
    const job = { progress$: NEVER, phaseMessage$: NEVER };
    // Completes at once with no data, so that loading is over before the event comes.
    const loadConsumiFatturatiData = vi.fn((_utility: string, _request: ConsumiRequest) => ({
      ...job,
      data$: of([]),
    }));
    const downloadExcel = vi.fn((_utility: string, _request: ConsumiRequest) => ({
      ...job,
      completed$: NEVER,
    }));
    const auth = { user: { idAnagrafica: 5 }, anagrafica: { idAnagrafica: 5 } };
    TestBed.configureTestingModule({
      providers: [
        provideStore({ auth: () => auth, fornitura: () => ({ local: {}, global: {} }) }),
        { provide: APP_CONFIG, useValue: { isMobileApp: false } },
        { provide: SediService, useValue: { get } },
        { provide: ContrattiService, useValue: {} },
        { provide: ConsumiFatturatiService, useValue: { loadConsumiFatturatiData, downloadExcel } },
      ],
    });
    const fixture = TestBed.createComponent(ConsumiFatturatiContainerComponent);
    fixture.componentRef.setInput('utilities', ['EE']);
    fixture.componentRef.setInput('showConfiguration', { customFilters: true, excelExportAction: true });
    const page: HTMLElement = fixture.nativeElement;
    // Clicks the first match that contains the text. If there is none, nothing happens and no
    // error is thrown, so the mistake shows up in a later expectation.
    const press = async (selector: string, text = '') => {
      [...page.querySelectorAll<HTMLElement>(selector)]
        .find(({ textContent }) => textContent?.includes(text))
        ?.click();
      await fixture.whenStable();
    };
    await fixture.whenStable();
    await press('thead input');
    await press('tbody tr:nth-child(2) input');
    await press('button', 'Applica filtri');
    // Site 2 alone is left after the two clicks in the table. Its id is a number in the record and
    // a string in the request.
    expect(loadConsumiFatturatiData.mock.lastCall?.[1].idSede).toEqual(['2']);

    // Forgets the extractions so far, so that the check below counts those after the event. `get`
    // is not cleared, so its count includes the first reading.
    loadConsumiFatturatiData.mockClear();
    get.mockReturnValue(again);
    change();
    await fixture.whenStable();
    expect(get).toHaveBeenCalledTimes(readings);
    expect(loadConsumiFatturatiData).not.toHaveBeenCalled();
    // The choice also outlasts a refused reading: the header still names the site by code and
    // address.
    expect(page.querySelector('mat-panel-description')?.textContent).toContain('(IT2) Via Roma');
    await press('zel-export-button button');
    // The export is asked for after the event, so this shows that it uses the applied filters and
    // not a selection that was reset.
    expect(downloadExcel.mock.lastCall?.[1].idSede).toEqual(['2']);
  },
);
