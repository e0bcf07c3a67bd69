/*
 * Lists hourly energy by point and day, adding each site's name and address from a second input.
 * Measures and sites arrive independently and are joined by the point's code when the rows are
 * made. An export request leaves as a boolean, so the parent doesn't have to know the texts of the
 * menu.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { MISURE_ORARIE_QUARTORARIE } from '@vesk-common/table/providers/tables/misure-dati-curve.table';
import {
  LoadedValue,
  LoadedInput,
  toLoadedValue,
  loaded,
  mapLoaded,
} from '@vesk-common/loading/follow-selection';
import { PuntoPrelievo } from '@vesk-front/sede/models/punto-prelievo';
import { DatiCurve, MisureShowConfig, asMisure } from '../../models/misure';
import { injectHourlyTable } from '../frame/hours';
import { MisureTableComponent } from '../frame/misure-table.component';
import { curveRows } from './curve-rows';

/**
 * These texts are both labels and values: exports are told apart by comparing them, here and in
 * the parent view.
 */
export const IN_ROWS = 'Esporta in formato tabella';
export const IN_COLUMNS = 'Esporta in formato colonna';

/** The table of hourly energy, with a row for each withdrawal point and day. */
@Component({
  selector: 'zel-dati-curve-table, [zel-dati-curve-table]',
  imports: [MisureTableComponent],
  template: `
    <zel-misure-table
      name="zel-dati-curve-table"
      [config]="config()"
      [rows]="rows"
      [show]="show()"
      [formats]="formats"
      (excelExport)="excelExport.emit($event === formats[1])"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DatiCurveTableComponent {
  readonly misureCurve$ = input.required<LoadedValue<DatiCurve>, LoadedInput<DatiCurve>>({
    transform: asMisure(),
  });
  readonly tableConfig = input<TableConfig>();
  readonly show = input<MisureShowConfig>();
  /**
   * Optional: without sites the rows still appear, with empty site fields.
   */
  readonly sedi$ = input<LoadedValue<readonly PuntoPrelievo[]>, LoadedInput<readonly PuntoPrelievo[]>>(
    loaded(),
    {
      transform: toLoadedValue(),
    },
  );
  /** Emits true for a spreadsheet with the hours below each other. */
  readonly excelExport = output<boolean>();

  /**
   * The order matters, because the template takes the second entry as the column layout and emits
   * true for it.
   */
  protected readonly formats = [IN_ROWS, IN_COLUMNS];
  private readonly configOf = injectHourlyTable('[misure-elettriche] dati-misure', MISURE_ORARIE_QUARTORARIE);
  protected readonly config = computed(() => this.configOf(this.tableConfig()));
  /**
   * The search runs once for each point, not for each row. If the sites aren't loaded or none has
   * the code, the row keeps its day, code and hours.
   */
  protected readonly rows = mapLoaded(this.misureCurve$, (data) =>
    curveRows(data, (code) =>
      this.sedi$()
        .value()
        ?.find(({ pod }) => pod === code),
    ),
  );
}
