import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { SelectionLinkComponent } from '@vesk-common/selection-link/selection-link.component';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from '@vesk-common/table/directives/vesk-table-column.directive';
import { injectTable, tenToAPage } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followSelection } from '@vesk-common/utils/follow-selection';
import { getAuth } from '@vesk-common/utils/store-keys';
import { BankMandate } from '../../models/bank-mandate';
import { BancheService } from '../../services/banche.service';
import { UseBanche } from '../../store/banche.actions';

/** The bank mandates of the customer record. */
@Component({
  selector: 'zel-table-banche, [zel-table-banche]',
  imports: [
    DaloTableFulltextFilterComponent,
    SelectionLinkComponent,
    VeskDaloTableComponent,
    VeskTableColumnDirective,
  ],
  template: `
    <vesk-dalo-table multipleSort emptyIcon="account_balance" [dataSet]="banche" [config]="table.config()">
      <vesk-dalo-table-ft-filter veskTableAction />
      <ng-template veskTableColumn="navigate-to-dettaglio-banca" label="" let-row [of]="banche.value()">
        <zel-selection-link
          [page]="table.pageOf('navigate-to-dettaglio-banca')"
          [row]="row"
          [actionOf]="useBanca"
        >
          dettaglio
        </zel-selection-link>
      </ng-template>
    </vesk-dalo-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TableBancheComponent {
  /** Without it there is nothing to show. */
  readonly tableConfig = input<TableConfig>();
  /** Only mandates in these states; -1 stands for those without one. */
  readonly statiAllineamento = input<number[] | null>();

  private readonly service = inject(BancheService);
  private readonly auth = inject(Store).selectSignal(getAuth);
  private readonly idAnagrafica = computed(() => this.auth().anagrafica?.idAnagrafica);

  protected readonly table = injectTable('[banche] lista-banche', () => tenToAPage(this.tableConfig()));
  protected readonly banche = followSelection(
    computed(() => {
      const id = this.idAnagrafica();
      return id && this.tableConfig() ? { id, states: this.statiAllineamento() ?? null } : undefined;
    }),
    ({ id, states }) => this.service.getBanche(id, states, this.table.properties()),
  );

  protected readonly useBanca = ({ idbanca }: BankMandate) => new UseBanche(idbanca);
}
