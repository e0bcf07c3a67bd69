/*
 * Connects the curve service to the chart and table of several points. The base class supplies the
 * measures and the formats; this class adds the kind of measure and translates the chosen format
 * into the service's layout option. The table's true or false is first turned back into a format
 * text in the template.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TipoMisura } from '@vesk-common/misure-elettriche';
import { DatiCurve } from '../../models/misure';
import { DatiCurveService } from '../../services/dati-curve.service';
import { MisureFrameComponent } from '../frame/misure-frame.component';
import { MisureView } from '../frame/misure-view';
import { DatiCurveChartComponent } from './dati-curve-chart.component';
import { DatiCurveTableComponent, IN_COLUMNS, IN_ROWS } from './dati-curve-table.component';

/** Filters, chart and table of the hourly energy of several sites. */
@Component({
  selector: 'zel-dati-curve, [zel-dati-curve]',
  imports: [DatiCurveChartComponent, DatiCurveTableComponent, MisureFrameComponent],
  template: `
    <zel-misure-frame [view]="this">
      @if (showsChart()) {
        <zel-dati-curve-chart [misureCurve$]="misure$" />
      }
      @if (showsTable()) {
        <zel-dati-curve-table
          [misureCurve$]="misure$"
          [tableConfig]="tableConfig()"
          [show]="show()"
          [sedi$]="sedi$()"
          (excelExport)="onExcelExport($event ? formats[1] : formats[0])"
        />
      }
    </zel-misure-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DatiCurveComponent extends MisureView<DatiCurve> {
  /** "HH" for hourly data sources, any other value for those with quarters of an hour. Both are shown by the hour. */
  readonly tipoFrazionamento = input('HH');

  /**
   * A getter, because the input has no bound value yet while fields are set up. "HH" gives
   * `MisureHH`; anything else, even an empty text, gives `MisureQ`.
   */
  protected get settings() {
    const tipoMisura = this.tipoFrazionamento() === 'HH' ? TipoMisura.MisureHH : TipoMisura.MisureQ;
    return { service: this.service, tipoMisura, limit: 6, formats: [IN_ROWS, IN_COLUMNS] };
  }

  /**
   * Injected once in a field, since the getter may run where `inject` isn't allowed.
   */
  private readonly service = inject(DatiCurveService);

  /**
   * `IN_COLUMNS` gives true; `IN_ROWS` and any other text give false.
   */
  protected override layoutOf(format: string) {
    return { exportInColumn: format === IN_COLUMNS };
  }
}
