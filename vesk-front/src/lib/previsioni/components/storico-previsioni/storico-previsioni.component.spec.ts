/*
 * Checks both variants of the table of sent forecasts against a stub of their service: the query
 * they send, the cells they show and the id they download. A second test covers a user without a
 * customer record.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StoreModule } from '@ngrx/store';
import { of } from 'rxjs';
import { PrevisioniConsumoService } from '../../services/previsioni-consumo.service';
import { PrevisioniProduzioneService } from '../../services/previsioni-produzione.service';
import { StoricoPrevisioniConsumoComponent } from './storico-previsioni-consumo.component';
import { StoricoPrevisioniProduzioneComponent } from './storico-previsioni-produzione.component';

const inRow = { xsmallView: 1, smallView: 1, mediumView: 1, largeView: 1 };
/**
 * One of these fields is unknown to the table. The query expected below leaves it out, asks for
 * dataRicezione as dATPMO, and adds iDPrevisione, which the download needs.
 */
const columns = ['dataRicezione', 'caricamentoParziale', 'unknown'].map((fieldRef) => ({
  fieldRef,
  ...inRow,
}));

// The store below has a setting for consumption only, so the type of production forecasts is
// undefined. The query is still sent, with undefined as its id.
it.each<[string, Type<unknown>, Type<unknown>, number | undefined]>([
  ['consumption', StoricoPrevisioniConsumoComponent, PrevisioniConsumoService, 3],
  [
    'production, of which the settings know nothing',
    StoricoPrevisioniProduzioneComponent,
    PrevisioniProduzioneService,
    undefined,
  ],
])('lists what was sent of %s', async (_, widget, service, idTipoPrevisione) => {
  // Months count from 0, so this is 5 March 2026, shown as 05/03/26. The 1 of caricamentoParziale
  // appears as "Sì".
  const get = vi.fn(() => of([{ iDPrevisione: 5, dATPMO: new Date(2026, 2, 5), caricamentoParziale: 1 }]));
  const downloadForecast = vi.fn();
  const auth = { user: { idAnagrafica: 1 }, anagrafica: { idAnagrafica: 1 } };
  const config = { loaded: true, config: { idTipoPrevisioneConsumo: 3 } };
  TestBed.configureTestingModule({
    imports: [StoreModule.forRoot({ auth: () => auth, config: () => config })],
    providers: [{ provide: service, useValue: { get, downloadForecast } }],
  });
  const fixture = TestBed.createComponent(widget);
  fixture.componentRef.setInput('tableConfig', { columns, actions: [{ actionRef: 'download', ...inRow }] });
  await fixture.whenStable();
  // Comparing the whole list of calls also proves that the query was sent just once.
  expect(get.mock.calls).toEqual([
    [
      {
        idAnagrafica: [1],
        idTipoPrevisione: [idTipoPrevisione],
        properties: ['dATPMO', 'caricamentoParziale', 'iDPrevisione'],
        forceReload: true,
      },
    ],
  ]);
  const row: HTMLElement = fixture.nativeElement.querySelector('tbody tr');
  expect(row.textContent).toMatch(/05\/03\/26.*Sì/);
  row.querySelector('button')?.click();
  expect(downloadForecast).toHaveBeenCalledWith(5);
});

// The auth state is empty, so there are no ids to search for. The table must then show its empty
// text without calling the service.
it('asks for nothing while no customer record is selected', async () => {
  const get = vi.fn(() => of([]));
  TestBed.configureTestingModule({
    imports: [StoreModule.forRoot({ auth: () => ({}), config: () => ({ config: {} }) })],
    providers: [{ provide: PrevisioniConsumoService, useValue: { get } }],
  });
  const fixture = TestBed.createComponent(StoricoPrevisioniConsumoComponent);
  fixture.componentRef.setInput('tableConfig', { columns, actions: [] });
  await fixture.whenStable();
  expect(get).not.toHaveBeenCalled();
  expect(fixture.nativeElement.textContent).toContain('Nessun elemento trovato.');
});
