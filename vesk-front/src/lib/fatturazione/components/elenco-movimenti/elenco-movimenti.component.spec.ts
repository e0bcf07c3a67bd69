import { TestBed } from '@angular/core/testing';
import { Store, StoreModule } from '@ngrx/store';
import { of } from 'rxjs';
import { StateStoreModule } from '@dalo/store/store-class';
import { FK_FattureFeature } from '@vesk-front/front-store-state';
import { MovimentiService } from '../../services/movimenti.service';
import { ClearFattura, UseFattura } from '../../store/fatture.actions';
import { FattureStore } from '../../store/fatture.store';
import { ElencoMovimentiComponent } from './elenco-movimenti.component';

it('shows ten movements of the selected invoice on a page, or asks the customer to select an invoice', async () => {
  const movimenti = Array.from({ length: 12 }, (_, index) => ({ iDMovimento: index, causale: `C${index}` }));
  const getMovimentiFattura = vi.fn(() => of(movimenti));
  TestBed.configureTestingModule({
    imports: [StoreModule.forRoot({}), StateStoreModule.forFeature(FK_FattureFeature, FattureStore)],
    providers: [{ provide: MovimentiService, useValue: { getMovimentiFattura } }],
  });
  const store = TestBed.inject(Store);
  const fixture = TestBed.createComponent(ElencoMovimentiComponent);
  const page: HTMLElement = fixture.nativeElement;
  const inRow = { xsmallView: 1, smallView: 1, mediumView: 1, largeView: 1 };
  fixture.componentRef.setInput('tableConfig', {
    rowsPerPage: 25,
    columns: [{ fieldRef: 'causale', ...inRow }],
  });
  await fixture.whenStable();
  expect(page.textContent).toContain('Occorre selezionare una fattura');
  expect(getMovimentiFattura).not.toHaveBeenCalled();

  store.dispatch(new UseFattura(5, [3, 7]));
  await fixture.whenStable();
  expect(getMovimentiFattura.mock.calls).toEqual([
    [{ idFattura: 5, idCausali: [3, 7], properties: ['causale'] }],
  ]);
  expect(page.querySelectorAll('tbody tr')).toHaveLength(10);

  store.dispatch(new ClearFattura());
  await fixture.whenStable();
  expect(page.querySelector('table')).toBeNull();
});
