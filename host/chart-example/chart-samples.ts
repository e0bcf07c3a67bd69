import type { SeriesOptionsType } from 'highcharts';
import { ChartBuilder, ChartType, HcSerie, HighchartOptions, VALUES } from '@vesk-common-root/public-api';

interface Month {
  month: Date;
  [value: string]: number | Date;
}

const HOUR = 3_600_000;
const color = (place: string) => `var(--app-data-${place})`;
const monthName = ({ month }: Month) => VALUES.month.transform(month);

/** Time bands in one column a month, with their sum as a line. */
export class ElectricityChart extends ChartBuilder<Month> {
  override type = ChartType.StackedColumn;
  override title = 'Consumi fatturati energia elettrica (kWh)';
  override columnLabel = monthName;
  override series: HcSerie<Month>[] = [
    { type: 'column', prop: 'f0', name: 'F0 (kWh)', color: color('a-0') },
    { type: 'column', prop: 'f1', name: 'F1 (kWh)', color: color('a-2') },
    { type: 'column', prop: 'f2', name: 'F2 (kWh)', color: color('a-4') },
    { type: 'column', prop: 'f3', name: 'F3 (kWh)', color: color('a-6') },
    {
      type: 'spline',
      prop: 'tot',
      name: 'Totale (kWh)',
      color: color('c-0'),
      zIndex: 1,
      marker: { fillColor: 'lightgrey' },
    },
  ];
  override values = [
    [68, 53, 66],
    [77, 59, 77],
    [95, 70, 95],
    [104, 74, 98],
    [86, 67, 82],
  ].map(([f1, f2, f3], index) => ({
    month: new Date(2025, 9 + index),
    f0: 0,
    f1,
    f2,
    f3,
    tot: f1 + f2 + f3,
  }));
}

/** Columns side by side, of which the first two wait in the legend. */
export class GasChart extends ChartBuilder<Month> {
  override type = ChartType.BasicColumn;
  override title = 'Consumi fatturati gas';
  override columnLabel = monthName;
  override series: HcSerie<Month>[] = [
    { type: 'column', prop: 'pcs', name: 'PCS', color: color('a-0'), visible: false },
    { type: 'column', prop: 'gj', name: 'Prelievi GJ', color: color('b-0'), visible: false },
    { type: 'column', prop: 'smc', name: 'Prelievi Smc', color: color('c-0') },
  ];
  override values = [1170, 1134, 1032, 867, 651, 396, 120, 241, 510, 750, 945, 1084].map((smc, index) => ({
    month: new Date(2025, index),
    pcs: 38.5,
    gj: smc * 0.0385,
    smc,
  }));
}

/** A line, as drawn for an index. */
export class IndexChart extends ChartBuilder<Month> {
  override type = ChartType.BasicColumn;
  override columnLabel = monthName;
  override series: HcSerie<Month>[] = [
    { type: 'line', prop: 'value', name: 'Prezzo medio', marker: { fillColor: 'lightgrey' } },
  ];
  override values = [143.1, 150.4, 120.6, 99.9, 93.6, 111.8].map((value, index) => ({
    month: new Date(2025, index),
    value,
  }));
}

/** Hours of some weeks, with the choice of a period where there is room for it. */
export class CurvesChart extends HighchartOptions {
  override title = { text: 'Misure (kWh)' };
  override chart = { height: 500 };
  override tooltip = { pointFormat: '{series.name}: <strong>{point.y} kWh</strong>' };
  readonly time = { timezone: undefined };
  readonly rangeSelector = {
    verticalAlign: 'bottom' as const,
    buttonPosition: { align: 'right' as const },
    inputPosition: { align: 'left' as const },
    inputBoxWidth: 150,
    inputDateFormat: '%G',
    buttons: [
      { type: 'day' as const, count: 1, text: '1gg' },
      { type: 'day' as const, count: 7, text: '7gg' },
      { type: 'all' as const, text: '100%' },
    ],
  };
  override series: SeriesOptionsType[] = [
    { type: 'line', name: 'IT001E48271635', color: color('a-0'), data: curve(22, 46) },
    { type: 'line', name: 'IT001E48300452', color: color('a-6'), data: curve(11, 14) },
  ];
}

/** More by day, and less at weekends. */
function curve(least: number, more: number): [number, number][] {
  const start = new Date(2026, 1, 1).getTime();
  return Array.from({ length: 24 * 39 }, (_, hour) => {
    const isWorkday = ![0, 6].includes(new Date(start + hour * HOUR).getDay());
    const daylight = Math.max(0, Math.sin((((hour % 24) - 7) / 11) * Math.PI));
    return [start + hour * HOUR, Math.round(least + (isWorkday ? more * daylight : 0) + 2 * Math.sin(hour))];
  });
}
