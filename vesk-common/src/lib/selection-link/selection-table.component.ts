/*
 * Renders loaded records in a table with a full-text filter and adds one column without a heading,
 * whose cell holds a `zel-selection-link` for its row. The id in `linkColumn` ties the parts
 * together: it names that column and is also the key by which `table` looks up the page to link
 * to. If no page is found there, the link is a plain button that only dispatches the action built
 * by `actionOf`.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Action } from '@ngrx/store';
import { DaloTableFulltextFilterComponent } from '../table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableComponent } from '../table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from '../table/directives/vesk-table-column.directive';
import { injectTable } from '../table/inject-table';
import { LoadedValue } from '../loading/follow-selection';
import { SelectionLinkComponent } from './selection-link.component';

/** A searchable table of records, each with a link to its detail. */
@Component({
  selector: 'zel-selection-table',
  imports: [
    DaloTableFulltextFilterComponent,
    SelectionLinkComponent,
    VeskDaloTableComponent,
    VeskTableColumnDirective,
  ],
  template: `
    <vesk-dalo-table multipleSort [dataSet]="rows()" [config]="table().config()" [emptyIcon]="emptyIcon()">
      <vesk-dalo-table-ft-filter veskTableAction />
      <ng-template label="" let-row [veskTableColumn]="linkColumn()" [of]="rows().value()">
        <zel-selection-link [page]="table().pageOf(linkColumn())" [row]="row" [actionOf]="actionOf()">
          dettaglio
        </zel-selection-link>
      </ng-template>
    </vesk-dalo-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectionTableComponent<T extends object> {
  readonly table = input.required<ReturnType<typeof injectTable>>();
  /**
   * The table takes the whole `LoadedValue`, whereas the link column takes only the records in its
   * `value()`.
   */
  readonly rows = input.required<LoadedValue<readonly T[]>>();
  readonly emptyIcon = input.required<string>();
  /** The id of the links' column. The screen sets their page under the same id. */
  readonly linkColumn = input.required<string>();
  /** The action that selects a row. */
  readonly actionOf = input.required<(row: T) => Action>();
}
