import { TestBed } from '@angular/core/testing';
import { Store, StoreModule } from '@ngrx/store';
import { Observable, Subject, of } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { FattureService } from '@vesk-front/fatturazione/services/fatture.service';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { FornituraState, SupplySelection } from '@vesk-front/fornitura/store/fornitura.models';
import { FornituraStore } from '@vesk-front/fornitura/store/fornitura.store';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { HistoryService } from '../../../navigation/services/history.service';
import { SupplyDetailComponent } from './supply-detail.component';

const LIGHT = { idRigaContratto: 1, idSede: 10 };
const GAS = { idRigaContratto: 2, idSede: 20 };

describe('the supply page', () => {
  /** The server's answers by contract line. The test sends them. */
  let contracts: Record<number, Subject<object | undefined>>;

  async function open() {
    contracts = { 1: new Subject(), 2: new Subject() };
    const answer = (id: number): Observable<object | undefined> => contracts[id];
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({
          auth: () => ({ anagrafica: { idAnagrafica: 7 } }),
          fornitura: createStateReducer<FornituraState>(FornituraStore),
        }),
      ],
      providers: [
        { provide: APP_CONFIG, useValue: { iconType: 'svg', isMobileApp: true } },
        { provide: HistoryService, useValue: {} },
        { provide: ContrattiService, useValue: { getDettaglio: answer, getContratti: () => of([]) } },
        { provide: FattureService, useValue: { get: () => of([]) } },
        {
          provide: SediService,
          useValue: { getLettureGas: (lettura: number) => of({ letturaGas: [{ lettura }] }) },
        },
      ],
    });
    const store = TestBed.inject(Store);
    const fixture = TestBed.createComponent(SupplyDetailComponent);
    const texts = () => {
      TestBed.tick();
      const element: HTMLElement = fixture.nativeElement;
      return [...element.querySelectorAll('h2, zel-labelled-row')].map(({ textContent }) => textContent);
    };
    const select = (supply: SupplySelection) => store.dispatch(new UseFornitura(supply, 'global'));
    return { select, texts };
  }

  it('shows the current supply, and ignores a late answer for the one before', async () => {
    const { select, texts } = await open();
    select({ idSede: 10 });
    expect(texts()).toEqual([]);

    select(LIGHT);
    texts();
    select(GAS);
    texts();
    contracts[1].next({ codUtility: 'EE', prodotto: 'Luce' });
    contracts[2].next({ codUtility: 'GAS', prodotto: 'Gas' });
    await expect.poll(texts).toContain('Lettura: 20');
    expect(texts()).toContain('Offerta: Gas');

    select({});
    expect(texts()).toContain('Offerta: Gas');

    select(LIGHT);
    expect(texts()).toEqual(['Dettaglio Contratto', 'Ultima Bolletta', 'Ultima Lettura']);
    contracts[1].error(new Error('refused'));
    await expect.poll(texts).toEqual(['Dettaglio Contratto', 'Ultima Bolletta']);
  });
});
