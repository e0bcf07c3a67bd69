import { ChartOptionsFactory } from './chart-options-factory';
import { ChartType } from './models/chart-type';
import { ColumnLabel, HcSerie, HighchartOptions } from './models/highchart-options';

/** Base of column charts. A subclass describes the series; the screen sets `values` after each load. */
export class ChartBuilder<T extends object = Record<string, unknown>> {
  type!: ChartType;
  title?: string;
  /** Null keeps the title of the preset. */
  xAxisTitle?: string | null;
  yAxisTitle?: string | null;
  columnLabel?: ColumnLabel<T>;
  series: HcSerie<T>[] = [];
  values: readonly T[] = [];

  private readonly factory = new ChartOptionsFactory();

  /** Builds new options at each call. */
  getOptions(): HighchartOptions<T> {
    const options = this.factory.getChartOptions<T>(this.type);
    if (!options) {
      throw new Error(`No preset for charts of the type ${ChartType[this.type]}`);
    }
    if (this.xAxisTitle !== null) {
      options.setXAxisTitle(this.xAxisTitle);
    }
    if (this.yAxisTitle !== null) {
      options.setYAxisTitle(this.yAxisTitle);
    }
    options.columnLabel = this.columnLabel;
    options.setTitle(this.title);
    options.setSeries(this.series);
    options.setValues(this.values);
    return options;
  }
}
