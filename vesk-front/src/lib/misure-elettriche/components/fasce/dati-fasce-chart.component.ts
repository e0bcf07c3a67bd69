/*
 * Draws one withdrawal point's monthly energy, split by time bands. Measures and band types are
 * loaded separately and joined, since a month holds only the id of its type and its values by
 * position, while the names are in the type. `bandSeries` makes an active and a reactive series
 * for each band, and the constructor adds the highest power behind them. Series choose their axis
 * by position, so the order of `yAxis` must stay as it is.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { Options, SeriesColumnOptions, SeriesOptionsType, XAxisOptions, YAxisOptions } from 'highcharts';
import { toDate } from '@vesk-common/text/server-dates';
import { LoadedValue, LoadedInput, joinLoaded, loaded } from '@vesk-common/loading/follow-selection';
import { bandColors } from '@vesk-front/charts/band-colors';
import { DataColorPaletteService } from '@vesk-front/charts/services/data-color-palette.service';
import { DatiFasce, DatiFasceMese, TipoFascia, asMisure, asTipiFasce, firstPoint } from '../../models/misure';
import { MisureChartOptions, fadingFill } from '../frame/misure-chart-options';
import { MisureChartComponent } from '../frame/misure-chart.component';

/**
 * The entry with this name gets no columns, as they would repeat the energy of the bands.
 */
const TOTAL = 'Totale';

/**
 * Not rounding the ends to ticks lets two axes meet exactly at their shared edge.
 */
const energyAxis = (text: string, top: string, height: string): YAxisOptions => ({
  title: { text },
  top,
  height,
  offset: 0,
  startOnTick: false,
  endOnTick: false,
});

/** Columns of active energy upwards and reactive energy downwards, and the highest power as an area behind them. */
export class ChartConfigurationAdvFasce extends MisureChartOptions {
  /** Higher than the other charts of measures, because the names of the months may stand upright. */
  override chart: Options['chart'] = { ...this.chart, height: 546 };
  override xAxis: XAxisOptions = {
    type: 'datetime',
    crosshair: true,
    labels: { format: '{value:%b %Y}' },
    // Names each month where there is room.
    units: [['month', [1, 2, 3, 6]]],
    tickPixelInterval: 20,
  };
  /**
   * Energy fills 10% to 70% of the height and reactive energy 70% to 100%, growing downwards. The
   * power axis also ends at 70%, so its area rises from the same base line as the columns. The
   * label format leaves out the 0 of the lower axis.
   */
  override yAxis: YAxisOptions[] = [
    energyAxis('kWh', '10%', '60%'),
    // Begins at the 0 of the axis above.
    {
      ...energyAxis('kVarh', '70%', '30%'),
      reversed: true,
      tickPixelInterval: 40,
      labels: { format: '{#if value}{value:,f}{/if}' },
    },
    {
      height: '70%',
      min: 0,
      labels: { enabled: false },
      title: { text: undefined },
      gridLineWidth: 0,
      startOnTick: false,
      endOnTick: false,
    },
  ];
  override tooltip = { shared: true, xDateFormat: '%B %Y' };
  override series: SeriesOptionsType[];

  constructor(palettes: DataColorPaletteService, tipiFasce: readonly TipoFascia[], data?: DatiFasce) {
    super(Boolean(data));
    const months = firstPoint(data);
    // Types are taken in the order in which they first appear: months of types 1, 1 and 2 give two
    // groups of series. A type that isn't in `tipiFasce`, perhaps not loaded yet, gets no columns,
    // but its months still count for the power.
    const used = new Set(months.map(({ idTipoFascia }) => idTipoFascia));
    const bands = [...used].flatMap((id) => {
      const tipo = tipiFasce.find(({ idTipoFascia }) => idTipoFascia === id);
      return tipo ? bandSeries(palettes, tipo, months) : [];
    });
    const power = palettes.getSerieColor('c', 1, 0) ?? '';
    // With one type of three bands there are six band series, with legend places 0 to 5, so the
    // power gets 6 and stands last.
    this.series = [
      ...bands,
      {
        type: 'area',
        // Highcharts matches series without an id by their places.
        id: 'potMax',
        name: 'Potenza massima (kW)',
        yAxis: 2,
        zIndex: 4,
        color: power,
        fillColor: fadingFill(power),
        legendIndex: bands.length,
        data: months.map(({ month, potMax }) => [toDate(month).getTime(), potMax ?? null]),
      },
    ];
  }
}

/** The series of one type of time bands. Months of another type leave a gap. */
function bandSeries(
  palettes: DataColorPaletteService,
  { idTipoFascia, serie }: TipoFascia,
  months: readonly DatiFasceMese[],
): SeriesColumnOptions[] {
  // Positions are taken before filtering, because they also index the values of a month. For
  // ['Totale', 'F1', 'F2'] the result is [1, 'F1'] and [2, 'F2'], so F1 reads `att[1]`. Counting
  // after the filter would read the total instead.
  const bands = [...serie.entries()].filter(([, name]) => name && name !== TOTAL);
  const count = bands.length;
  // Each series has an entry for every month, so all share the same dates. A missing value becomes
  // null, a gap, while a real 0 stays 0.
  const series = (
    kind: 'att' | 'rea',
    place: number,
    own: Pick<SeriesColumnOptions, 'id' | 'name' | 'legendIndex' | 'yAxis' | 'color'>,
  ): SeriesColumnOptions => ({
    type: 'column',
    borderWidth: 0,
    zIndex: 5,
    ...own,
    data: months.map((month) => [
      toDate(month.month).getTime(),
      month.idTipoFascia === idTipoFascia ? (month[kind]?.[place] ?? null) : null,
    ]),
  });
  // `place` finds the values and forms the id, `index` sets color and legend order. For two bands
  // of type 3, the one at place 1 gets `3_1` and `R_3_1`, with legend places 0 and 2: active
  // energy comes first, then reactive.
  return bands.flatMap(([place, name], index) => {
    const colors = bandColors(palettes, name, index);
    return [
      series('att', place, {
        id: `${idTipoFascia}_${place}`,
        name: `${name} (kWh)`,
        yAxis: 0,
        legendIndex: index,
        color: colors.active,
      }),
      series('rea', place, {
        id: `R_${idTipoFascia}_${place}`,
        name: `Reattiva ${name} (kVarh)`,
        yAxis: 1,
        legendIndex: count + index,
        color: colors.reactive,
      }),
    ];
  });
}

/** The chart of monthly energy by time bands. */
@Component({
  selector: 'zel-dati-fasce-chart, [zel-dati-fasce-chart]',
  imports: [MisureChartComponent],
  template: `
    <zel-misure-chart constructorType="chart" label="Misure per fasce" [of]="data" [options]="options()" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DatiFasceChartComponent {
  readonly misure$ = input.required<LoadedValue<DatiFasce>, LoadedInput<DatiFasce>>({
    transform: asMisure(),
  });
  /**
   * The default is an empty list that counts as loaded, so a page that gives no types doesn't keep
   * the chart waiting.
   */
  readonly tipiFasce$ = input<LoadedValue<readonly TipoFascia[]>, LoadedInput<readonly TipoFascia[]>>(
    loaded([]),
    { transform: asTipiFasce() },
  );

  private readonly palettes = inject(DataColorPaletteService);
  protected readonly data = joinLoaded(this.misure$, this.tipiFasce$);
  /**
   * Until both parts have a value, the options are built without months and types.
   */
  protected readonly options = computed(() => {
    const [months, types = []] = this.data.value() ?? [];
    return new ChartConfigurationAdvFasce(this.palettes, types, months);
  });
}
