import type { XAxisOptions } from 'highcharts';
import { VALUES } from '@vesk-common/pipes';
import { ChartType } from './models/chart-type';
import { HighchartOptions } from './models/highchart-options';

/** Presets for the kinds of charts. Bars have none. */
export class ChartOptionsFactory {
  getChartOptions<T extends object>(chartType: ChartType): HighchartOptions<T> | null {
    switch (chartType) {
      case ChartType.StackedColumn:
        return Object.assign(new HighchartOptions<T>(), stackedColumn());
      case ChartType.BasicColumn:
        return Object.assign(new HighchartOptions<T>(), basicColumn());
      default:
        return null;
    }
  }
}

/** Names such as "marzo 2024" wrap if a column is too narrow for one line. */
const wrappedNames = (): XAxisOptions => ({
  categories: [],
  labels: { overflow: 'allow', style: { whiteSpace: 'normal' } },
});

/** All columns of a category in one stack. Each series has its own type, so that a line can be drawn over them. */
const stackedColumn = (): Partial<HighchartOptions> => ({
  chart: {},
  xAxis: wrappedNames(),
  yAxis: { softMin: 0, title: { text: '' } },
  tooltip: {
    shared: false,
    useHTML: true,
    formatter() {
      const { category, series, y } = this;
      return `<span style="font-size: 0.75rem">${category}</span><br>${series.name}: <b>${VALUES.energy.transform(y)}</b>`;
    },
  },
  plotOptions: {
    spline: { lineWidth: 4, states: { hover: { lineWidth: 5 } } },
    column: { stacking: 'normal' },
  },
  margin: 0,
  series: [],
});

/** The columns of a category side by side. */
const basicColumn = (): Partial<HighchartOptions> => ({
  chart: { type: 'column', style: { fontFamily: '' } },
  title: { text: '' },
  xAxis: wrappedNames(),
  yAxis: { softMin: 0, title: { text: '' } },
  tooltip: {
    shared: true,
    useHTML: true,
    headerFormat: '<span style="font-size: 0.75rem">{point.key}</span><table>',
    pointFormat:
      '<tr><td style="color: {series.color}; padding: 0">{series.name}: </td>' +
      '<td style="padding: 0"><b>{point.y:,.1f}</b></td></tr>',
    footerFormat: '',
  },
  plotOptions: { column: { pointPadding: 0.2, borderWidth: 0 } },
  series: [],
});
