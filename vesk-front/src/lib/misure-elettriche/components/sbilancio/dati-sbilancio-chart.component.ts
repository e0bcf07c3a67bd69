import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { YAxisOptions } from 'highcharts';
import { SbilancioSerie } from '@vesk-common/misure-elettriche';
import { LoadedValue, LoadedInput } from '@vesk-common/loading/follow-selection';
import { DataColorPaletteService } from '@vesk-front/charts/services/data-color-palette.service';
import { DatiSbilancio, asMisure, firstPoint } from '../../models/misure';
import { hourlyPoints } from '../frame/hours';
import { HourlySeries, MisureStockOptions, UPPER_AXIS } from '../frame/misure-chart-options';
import { MisureChartComponent } from '../frame/misure-chart.component';

/** Energy above, the difference from the forecast in percent below. */
export class ChartConfigurationAdvSbilancio extends MisureStockOptions {
  override yAxis: YAxisOptions[] = [UPPER_AXIS, { top: '60%', height: '40%', offset: 0, startOnTick: false }];

  constructor(palettes: DataColorPaletteService, data?: DatiSbilancio) {
    const line = (id: SbilancioSerie, name: string, ...color: [string, number, number]): HourlySeries => ({
      type: 'line',
      id,
      name,
      color: palettes.getSerieColor(...color) ?? undefined,
      data: hourlyPoints(firstPoint(data), (day) => day[id]),
    });
    super(Boolean(data), [
      line(SbilancioSerie.Attiva, 'kWh misurati', 'a', 2, 0),
      line(SbilancioSerie.Previsioning, 'kWh stimati', 'a', 2, 1),
      line(SbilancioSerie.Sbilancio, 'Sbilancio kWh', 'b', 2, 1),
      { ...line(SbilancioSerie.SbilancioPerc, 'Sbilancio %', 'c', 1, 0), yAxis: 1 },
    ]);
  }
}

/** The chart of measured and expected energy. */
@Component({
  selector: 'zel-dati-sbilancio-chart, [zel-dati-sbilancio-chart]',
  imports: [MisureChartComponent],
  template: '<zel-misure-chart label="Sbilancio" [of]="misure$()" [options]="options()" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DatiSbilancioChartComponent {
  readonly misure$ = input.required<LoadedValue<DatiSbilancio>, LoadedInput<DatiSbilancio>>({
    transform: asMisure(),
  });

  private readonly palettes = inject(DataColorPaletteService);
  protected readonly options = computed(
    () => new ChartConfigurationAdvSbilancio(this.palettes, this.misure$().value()),
  );
}
