import { MediaMatcher } from '@angular/cdk/layout';
import { DOCUMENT, Injectable, inject } from '@angular/core';
import type {
  Chart,
  ChartCallbackFunction,
  EventOptionsObject,
  Options,
  PlotColumnOptions,
  Series,
  Time,
} from 'highcharts';
import Highcharts from 'highcharts/esm/highstock.js';
import 'highcharts/esm/modules/accessibility.js';
import 'highcharts/esm/modules/drag-panes.js';
import 'highcharts/esm/modules/no-data-to-display.js';
import 'highcharts/esm/modules/pattern-fill.js';
import { CHART_LOOK, withStockLook } from './chart-look';
import { markLoneValues, markSeries } from './chart-marks';
import { thinLines } from './chart-thinning';
import { HIGHCHARTS_DEFAULT_OPTIONS } from './highcharts-options';

/** Where a column stands, seen from the middle of its category. */
interface ColumnMetrics {
  offset: number;
  paddedWidth: number;
  width: number;
}
/** What the kit doesn't declare of itself. */
interface ColumnKit {
  seriesTypes: { column: { prototype: { getColumnMetrics(this: Series): ColumnMetrics } } };
}
interface ResponsiveChart extends Chart {
  setResponsive(redraw: boolean): void;
}
type DrawMasks = (min: unknown, max: unknown, ...rest: unknown[]) => void;

/**
 * Prepares the charting kit once for the whole app. Import this file only where a chart is drawn, through
 * `import()`: the kit comes with it.
 */
@Injectable({ providedIn: 'root' })
export class HighchartsService {
  readonly instance = {
    ...Highcharts,
    stockChart: (element: HTMLElement, options: Options, callback?: ChartCallbackFunction) =>
      Highcharts.stockChart(element, withStockLook(options), callback),
  };

  constructor() {
    addMoments();
    Highcharts.setOptions(HIGHCHARTS_DEFAULT_OPTIONS);
    Highcharts.setOptions(CHART_LOOK);
    Highcharts.setOptions({ colors: themeColors(inject(DOCUMENT)) });
    if (inject(MediaMatcher).matchMedia('(prefers-reduced-motion: reduce)').matches) {
      Highcharts.setOptions({ chart: { animation: false }, plotOptions: { series: { animation: false } } });
    }
    markSeries(Highcharts);
    markLoneValues(Highcharts);
    thinLines(Highcharts);
    keepColumnsTogether();
    followRulesAtOnce();
    skipUnknownMasks();
  }
}

/**
 * %G is a moment as it stands in the boxes of a range selector. The kit makes fields of the browser's own of boxes with
 * formats that it knows: they read as the phone's language wants it, and have no room.
 */
function addMoments(): void {
  Highcharts.dateFormats = {
    ...Highcharts.dateFormats,
    G(this: Time, timestamp) {
      return this.dateFormat('%d/%m/%Y %H:%M:%S', timestamp);
    },
  };
}

/** Plain ones: series of many points are drawn by a part of the kit that can't read the theme's variables. */
function themeColors({ documentElement }: Document): string[] | undefined {
  const theme = getComputedStyle(documentElement);
  const colors = Array.from({ length: 7 }, (_, place) => theme.getPropertyValue(`--app-data-a-${place}`));
  return colors.every(Boolean) ? colors : undefined;
}

/** The kit spreads the columns of a category over all of its width, even where they are as wide as they may be. */
function keepColumnsTogether(): void {
  const { prototype } = (Highcharts as unknown as ColumnKit).seriesTypes.column;
  const getColumnMetrics = prototype.getColumnMetrics;
  prototype.getColumnMetrics = function () {
    const metrics = getColumnMetrics.call(this);
    const { offset, paddedWidth, width } = metrics;
    const { pointPadding = 0 } = this.options as PlotColumnOptions;
    const room = Math.min(paddedWidth, width / (1 - 2 * pointPadding));
    const middle = ((offset + width / 2) * room) / paddedWidth;
    return Object.assign(metrics, { offset: middle - width / 2, paddedWidth: room });
  };
}

/** The kit draws all of a chart before it follows the rules for small ones, and then the whole chart again. */
function followRulesAtOnce(): void {
  const beforeItsParts = { order: 0 } as EventOptionsObject;
  const follow = function (this: Chart) {
    (this as ResponsiveChart).setResponsive(false);
  };
  Highcharts.addEvent(Highcharts.Chart, 'afterGetContainer', follow, beforeItsParts);
}

/** The kit draws the navigator's masks even before it knows the zoomed range, and fails. */
function skipUnknownMasks(): void {
  const { prototype } = (Highcharts as unknown as { Navigator: { prototype: { drawMasks: DrawMasks } } })
    .Navigator;
  const drawMasks = prototype.drawMasks;
  prototype.drawMasks = function (min, max, ...rest) {
    if (Highcharts.isNumber(min) && Highcharts.isNumber(max)) {
      drawMasks.call(this, min, max, ...rest);
    }
  };
}
