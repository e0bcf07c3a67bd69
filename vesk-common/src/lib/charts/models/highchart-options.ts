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

/** One series of a chart whose values come as records, one for each category. */
export interface HcSerie<T = Record<string, unknown>> {
  type: 'column' | 'line' | 'spline';
  /** The field of the records that it shows. */
  prop: keyof T & string;
  name: string;
  marker?: PointMarkerOptionsObject;
  color?: string;
  zIndex?: number;
  /** False: not drawn until the customer asks for it in the legend. */
  visible?: boolean;
}

/** Names the categories: all alike, or each by its record. */
export type ColumnLabel<T> = string | ((record: T) => string | null);

/** A series as `addSerie` leaves it. The charting kit lets `prop` ride along. */
type FilledSerie<T> = HcSerie<T> & { data: unknown[] | null };

/** What the chart host draws. It also knows how to fill itself from records. */
export class HighchartOptions<T extends object = Record<string, unknown>> {
  /** On small screens there is no room to choose a period. */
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
    const serie: FilledSerie<T> = { type, prop, name, marker, color, zIndex, visible, data: null };
    this.series = [...(this.series ?? []), serie as SeriesOptionsType];
  }

  /** The last one first. */
  getSeriesWithData(): SeriesOptionsType[] {
    return [...(this.series ?? [])].reverse();
  }

  setColumnValues(columnIndex: number, record: T): void {
    for (const serie of this.getSeriesWithData() as FilledSerie<T>[]) {
      serie.data ??= [];
      serie.data[columnIndex] = record[serie.prop];
    }
  }

  setColumnLabel(columnIndex: number, record: T): void {
    const label = typeof this.columnLabel === 'function' ? this.columnLabel(record) : this.columnLabel;
    this.xAxis ??= {};
    this.xAxis.categories ??= [];
    this.xAxis.categories[columnIndex] = label as string;
  }
}
