/*
 * Checks which properties the detail of a contract line asks for, and when it asks again. `open`
 * creates the component with a real supply store and with stubs for the configuration, the modules
 * and the service. The tests then compare the calls of `getDettaglio` with the rendered text.
 */
import { TestBed } from '@angular/core/testing';
import { Store, StoreModule } from '@ngrx/store';
import { BehaviorSubject, of } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { UseFornitura } from '../../../fornitura/store/fornitura.actions';
import { SupplySelection } from '../../../fornitura/store/fornitura.models';
import { FornituraStore } from '../../../fornitura/store/fornitura.store';
import { ContrattiService } from '../../services/contratti.service';
import { DettaglioContrattoComponent } from './dettaglio-contratto.component';

describe('the detail of a contract line', () => {
  const getDettaglio = vi.fn();
  const line = { idrigaContratto: 5, codUtility: 'GAS', codicePunto: '03', currentCarica: 85 };

  async function open(
    isMobileApp: boolean,
    hasCharge: boolean,
    local: SupplySelection = { idRigaContratto: 5 },
  ) {
    // The tests share this mock, so earlier calls must go before they are counted again.
    getDettaglio.mockReset().mockReturnValue(of(line));
    TestBed.resetTestingModule().configureTestingModule({
      imports: [StoreModule.forRoot({ auth: () => ({}), fornitura: createStateReducer(FornituraStore) })],
      providers: [
        { provide: APP_CONFIG, useValue: { isMobileApp } },
        { provide: ModuliService, useValue: { hasModulo: () => new BehaviorSubject(hasCharge) } },
        { provide: ContrattiService, useValue: { getDettaglio } },
      ],
    });
    // Dispatched before the component exists, so the component starts with this selection.
    TestBed.inject(Store).dispatch(new UseFornitura(local, 'local'));
    const fixture = TestBed.createComponent(DettaglioContrattoComponent);
    // `pod` and `pdr` both read the property `codicePunto`. The line is a GAS line, so only the
    // label PDR may appear.
    const fields = ['pod', 'pdr', 'currentCarica'].map((fieldRef) => ({ fieldRef }));
    fixture.componentRef.setInput('detailConfig', { fields });
    await fixture.whenStable();
    return { fixture, text: () => fixture.nativeElement.textContent };
  }

  // The charge is left out in one case only: the phone app with the module off. Elsewhere it must
  // be both requested and shown.
  it.each([
    [true, false, ['codicePunto']],
    [true, true, ['codicePunto', 'currentCarica']],
    [false, false, ['codicePunto', 'currentCarica']],
  ])('reads the monthly charge only if it is shown (phone app %s, module %s)', async (phone, on, asked) => {
    const { text } = await open(phone, on);
    expect(getDettaglio.mock.lastCall).toEqual([5, asked]);
    expect(text().includes('Carica Mensile')).toBe(asked.length > 1);
    expect(text()).toMatch(/PDR\s*03/);
    expect(text()).not.toContain('POD');
  });

  it('reads the contract line again after each change of the supply, and nothing for a site', async () => {
    const { fixture, text } = await open(true, true, { idSede: 7 });
    expect(getDettaglio).not.toHaveBeenCalled();
    expect(text()).toContain('Occorre selezionare un contratto');
    const store = TestBed.inject(Store);
    store.dispatch(new UseFornitura({ idRigaContratto: 5 }, 'local'));
    await fixture.whenStable();
    // The second of the two expected reads follows from this change, although it selects no other
    // contract line.
    store.dispatch(new UseFornitura({ idSede: 9 }, 'global'));
    await fixture.whenStable();
    expect(getDettaglio).toHaveBeenCalledTimes(2);
  });
});
