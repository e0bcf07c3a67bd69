import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { ExportMenuComponent } from '@vesk-front/common/components/export-actions/export-menu.component';
import { ConsumoFatturatoEE } from '../../models/consumi';
import { ConsumiTable } from './consumi-table';

/** The billed months of electricity. */
@Component({
  selector: 'zel-table-consumi-energia, [zel-table-consumi-energia]',
  imports: [DaloTableFulltextFilterComponent, ExportMenuComponent, VeskDaloTableComponent],
  templateUrl: './consumi-table.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TableConsumiEnergiaComponent extends ConsumiTable<ConsumoFatturatoEE> {
  constructor() {
    super('[consumi] consumi-fatturati-energia');
  }
}
