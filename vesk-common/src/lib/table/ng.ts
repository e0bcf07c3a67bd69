import { DaloTableFulltextFilterComponent } from './components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloRowDetailComponent } from './components/vesk-dalo-rowdetail/vesk-dalo-rowdetail.component';
import { VeskDaloTableComponent } from './components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from './directives/vesk-table-column.directive';

export const exportable = [
  VeskTableColumnDirective,
  VeskDaloTableComponent,
  VeskDaloRowDetailComponent,
  DaloTableFulltextFilterComponent,
];
