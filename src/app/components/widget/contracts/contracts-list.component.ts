import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { StateMarkComponent } from '@vesk-common/state-mark/state-mark.component';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { SupplyRow, toSupplySelection } from '../../../layout/components/fornitura/supply-row';
import { HistoryService } from '../../../navigation/services/history.service';
import { ItemDirective } from '../../common/item.directive';
import { ListComponent } from '../../common/list/list.component';
import { ListRowComponent } from '../../common/list/list-row.component';
import { ContractsComponent } from './contracts.component';

/** The pages "Contratti" and "Forniture". */
@Component({
  selector: 'app-contracts-list, [app-contracts-list]',
  imports: [ItemDirective, ListComponent, ListRowComponent, StateMarkComponent],
  template: `
    <app-list emptyIcon="class" emptyText="Nessun elemento">
      <button
        *appItem="let row of contratti"
        app-list-row
        [codUtility]="row.codUtility"
        [primary]="row.indirizzo"
        [secondary]="showIdSede ? row.idsede : row.codicePunto"
        (click)="goToDetail(row)"
      >
        <zel-state-mark of="contract" [code]="row.idmacroStato">{{ row.macroStato }}</zel-state-mark>
      </button>
    </app-list>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractsListComponent extends ContractsComponent {
  readonly detailUrl = input<string>();

  protected readonly showIdSede = inject(APP_CONFIG).showIdSede;

  private readonly history = inject(HistoryService);

  /** The line becomes the supply of the whole app and that of the page to open. */
  protected goToDetail(row: SupplyRow): void {
    const selection = toSupplySelection(row);
    const url = this.detailUrl();
    if (url) {
      this.history.navigateByUrl(url, { fornitura: { global: selection, local: selection } });
    } else {
      this.store.dispatch(new UseFornitura(selection, 'global'));
      this.store.dispatch(new UseFornitura(selection, 'local'));
    }
  }
}
