import type { Axis, Chart, Series } from 'highcharts';
import { VALUES } from '@vesk-common/pipes';

/** Members that Highcharts doesn't declare. */
interface SeriesExtras {
  getColumn(name: 'y'): ArrayLike<unknown>;
  options: { isInternal?: boolean };
}

const extrasOf = (series: Series) => series as unknown as SeriesExtras;

/**
 * Describes a chart for screen readers: its period, and the least and greatest value of each series. By itself
 * Highcharts would only count values and axes, also those of the navigator.
 */
export function describeChart(chart: Chart): string {
  const ranges = chart.series
    .filter((series) => series.visible && !extrasOf(series).options.isInternal)
    .flatMap((series) => rangeOf(series) ?? []);
  const lines = ranges.length ? [periodOf(chart.xAxis[0]), ...ranges] : [chart.options.lang?.noData];
  return [chart.options.title?.text, ...lines].map((line) => (line ? `<p>${line}</p>` : '')).join('');
}

function rangeOf(series: Series): string | undefined {
  const values = Array.from(extrasOf(series).getColumn('y')).filter((value) => typeof value === 'number');
  if (!values.length) {
    return undefined;
  }
  const [least, most] = [Math.min, Math.max].map((extreme) =>
    VALUES.reading.transform(values.reduce((a, b) => extreme(a, b))),
  );
  return least === most ? `${series.name}: ${least}.` : `${series.name}: da ${least} a ${most}.`;
}

function periodOf(axis?: Axis): string | undefined {
  const { dataMin, dataMax } = axis?.getExtremes() ?? {};
  if (!axis || typeof dataMin !== 'number' || typeof dataMax !== 'number') {
    return undefined;
  }
  const write = (place: number) =>
    axis.options.type === 'datetime'
      ? axis.chart.time.dateFormat('%e %B %Y', place)
      : axis.categories?.[place];
  const [first, last] = [write(dataMin), write(dataMax)];
  return first === last ? first : `Da ${first} a ${last}.`;
}
