import { TestBed } from '@angular/core/testing';
import { NEVER, of } from 'rxjs';
import { QorResponsiveContainer } from '@qor/grid/responsive-container.directive';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { ConsumiRequest } from '../../models/consumi';
import { ConsumiFatturatiService } from '../../services/consumi-fatturati.service';
import { ConsumiEnergiaComponent } from './consumi-energia.component';

it('new filters of the page replace those of the customer, and without sites there are no rows', async () => {
  const loadConsumiFatturatiData = (_utility: string, { idSede }: ConsumiRequest) => ({
    progress$: NEVER,
    phaseMessage$: NEVER,
    data$: of([{ tot: Number(idSede[0]) }]),
  });
  TestBed.configureTestingModule({
    providers: [
      QorResponsiveContainer,
      { provide: APP_CONFIG, useValue: { isMobileApp: false } },
      { provide: ConsumiFatturatiService, useValue: { loadConsumiFatturatiData } },
    ],
  });
  const fixture = TestBed.createComponent(ConsumiEnergiaComponent);
  const page: HTMLElement = fixture.nativeElement;
  const rows = async (filters: object | null) => {
    fixture.componentRef.setInput('consumiFilters', filters);
    await fixture.whenStable();
    return page.querySelector('zel-table-consumi-energia')?.textContent;
  };
  const months = { dataDal: new Date(2026, 0), dataAl: new Date(2026, 1) };
  const rowsOf = (...idSedi: number[]) => rows({ ...months, idSedi, idAnagrafica: [5] });
  const sedi = [71, 82].map((idsede) => ({ idsede, idanagrafica: 5, listTipiSede: [] }));
  const columns = [{ fieldRef: 'tot', largeView: 1, xsmallView: 1 }];
  fixture.componentRef.setInput('config', { show: { customFilters: true, table: true } });
  fixture.componentRef.setInput('tableConfig', { columns });

  fixture.componentRef.setInput('sedi', null);
  expect(await rows(null)).toContain('Nessun elemento trovato');
  fixture.componentRef.setInput('sedi', sedi);
  expect(await rowsOf(71)).toContain('71');
  [...page.querySelectorAll('button')].find(({ textContent }) => textContent.includes('Applica'))?.click();
  expect(await rowsOf(82)).toContain('82');
  expect(await rowsOf()).toContain('Nessun elemento trovato');
});
