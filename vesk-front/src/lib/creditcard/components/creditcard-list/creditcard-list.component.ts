import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { SelectionLinkComponent } from '@vesk-common/selection-link/selection-link.component';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from '@vesk-common/table/directives/vesk-table-column.directive';
import { injectTable } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { getAuth } from '@vesk-common/utils/store-keys';
import { CreditcardInfo } from '../../models/creditcard-info';
import { CreditcardService } from '../../services/creditcard.service';
import { UseCreditcard } from '../../store/creditcard.actions';

/** The cards of the customer record. */
@Component({
  selector: 'zel-creditcard-list, [zel-creditcard-list]',
  imports: [
    DaloTableFulltextFilterComponent,
    SelectionLinkComponent,
    VeskDaloTableComponent,
    VeskTableColumnDirective,
  ],
  template: `
    <vesk-dalo-table multipleSort emptyIcon="credit_card" [dataSet]="rows" [config]="table.config()">
      <vesk-dalo-table-ft-filter veskTableAction />
      <ng-template veskTableColumn="navigate-to-creditcard-detail" label="" let-row [of]="rows.value()">
        <zel-selection-link
          [page]="table.pageOf('navigate-to-creditcard-detail')"
          [row]="row"
          [actionOf]="useCreditcard"
        >
          dettaglio
        </zel-selection-link>
      </ng-template>
    </vesk-dalo-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CreditcardListComponent {
  /** Without it there is nothing to show. */
  readonly tableConfig = input<TableConfig>();

  private readonly service = inject(CreditcardService);
  private readonly auth = inject(Store).selectSignal(getAuth);
  private readonly idAnagrafica = computed(() => this.auth().anagrafica?.idAnagrafica);

  protected readonly table = injectTable('[creditcard] creditcard-list', this.tableConfig);
  protected readonly rows = followSelection(
    computed(() => (this.tableConfig() ? this.idAnagrafica() : undefined)),
    (idAnagrafica) => this.service.get(idAnagrafica, this.table.properties()),
  );

  protected readonly useCreditcard = ({ id }: CreditcardInfo) => new UseCreditcard(id);
}
