import type {
  ChartOptions,
  LangOptions,
  PlotOptions,
  PointMarkerOptionsObject,
  ResponsiveOptions,
  SeriesOptionsType,
  TitleOptions,
  TooltipOptions,
  XAxisOptions,
  YAxisOptions,
} from 'highcharts';

/** A series that reads its values from records. Each record is a category. */
export interface HcSerie<T = Record<string, unknown>> {
  type: 'column' | 'line' | 'spline';
  /** The field of the records to show. */
  prop: keyof T & string;
  name: string;
  marker?: PointMarkerOptionsObject;
  color?: string;
  zIndex?: number;
  /** False hides the series until the customer chooses it in the legend. */
  visible?: boolean;
}

/** The name of all categories, or a function that names the category of a record. */
export type ColumnLabel<T> = string | ((record: T) => string | null);

/** A series with its data. Highcharts ignores `prop`. */
type FilledSerie<T> = HcSerie<T> & { data: unknown[] | null };

/** Highcharts options that can be filled from records. `qor-chart` draws them. */
export class HighchartOptions<T extends object = Record<string, unknown>> {
  /** Hides the choice of a period on narrow charts, because it has no room there. */
  responsive: ResponsiveOptions = {
    rules: [
      {
        condition: { maxWidth: 1000 },
        chartOptions: { rangeSelector: { enabled: false }, navigator: { enabled: false } },
      },
    ],
  };
  chart?: ChartOptions;
  lang?: LangOptions;
  title?: TitleOptions;
  xAxis?: XAxisOptions;
  yAxis?: YAxisOptions | YAxisOptions[];
  tooltip?: TooltipOptions;
  plotOptions?: PlotOptions;
  series?: SeriesOptionsType[];
  margin?: number;
  columnLabel?: ColumnLabel<T>;

  setValues(columns: readonly T[]): void {
    columns.forEach((record, index) => {
      this.setColumnLabel(index, record);
      this.setColumnValues(index, record);
    });
  }

  setTitle(text?: string): void {
    this.title = { text };
  }

  setXAxisTitle(text?: string): void {
    this.xAxis = { ...this.xAxis, title: { text } };
  }

  setYAxisTitle(text?: string): void {
    this.yAxis = { ...this.yAxis, title: { text } };
  }

  setSeries(series: readonly HcSerie<T>[]): void {
    this.series = [];
    series.forEach((serie) => this.addSerie(serie));
  }

  addSerie({ type, prop, name, marker = {}, color, zIndex, visible }: HcSerie<T>): void {
    const serie: FilledSerie<T> = { type, prop, name, marker, color, zIndex, visible, data: [] };
    this.series = [...(this.series ?? []), serie as SeriesOptionsType];
  }

  /** In reverse order. */
  getSeriesWithData(): SeriesOptionsType[] {
    return [...(this.series ?? [])].reverse();
  }

  setColumnValues(columnIndex: number, record: T): void {
    for (const serie of this.getSeriesWithData() as FilledSerie<T>[]) {
      serie.data ??= [];
      // Highcharts fails if the first value is undefined.
      serie.data[columnIndex] = record[serie.prop] ?? null;
    }
  }

  setColumnLabel(columnIndex: number, record: T): void {
    const label = typeof this.columnLabel === 'function' ? this.columnLabel(record) : this.columnLabel;
    this.xAxis ??= {};
    this.xAxis.categories ??= [];
    this.xAxis.categories[columnIndex] = label as string;
  }
}
