/*
 * Passes the table settings and the Excel setting on to the shared viewer, and leaves its service
 * and its production flag at their defaults.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { ShowPrevisioniComponent } from './show-previsioni.component';

/** The hourly forecasts of consumption. */
@Component({
  selector: 'zel-show-previsioni-consumo, [zel-show-previsioni-consumo]',
  imports: [ShowPrevisioniComponent],
  template: `
    <zel-show-previsioni [tableConfig]="tableConfig()" [excelExportAction]="excelExportAction()" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShowPrevisioniConsumoComponent {
  readonly tableConfig = input<TableConfig>();
  /**
   * Handed on unread, so any type is accepted here.
   */
  readonly excelExportAction = input<unknown>();
}
