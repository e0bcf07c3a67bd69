import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { StateMarkComponent } from '@vesk-common/state-mark/state-mark.component';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { SupplyRow, toSupplySelection } from '../../../layout/components/fornitura/supply-row';
import { DetailPages } from '../../common/detail-pages.service';
import { ItemDirective } from '../../common/item.directive';
import { ListComponent } from '../../common/list/list.component';
import { ListRowComponent } from '../../common/list/list-row.component';
import { ContractsComponent } from './contracts.component';

/** The pages "Contratti" and "Forniture". */
@Component({
  selector: 'app-contracts-list, [app-contracts-list]',
  imports: [ItemDirective, ListComponent, ListRowComponent, StateMarkComponent],
  template: `
    <app-list emptyText="Nessun elemento" [emptyIcon]="emptyIcon()" [rowHeight]="112">
      <button
        *appItem="let row of contratti"
        app-list-row
        type="button"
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
  readonly emptyIcon = input('class');

  protected readonly showIdSede = inject(APP_CONFIG).showIdSede;

  private readonly details = inject(DetailPages);

  protected goToDetail(row: SupplyRow): void {
    const selection = toSupplySelection(row);
    this.details.openSupply(this.detailUrl(), { global: selection, local: selection });
  }
}
