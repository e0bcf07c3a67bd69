import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { NEVER, Observable, of, throwError } from 'rxjs';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { ConsumiRequest } from '../../models/consumi';
import { ConsumiFatturatiService } from '../../services/consumi-fatturati.service';
import { ConsumiFatturatiContainerComponent } from './consumi-fatturati-container.component';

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
const PROMPT = 'Seleziona le date e le sedi per cui recuperare i consumi';

it.each<[string, Observable<unknown>, string, string[]]>([
  ['are the same', sites(1, 2, 3), '(IT2) Via Roma', ['2']],
  ['are more', sites(9, 3, 2, 1), '(IT2) Via Roma', ['2']],
  ['can’t be had', throwError(() => ({ status: 500 })), '(IT2) Via Roma', ['2']],
  ['lack the chosen one', sites(1, 3), PROMPT, ['1', '3']],
])(
  'sites that are read again and %s: header, chart and export stay with one filter',
  async (_case, again, header, idSede) => {
    const get = vi.fn<() => Observable<unknown>>(() => sites(1, 2, 3));
    const job = { progress$: NEVER, phaseMessage$: NEVER };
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
    expect(loadConsumiFatturatiData.mock.lastCall?.[1].idSede).toEqual(['2']);

    get.mockReturnValue(again);
    window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
    await fixture.whenStable();
    expect(get).toHaveBeenCalledTimes(2);
    expect(page.querySelector('mat-panel-description')?.textContent).toContain(header);
    expect(loadConsumiFatturatiData.mock.lastCall?.[1].idSede).toEqual(idSede);
    await press('zel-export-button button');
    expect(downloadExcel.mock.lastCall?.[1].idSede).toEqual(idSede);
    loadConsumiFatturatiData.mockClear();
    await press('button', 'Applica filtri');
    expect(loadConsumiFatturatiData.mock.lastCall?.[1].idSede).toEqual(idSede);
  },
);
