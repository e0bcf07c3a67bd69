/*
 * Checks the contract table from its inputs to its links. The service is a stub that returns two
 * rows, while the store is real, so the test can follow a click up to the dispatched action.
 */
import { TestBed } from '@angular/core/testing';
import { Store, StoreModule } from '@ngrx/store';
import { of } from 'rxjs';
import { Serializr } from '@vesk-common/page/serializr';
import { ContrattiService } from '../../services/contratti.service';
import { ListaContrattiComponent } from './lista-contratti.component';

/**
 * Spread into the column and the actions, so that they have the same setting at all four view
 * sizes.
 */
const inRow = { xsmallView: 1, smallView: 1, mediumView: 1, largeView: 1 };
const tableConfig = {
  columns: [{ fieldRef: 'codicepunto', ...inRow }],
  actions: [
    { actionRef: 'letturalink', ...inRow },
    { actionRef: 'storicoletturelink', ...inRow },
    { actionRef: 'gotocontrattodetail', link: '/9/10', ...inRow },
    { actionRef: 'navigate-to-dettaglio-banca', ...inRow },
  ],
};

it('shows the links that apply to each contract, and loads the contracts of another bank', async () => {
  // The rows differ in utility and bank. Both have `canInsertLettura` set, yet only the GAS row
  // may show the reading links, and the row without a bank must not link to one.
  const getContratti = vi.fn(() =>
    of([
      { idrigaContratto: 123, codUtility: 'GAS', codicePunto: '03', canInsertLettura: true, idbanca: 7 },
      { idrigaContratto: 124, codUtility: 'EE', codicePunto: 'IT', canInsertLettura: true, idbanca: null },
    ]),
  );
  const auth = { user: { idAnagrafica: 1 }, anagrafica: { idAnagrafica: 1 } };
  TestBed.configureTestingModule({
    imports: [StoreModule.forRoot({ auth: () => auth })],
    providers: [{ provide: ContrattiService, useValue: { getContratti } }],
  });
  const fixture = TestBed.createComponent(ListaContrattiComponent);
  const page: HTMLElement = fixture.nativeElement;
  await fixture.whenStable();
  // A known customer record alone must not start a query while the table has no configuration.
  expect(getContratti).not.toHaveBeenCalled();

  fixture.componentRef.setInput('tableConfig', tableConfig);
  // The second pass changes nothing but the bank, which shows that the rows follow this input.
  for (const idBanca of [7, 8]) {
    fixture.componentRef.setInput('idBancaSelected', idBanca);
    await fixture.whenStable();
    expect(getContratti).toHaveBeenLastCalledWith(
      expect.objectContaining({
        idBanca,
        idAnagrafiche: [1],
        properties: ['codicePunto', 'canInsertLettura', 'idrigaContratto', 'idbanca'],
      }),
    );
  }
  const rows = [...page.querySelectorAll('tbody tr')].map((row) =>
    [...row.querySelectorAll('a, button')].map((command) => command.textContent.trim()),
  );
  expect(rows).toEqual([
    ['inserisci lettura', 'storico letture', 'dettaglio contratto', 'dettaglio banca'],
    ['dettaglio contratto'],
  ]);

  const selected = { type: '[Fornitura] Use', fornitura: { idRigaContratto: 123 }, mode: 'local' };
  // The link holds the configured address, the marker and then the encoded actions. Decoding them
  // must give the same selection that the click below dispatches.
  const [address, payload] = page.querySelector('a')!.getAttribute('href')!.split('#vskdo=');
  expect(address).toBe('/9/10');
  expect(Serializr.fromJson(payload, { b64: true, uri: true })).toEqual([selected]);
  const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  page.querySelector<HTMLElement>('zel-selection-link button')!.click();
  expect(dispatch).toHaveBeenCalledWith(expect.objectContaining(selected));
});
