/*
 * Draws one withdrawal point's hourly energy and power factor as a stock chart. The component
 * builds new options whenever the measures or the limits change, and passes them with the loading
 * state to the shared chart component. The options class makes the series first and the two axes
 * afterwards, and the series refer to the axes by position.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { YAxisOptions } from 'highcharts';
import { CosPhiSerie } from '@vesk-common/misure-elettriche';
import { LoadedValue, LoadedInput } from '@vesk-common/loading/follow-selection';
import { DataColorPaletteService, rgbToRgba } from '@vesk-front/charts/services/data-color-palette.service';
import { DatiCosPhi, asMisure, firstPoint } from '../../models/misure';
import { hourlyPoints } from '../frame/hours';
import { MisureStockOptions, UPPER_AXIS, fadingFill } from '../frame/misure-chart-options';
import { MisureChartComponent } from '../frame/misure-chart.component';

const WARNING = 'rgb(225, 0, 0)';

/** Energy above, power factor below. The ranges that cost more are red. */
export class ChartConfigurationAdvCosPhi extends MisureStockOptions {
  /**
   * Position 0 is the energy axis, which series use by default; position 1 is the power factor,
   * chosen with `yAxis: 1`.
   */
  override yAxis: YAxisOptions[];

  constructor(palettes: DataColorPaletteService, soglie: readonly number[], data?: DatiCosPhi) {
    const color = (...place: [string, number, number]) => palettes.getSerieColor(...place) ?? '';
    // Only the first point in the data is drawn. The key picks one of its three hourly series.
    const points = (key: CosPhiSerie) => hourlyPoints(firstPoint(data), (day) => day[key]);
    const cosPhi = color('c', 1, 0);
    super(Boolean(data), [
      {
        type: 'line',
        id: CosPhiSerie.Att,
        name: 'kWh',
        color: color('a', 1, 0),
        data: points(CosPhiSerie.Att),
      },
      {
        type: 'line',
        id: CosPhiSerie.Rea,
        name: 'kVarh',
        color: color('b', 2, 1),
        data: points(CosPhiSerie.Rea),
      },
      {
        type: 'area',
        id: CosPhiSerie.Cos,
        name: 'Cos φ',
        yAxis: 1,
        step: 'left',
        marker: { enabled: false },
        color: cosPhi,
        fillColor: fadingFill(cosPhi),
        data: points(CosPhiSerie.Cos),
      },
    ]);
    // Each limit gives a line and a band that starts at 0, so bands overlap. With limits 0.95 and
    // 0.9, a value of 0.92 lies in one band and 0.85 in both, where the red is stronger: about 29%
    // instead of 16%.
    this.yAxis = [
      UPPER_AXIS,
      {
        top: '60%',
        height: '40%',
        offset: 0,
        startOnTick: false,
        max: 1,
        labels: { format: '{value:,.2f}' },
        plotBands: soglie.map((to) => ({ from: 0, to, color: rgbToRgba(WARNING, 0.16) })),
        plotLines: soglie.map((value) => ({ value, width: 1, color: rgbToRgba(WARNING, 0.6), zIndex: 5 })),
      },
    ];
  }
}

/** The chart of hourly energy and power factor. */
@Component({
  selector: 'zel-dati-cosphi-chart, [zel-dati-cosphi-chart]',
  imports: [MisureChartComponent],
  template: '<zel-misure-chart label="Cos φ" [of]="misure$()" [options]="options()" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DatiCosPhiChartComponent {
  readonly misure$ = input.required<LoadedValue<DatiCosPhi>, LoadedInput<DatiCosPhi>>({
    transform: asMisure(),
  });
  /** Limits of the power factor, below which energy costs more. */
  readonly phiSoglie = input<readonly number[] | null>();

  private readonly palettes = inject(DataColorPaletteService);
  /**
   * Without limits the chart has no red bands, and without measures its options are still built,
   * from undefined data.
   */
  protected readonly options = computed(
    () => new ChartConfigurationAdvCosPhi(this.palettes, this.phiSoglie() ?? [], this.misure$().value()),
  );
}
