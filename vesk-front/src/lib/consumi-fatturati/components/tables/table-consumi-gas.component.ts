import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { ExportMenuComponent } from '@vesk-front/common/components/export-actions/export-menu.component';
import { ConsumoFatturatoGas } from '../../models/consumi';
import { ConsumiTable } from './consumi-table';

/** The billed months of gas. */
@Component({
  selector: 'zel-table-consumi-gas, [zel-table-consumi-gas]',
  imports: [DaloTableFulltextFilterComponent, ExportMenuComponent, VeskDaloTableComponent],
  templateUrl: './consumi-table.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TableConsumiGasComponent extends ConsumiTable<ConsumoFatturatoGas> {
  constructor() {
    super('[consumi] consumi-fatturati-gas');
  }
}
