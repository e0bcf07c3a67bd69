import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { SelectionLinkComponent } from '@vesk-common/selection-link/selection-link.component';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from '@vesk-common/table/directives/vesk-table-column.directive';
import { injectTable } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { ReclamiService, TicketRow } from '@vesk-front/requests/services/reclami.service';
import { UseReclamo } from '@vesk-front/requests/store/ticketing.actions';

/** The table of the customer's requests, with a link to each. */
@Component({
  selector: 'zel-storico-reclami, [zel-storico-reclami]',
  imports: [
    DaloTableFulltextFilterComponent,
    SelectionLinkComponent,
    VeskDaloTableComponent,
    VeskTableColumnDirective,
  ],
  template: `
    <vesk-dalo-table multipleSort [dataSet]="rows" [config]="table.config()">
      <vesk-dalo-table-ft-filter veskTableAction />
      <ng-template veskTableColumn="gotoreclamodetail" label="" let-row [of]="rows.value()">
        <zel-selection-link [page]="table.pageOf('gotoreclamodetail')" [row]="row" [actionOf]="useReclamo">
          {{ row.isUpdatable ? 'modifica' : 'visualizza' }}
        </zel-selection-link>
      </ng-template>
    </vesk-dalo-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoricoReclamiComponent {
  /** Without it the table is empty. */
  readonly tableConfig = input<TableConfig>();
  readonly canaliIn = input<number[] | null>();
  readonly statiIn = input<number[] | null>();
  readonly fornitori = input<number[] | null>();
  /** Whose requests: 0 the current record's, 1 the other records', 2 all. */
  readonly visibilitaEstesaCapogruppo = input<number | null>();

  private readonly reclami = inject(ReclamiService);
  private readonly idAnagrafiche = followAnagrafiche(this.visibilitaEstesaCapogruppo);

  protected readonly table = injectTable('[reclamo] storico-reclami', this.tableConfig);
  protected readonly rows = followSelection(
    computed(
      () =>
        this.tableConfig() && {
          idAnagrafiche: this.idAnagrafiche(),
          canaliIn: this.canaliIn(),
          fornitori: this.fornitori(),
          statiIn: this.statiIn(),
          properties: this.table.properties(),
        },
    ),
    (filters) => this.reclami.getGQL(filters),
  );

  protected readonly useReclamo = ({ idreclamo }: TicketRow) => new UseReclamo(idreclamo, 'local');
}
