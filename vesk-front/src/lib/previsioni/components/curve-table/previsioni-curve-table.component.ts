/*
 * Shows hourly forecasts in the shared table for measurements. The forecasts by withdrawal point
 * become rows, each point being matched with its site from a second input. The loading state joins
 * that of the data with a flag from the parent, and a request for a spreadsheet is passed up, as
 * the parent does the export.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { PREVISIONI_ORARIE } from '@vesk-common/table/providers/tables/previsioni-curve.table';
import {
  LoadedValue,
  LoadedInput,
  toLoadedValue,
  loaded,
  mapLoaded,
} from '@vesk-common/loading/follow-selection';
import { curveRows } from '@vesk-front/misure-elettriche/components/curve/curve-rows';
import { injectHourlyTable } from '@vesk-front/misure-elettriche/components/frame/hours';
import { MisureTableComponent } from '@vesk-front/misure-elettriche/components/frame/misure-table.component';
import { ByPod, asMisure } from '@vesk-front/misure-elettriche/models/misure';
import { SedeRow } from '@vesk-front/sede/models/sede';
import { PrevisioniCurveGiorno } from '../../models/previsioni';

/** Hourly forecasts, a row for each withdrawal point and day. */
@Component({
  selector: 'zel-previsioni-curve-table, [zel-previsioni-curve-table]',
  imports: [MisureTableComponent],
  template: `
    <zel-misure-table
      name="zel-previsioni-curve-table"
      [config]="config()"
      [rows]="rows"
      [show]="{ excelExportAction: !!excelExportAction() }"
      (excelExport)="excelExport.emit()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PrevisioniCurveTableComponent {
  readonly misureCurve$ = input.required<
    LoadedValue<ByPod<PrevisioniCurveGiorno>>,
    LoadedInput<ByPod<PrevisioniCurveGiorno>>
  >({
    transform: asMisure(),
  });
  readonly tableConfig = input<TableConfig>();
  /** Any truthy value shows the button for the spreadsheet. */
  readonly excelExportAction = input<unknown>();
  /**
   * Optional, unlike the forecasts: it starts from a loaded state, so a parent can leave the sites
   * out.
   */
  readonly sedi$ = input<LoadedValue<readonly SedeRow[]>, LoadedInput<readonly SedeRow[]>>(loaded(), {
    transform: toLoadedValue(),
  });
  /** True shows the loader, also before forecasts are requested. */
  readonly isLoading = input(false, { transform: booleanAttribute });
  readonly excelExport = output();

  private readonly configOf = injectHourlyTable('[previsioni] curve-previsioni', PREVISIONI_ORARIE);
  /**
   * Worked out again whenever the parent passes another table configuration.
   */
  protected readonly config = computed(() => this.configOf(this.tableConfig()));
  /**
   * Looks up the site whose podpdr equals the withdrawal point. The first match wins, and the
   * result is undefined while there is no list or no such site, so the rows must cope without one.
   */
  private readonly found = mapLoaded(this.misureCurve$, (data) =>
    curveRows(data, (pod) =>
      this.sedi$()
        .value()
        ?.find(({ podpdr }) => podpdr === pod),
    ),
  );
  /**
   * Keeps the other members of the loaded value and replaces isLoading, which must come after the
   * spread to win. The loader shows if either the parent or the data reports loading.
   */
  protected readonly rows = {
    ...this.found,
    isLoading: computed(() => this.isLoading() || this.found.isLoading()),
  };
}
