import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';
import { LogLevel, LoggingService } from '@vesk-common/logging/providers/logging.service';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableConfig } from '@vesk-common/table/components/vesk-dalo-table/models/vesk-dalo-table-config';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { LoadedValue } from '@vesk-common/loading/follow-selection';
import { ExportMenuComponent } from '@vesk-front/common/components/export-actions/export-menu.component';
import { MisureShowConfig } from '../../models/misure';

/** A table of measures. It is hidden if the page sets no columns. */
@Component({
  selector: 'zel-misure-table',
  imports: [DaloTableFulltextFilterComponent, ExportMenuComponent, VeskDaloTableComponent],
  template: `
    @if (config(); as config) {
      <vesk-dalo-table multipleSort emptyIcon="show_chart" [dataSet]="rows()" [config]="config">
        @if (title()) {
          <h2>{{ title() }}</h2>
        }
        @if (show()?.excelExportAction) {
          <zel-export-menu
            veskTableAction
            [formats]="formats()"
            [disabled]="isIdle()"
            (export)="excelExport.emit($event)"
          />
        }
        <vesk-dalo-table-ft-filter veskTableAction />
      </vesk-dalo-table>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MisureTableComponent implements OnInit {
  /** The name of the widget around the table, for the log. */
  readonly name = input.required<string>();
  readonly config = input.required<VeskDaloTableConfig | undefined>();
  readonly rows = input.required<LoadedValue<readonly object[]>>();
  readonly title = input<string>();
  readonly show = input<MisureShowConfig>();
  readonly formats = input<readonly string[]>(['Esporta in Excel']);
  readonly excelExport = output<string>();

  /** True before measures are requested. */
  protected readonly isIdle = computed(() => {
    const { value, isLoading, hasFailed } = this.rows();
    return !value() && !isLoading() && !hasFailed();
  });

  private readonly logging = inject(LoggingService);

  ngOnInit(): void {
    if (!this.config()) {
      const reason = 'will not be rendered because the component configuration is missing.';
      this.logging.log(LogLevel.warn, `${this.name()} ${reason}`);
    }
  }
}
