import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { SelectionLinkComponent } from '@vesk-common/selection-link/selection-link.component';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from '@vesk-common/table/directives/vesk-table-column.directive';
import { injectTable } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { Sede } from '../../models/sede';
import { SediService } from '../../services/sedi.service';
import { TipiSedeComponent } from '../tipi-sede/tipi-sede.component';

/** The customer's sites. */
@Component({
  selector: 'zel-lista-sedi, [zel-lista-sedi]',
  imports: [
    DaloTableFulltextFilterComponent,
    SelectionLinkComponent,
    TipiSedeComponent,
    VeskDaloTableComponent,
    VeskTableColumnDirective,
  ],
  template: `
    <vesk-dalo-table multipleSort [dataSet]="rows" [config]="table.config()">
      <vesk-dalo-table-ft-filter veskTableAction />
      <ng-template veskTableColumn="tipiSede" label="Tipo" let-row [of]="rows.value()">
        <zel-tipi-sede [of]="row.tipiSede" />
      </ng-template>
      <ng-template veskTableColumn="gotosededetail" label="" let-row [of]="rows.value()">
        <zel-selection-link [page]="table.pageOf('gotosededetail')" [row]="row" [actionOf]="useSede">
          dettaglio
        </zel-selection-link>
      </ng-template>
    </vesk-dalo-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListaSediComponent {
  /** Without it no sites are loaded. */
  readonly tblConfig = input<TableConfig>();
  readonly tipiSede = input<number[] | null>();
  readonly stickers = input<StickersSelection | null>();
  /** Sites to show: 0 of the current customer record, 1 of the other records, 2 of all records. */
  readonly visibilitaEstesaCapogruppo = input<number | null>();

  private readonly sedi = inject(SediService);
  private readonly idAnagrafiche = followAnagrafiche(this.visibilitaEstesaCapogruppo);

  protected readonly table = injectTable('[sede] lista-sedi', this.tblConfig);
  protected readonly rows = followSelection(
    computed(() => this.tblConfig() && { ids: this.idAnagrafiche(), types: this.tipiSede() }),
    ({ ids, types }) => this.sedi.get(ids, types, this.table.properties(), this.stickers()),
  );

  protected readonly useSede = ({ idsede }: Pick<Sede, 'idsede'>) =>
    new UseFornitura({ idSede: idsede }, 'local');
}
