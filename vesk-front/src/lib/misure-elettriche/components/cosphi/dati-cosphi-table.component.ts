/*
 * Lists one withdrawal point's hourly values in the shared measures table. Loaded days become
 * rows, while the column configuration is worked out separately from `tableConfig`, so a change to
 * one doesn't recompute the other.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { CosPhiSerie } from '@vesk-common/misure-elettriche';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { MISURE_ORARIE } from '@vesk-common/table/providers/tables/misure-dati-cosphi.table';
import { LoadedValue, LoadedInput, mapLoaded } from '@vesk-common/loading/follow-selection';
import { DatiCosPhi, MisureShowConfig, asMisure, firstPoint } from '../../models/misure';
import { injectHourlyTable } from '../frame/hours';
import { MisureTableComponent } from '../frame/misure-table.component';

/** The table of hourly energy and power factor: three rows a day. */
@Component({
  selector: 'zel-dati-cosphi-table, [zel-dati-cosphi-table]',
  imports: [MisureTableComponent],
  template: `
    <zel-misure-table
      name="zel-dati-cosphi-table"
      [config]="config()"
      [rows]="rows"
      [show]="show()"
      (excelExport)="excelExport.emit()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DatiCosPhiTableComponent {
  readonly misure$ = input.required<LoadedValue<DatiCosPhi>, LoadedInput<DatiCosPhi>>({
    transform: asMisure(),
  });
  readonly tableConfig = input<TableConfig>();
  readonly show = input<MisureShowConfig>();
  readonly excelExport = output();

  /**
   * Runs while the fields are set up, when injection is possible. The function it returns can be
   * called later, inside `computed`.
   */
  private readonly configOf = injectHourlyTable('[misure-elettriche] dati-cosphi', MISURE_ORARIE);
  protected readonly config = computed(() => this.configOf(this.tableConfig()));
  /**
   * Rows of the same day stay together, in the order of the enum: two days give six rows. `um`
   * tells which series a row holds, and other points than the first are left out.
   */
  protected readonly rows = mapLoaded(this.misure$, (data) =>
    firstPoint(data).flatMap((day) =>
      Object.values(CosPhiSerie).map((um) => ({ day: day.day, um, hours: day[um] })),
    ),
  );
}
