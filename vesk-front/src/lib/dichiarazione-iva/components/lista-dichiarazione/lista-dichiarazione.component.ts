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
import { VatDeclarationRecord } from '../../models/vat-declaration';
import { DichiarazioneIvaService } from '../../services/dichiarazione.service';
import { UseDichiarazioneiva } from '../../store/dichiarazione.actions';

/** The VAT declarations of the customer record. */
@Component({
  selector: 'zel-lista-dichiarazione-iva, [zel-lista-dichiarazione-iva]',
  imports: [
    DaloTableFulltextFilterComponent,
    SelectionLinkComponent,
    VeskDaloTableComponent,
    VeskTableColumnDirective,
  ],
  template: `
    <vesk-dalo-table multipleSort emptyIcon="description" [dataSet]="rows" [config]="table.config()">
      <vesk-dalo-table-ft-filter veskTableAction />
      <ng-template veskTableColumn="gotodichiarazioneivadetail" label="" let-row [of]="rows.value()">
        <zel-selection-link
          [page]="table.pageOf('gotodichiarazioneivadetail')"
          [row]="row"
          [actionOf]="useDichiarazione"
        >
          dettaglio
        </zel-selection-link>
      </ng-template>
    </vesk-dalo-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListaDichiarazioneIvaComponent {
  /** Without it there is nothing to show. */
  readonly tblConfig = input<TableConfig>();

  private readonly service = inject(DichiarazioneIvaService);
  private readonly auth = inject(Store).selectSignal(getAuth);

  protected readonly table = injectTable('[dichiarazione-iva] lista-dichiarazioni-iva', this.tblConfig);
  protected readonly rows = followSelection(
    computed(() => this.tblConfig() && this.auth().anagrafica?.idAnagrafica),
    (idAnagrafica) => this.service.get(idAnagrafica, this.table.properties()),
  );

  protected readonly useDichiarazione = ({ iddichiarazione, idanagrafica }: VatDeclarationRecord) =>
    new UseDichiarazioneiva({ iddichiarazione, idanagrafica }, 'local');
}
