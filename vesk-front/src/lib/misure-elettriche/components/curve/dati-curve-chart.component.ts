/*
 * Draws the hourly energy of several withdrawal points, one line each, from a record keyed by
 * point code. Each new value of the measures leads to a new options object, which the shared chart
 * component shows together with the loading state.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { LoadedValue, LoadedInput } from '@vesk-common/loading/follow-selection';
import { DataColorPaletteService } from '@vesk-front/charts/services/data-color-palette.service';
import { DatiCurve, asMisure } from '../../models/misure';
import { hourlyPoints } from '../frame/hours';
import { ENERGY_AXIS, MisureStockOptions } from '../frame/misure-chart-options';
import { MisureChartComponent } from '../frame/misure-chart.component';

/** A line for each withdrawal point. */
export class ChartConfigurationAdvMisure extends MisureStockOptions {
  /**
   * These fields are set after the base constructor has returned, so that constructor can't see
   * them.
   */
  override title = { text: 'Misure (kWh)' };
  override tooltip = { pointFormat: '{series.name}: <strong>{point.y} kWh</strong><br/>' };
  override yAxis = ENERGY_AXIS;

  constructor(palettes: DataColorPaletteService, data?: DatiCurve) {
    // Missing data gives no lines, while a point with null days keeps an empty one. Colors depend
    // on the number of points as well as the position, so adding a point can change the color of
    // the others.
    super(
      Boolean(data),
      Object.entries(data ?? {}).map(([pod, days], index, all) => ({
        type: 'line',
        name: pod,
        color: palettes.getSerieColor('a', all.length, index) ?? undefined,
        data: hourlyPoints(days ?? [], ({ measures }) => measures),
      })),
    );
  }
}

/** The chart of hourly energy. */
@Component({
  selector: 'zel-dati-curve-chart, [zel-dati-curve-chart]',
  imports: [MisureChartComponent],
  template: '<zel-misure-chart [of]="misureCurve$()" [options]="options()" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DatiCurveChartComponent {
  readonly misureCurve$ = input.required<LoadedValue<DatiCurve>, LoadedInput<DatiCurve>>({
    transform: asMisure(),
  });

  private readonly palettes = inject(DataColorPaletteService);
  protected readonly options = computed(
    () => new ChartConfigurationAdvMisure(this.palettes, this.misureCurve$().value()),
  );
}
