/*
 * Shows consumption indexes as a chart and a table, one index at a time. The configurations load
 * first, and those that the page enables can be chosen. The chosen one decides which values are
 * requested, and from both the computed signals derive the chart options and the table columns. An
 * export also works on the chosen index.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatCard } from '@angular/material/card';
import { MatTabsModule } from '@angular/material/tabs';
import { map } from 'rxjs';
import { QorChart } from '@vesk-common/charts/chart.component';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import {
  ConsumiIndiciConfig,
  GraficiIndiciService,
} from '@vesk-common/grafici-indici/services/grafici-indici.service';
import { loadAhead } from '@vesk-common/lazy/lazy-notice';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { createTableConfig } from '@vesk-common/table/components/vesk-dalo-table/models/vesk-dalo-table-config';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { TableConfigService } from '@vesk-common/table/providers/table-config.service';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { chosenItem, followOptions } from '@vesk-common/loading/options';
import { DataColorPaletteService } from '@vesk-front/charts/services/data-color-palette.service';
import { injectExports } from '@vesk-front/common/components/excel-dialog/slow-export-notice';
import { ExportButtonComponent } from '@vesk-front/common/components/export-actions/export-button.component';
import { ExportMenuComponent } from '@vesk-front/common/components/export-actions/export-menu.component';
import { ChartConfigurationGraficiIndici, periodFormat } from './chart-configuration-grafici-indici';

/**
 * A flag left out counts as off. With all of them off no values are requested, while any single
 * one, even the export alone, is enough to load them.
 */
export interface GraficiIndiciShowConfig {
  chart?: boolean;
  table?: boolean;
  excelExportAction?: boolean;
}

/** Indexes of the customer's consumption, each on its own tab. */
@Component({
  selector: 'zel-grafici-indici-container, [zel-grafici-indici-container]',
  imports: [
    DaloTableFulltextFilterComponent,
    ExportButtonComponent,
    ExportMenuComponent,
    LoadStateComponent,
    MatCard,
    MatTabsModule,
    QorChart,
    VeskDaloTableComponent,
  ],
  templateUrl: './grafici-indici-container.component.html',
  styleUrl: './grafici-indici-container.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GraficiIndiciContainerComponent {
  /**
   * Null or a missing list enables no index at all, not every index.
   */
  readonly enabledIndexes = input<readonly number[] | null>();
  readonly showConfig = input.required<GraficiIndiciShowConfig>();
  /** One configuration for each `idIndice`. */
  readonly tableConfig = input<Readonly<Record<number, TableConfig>> | null>();

  private readonly service = inject(GraficiIndiciService);
  private readonly palettes = inject(DataColorPaletteService);
  private readonly source = inject(TableConfigService).getConfig('[grafici-indici] consumi-indici');

  /**
   * Neither function reads an input, so a change of `enabledIndexes` only filters again, without
   * another request.
   */
  protected readonly configs = followOptions(
    () => true,
    () => this.service.getConsumiIndiciConfig().pipe(map((configs) => configs ?? [])),
  );
  /**
   * Keeps the order of the configurations: with 1, 2 and 3 loaded and `[3, 1]` enabled, the result
   * is 1, 3.
   */
  protected readonly enabled = computed(
    () => this.configs.value()?.filter(({ idIndice }) => this.enabledIndexes()?.includes(idIndice)) ?? [],
  );
  protected readonly current = chosenItem(this.enabled, ({ idIndice }) => idIndice);

  /**
   * Undefined, without a flag or a chosen index, means that there is nothing to load.
   */
  protected readonly values = followSelection(
    () => (Object.values(this.showConfig()).some(Boolean) ? this.current() : undefined),
    ({ idIndice }) => this.service.getConsumiIndici(idIndice).pipe(map((values) => values ?? [])),
  );

  /**
   * Undefined until an index is chosen. While its values are missing the chart gets an empty list
   * and no axis title, since the unit is taken from the first value. Both are set on the builder
   * before `getOptions()` is called.
   */
  protected readonly chartOptions = computed(() => {
    const [current, values] = [this.current(), this.values.value() ?? []];
    return (
      current &&
      Object.assign(new ChartConfigurationGraficiIndici(this.palettes, current), {
        values,
        yAxisTitle: values.at(0)?.unitMeasure,
      }).getOptions()
    );
  });
  protected readonly table = computed(() => {
    const current = this.current();
    // There is no table without the base configuration, even if the page passes its own in
    // `tableConfig`.
    if (!this.source || !current) {
      return undefined;
    }
    // The first group holds the `data` column and the second all others, each in its former order.
    const [dates, others] = [true, false].map((isDate) =>
      this.source!.columns.filter(({ fieldRef }) => (fieldRef === 'data') === isDate),
    );
    const pipe = periodFormat(current.minPeriod);
    // Dates go last: columns `a`, `data`, `b` become `a`, `b`, `data`. The date column is copied
    // because its format changes with the index, while `source` serves them all.
    const columns = [...others, ...dates.map((column) => ({ ...column, abstract: false, pipe }))];
    return createTableConfig({ ...this.source, columns }, this.tableConfig()?.[current.idIndice]);
  });

  private readonly export = injectExports();
  /**
   * Holds the configurations being exported, so one index can be busy while another is not. The
   * type includes undefined so that `has` can be asked when no index is chosen.
   */
  private readonly exports = new BusyItems<ConsumiIndiciConfig | undefined>();
  protected readonly isExporting = computed(() => this.exports.has(this.current()));

  constructor() {
    // Imports the chart library only for pages that show a chart. The input is read inside the
    // function because a required input has no value yet in the constructor, where reading it
    // throws.
    loadAhead(async () => this.showConfig().chart && import('@vesk-common/charts/highcharts.service'));
  }

  protected download(): void {
    // Read once, so the busy mark and the download belong to the same index even if another is
    // chosen meanwhile.
    const current = this.current();
    if (current) {
      this.export(this.exports, current, () => this.service.downloadConsumiIndici(current.idIndice));
    }
  }
}
