import type {
  Options,
  PatternObject,
  SeriesColumnOptions,
  SeriesLineOptions,
  SeriesSplineOptions,
} from 'highcharts';

type DrawnSeries = SeriesColumnOptions | SeriesLineOptions | SeriesSplineOptions;

/**
 * Makes series known by more than their colours, because not everybody can tell these apart: in a stack the first, third
 * and fifth series are hatched, and every second line is dashed.
 */
export function markSeries(options: Options): Options {
  const isStack = Boolean(options.plotOptions?.column?.stacking);
  let columns = 0;
  let lines = 0;
  const series = (options.series as DrawnSeries[] | undefined)?.map((one): DrawnSeries => {
    if (one.type === 'column' && isStack && typeof one.color === 'string') {
      return columns++ % 2 === 0 ? { ...one, color: hatched(one.color) } : one;
    }
    const isLine = one.type === 'line' || one.type === 'spline';
    return isLine && lines++ % 2 === 1 ? { ...one, dashStyle: 'ShortDash' } : one;
  });
  return series ? { ...options, series } : options;
}

const hatched = (color: string): PatternObject => ({
  pattern: {
    path: { d: 'M 0 8 L 8 0 M -2 2 L 2 -2 M 6 10 L 10 6', strokeWidth: 1.6 },
    color: 'color-mix(in srgb, var(--mat-sys-surface) 60%, transparent)',
    backgroundColor: color,
    width: 8,
    height: 8,
  },
});
