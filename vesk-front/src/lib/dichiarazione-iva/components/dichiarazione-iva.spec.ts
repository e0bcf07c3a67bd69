/*
 * Tests the list and the detail of VAT declarations together, joined only by the store. Two
 * declarations are selected one after the other and their answers are given in reverse order. The
 * detail must keep the second one, because a late answer to an old selection must not replace it.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StoreModule } from '@ngrx/store';
import { Subject, of } from 'rxjs';
import { StateStoreModule } from '@dalo/store/store-class';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { VatDeclarationRecord } from '../models/vat-declaration';
import { DichiarazioneIvaService } from '../services/dichiarazione.service';
import { DichiarazioneIvaStore } from '../store/dichiarazione.store';
import { DettaglioDichiarazioneIvaComponent } from './dettaglio-dichiarazione/dettaglio-dichiarazione.component';
import { ListaDichiarazioneIvaComponent } from './lista-dichiarazione/lista-dichiarazione.component';

const inRow = { xsmallView: 1, smallView: 1, mediumView: 1, largeView: 1 };

@Component({
  imports: [DettaglioDichiarazioneIvaComponent, ListaDichiarazioneIvaComponent],
  template: `
    <zel-lista-dichiarazione-iva [tblConfig]="tblConfig()" />
    <zel-dettaglio-dichiarazione-iva [detailConfig]="detailConfig" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ScreenComponent {
  /**
   * Starts undefined so that the test can first check that a list without a configuration reads
   * nothing.
   */
  readonly tblConfig = signal<TableConfig | undefined>(undefined);
  readonly detailConfig = { fields: [{ fieldRef: 'codUtility' }, { fieldRef: 'dataInizio' }] };
}

it('the detail shows the last selected declaration, even if an earlier answer arrives later', async () => {
  const rows = [7, 8].map((iddichiarazione) => ({ iddichiarazione, idanagrafica: 12 }));
  // Holds one open answer for each request, so the test decides when and in which order they
  // arrive.
  const answers: Subject<VatDeclarationRecord | undefined>[] = [];
  const get = vi.fn(() => of(rows));
  const getDettaglio = vi.fn(() => {
    const answer = new Subject<VatDeclarationRecord | undefined>();
    answers.push(answer);
    return answer;
  });
  TestBed.configureTestingModule({
    imports: [
      StoreModule.forRoot({ auth: () => ({ anagrafica: { idAnagrafica: 12 } }) }),
      StateStoreModule.forFeature('diva', DichiarazioneIvaStore),
    ],
    providers: [{ provide: DichiarazioneIvaService, useValue: { get, getDettaglio } }],
  });
  const fixture = TestBed.createComponent(ScreenComponent);
  const page: HTMLElement = fixture.nativeElement;
  const detail = () => page.querySelector('zel-dettaglio-dichiarazione-iva')?.textContent;
  await fixture.whenStable();
  expect(get).not.toHaveBeenCalled();
  expect(detail()).toContain('Occorre selezionare una dichiarazione');

  fixture.componentInstance.tblConfig.set({
    columns: [{ fieldRef: 'articolo', ...inRow }],
    actions: [{ actionRef: 'gotodichiarazioneivadetail', ...inRow }],
  });
  await fixture.whenStable();
  // The id is requested although no column shows it, because the selection needs it.
  expect(get).toHaveBeenCalledWith(12, ['articolo', 'iddichiarazione']);

  // The tick lets the first selection reach the detail before the second click. Without it both
  // clicks could end in a single request.
  page.querySelectorAll<HTMLElement>('zel-selection-link button').forEach((button) => {
    button.click();
    TestBed.tick();
  });
  // The field codUtility is requested as codutility, the name that the records use.
  expect(getDettaglio.mock.calls).toEqual([7, 8].map((id) => [12, id, ['codutility', 'dataInizio']]));
  const [first, last] = answers;
  // Answers declaration 8 first and 7 afterwards, when 7 is no longer selected.
  last.next({ iddichiarazione: 8, codutility: 'GAS', dataInizio: new Date(2026, 2, 5) });
  first.next({ iddichiarazione: 7, codutility: 'EE' });
  await fixture.whenStable();
  // GAS belongs to declaration 8. Month 2 is March, so the date reads 05/03/26.
  expect(detail()).toMatch(/Codici utility di riferimento\s*GAS\s*Data inizio validità\s*05\/03\/26/);
});
