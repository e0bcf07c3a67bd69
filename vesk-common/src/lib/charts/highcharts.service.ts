import { MediaMatcher } from '@angular/cdk/layout';
import { DOCUMENT, Injectable, inject } from '@angular/core';
import type {
  Chart,
  ChartCallbackFunction,
  EventOptionsObject,
  Options,
  PlotColumnOptions,
  Series,
} from 'highcharts';
import Highcharts from 'highcharts/esm/highcharts.js';
import 'highcharts/esm/modules/accessibility.js';
import 'highcharts/esm/modules/no-data-to-display.js';
import 'highcharts/esm/modules/pattern-fill.js';
import { CHART_LOOK, withStockLook } from './chart-look';
import { markLoneValues, markSeries } from './chart-marks';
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
interface SpokenChart extends Chart {
  renderTo?: HTMLElement;
  updateA11yEnabled(): void;
}

/**
 * Prepares the charting kit once for the whole app. Import this file only where a chart is drawn, through
 * `import()`: the kit comes with it.
 */
@Injectable({ providedIn: 'root' })
export class HighchartsService {
  readonly instance = {
    ...Highcharts,
    /** Needs `stock-charts`. */
    stockChart: (element: HTMLElement, options: Options, callback?: ChartCallbackFunction) =>
      Highcharts.stockChart(element, withStockLook(options), callback),
  };

  constructor() {
    setDefaults();
    Highcharts.setOptions({ colors: themeColors(inject(DOCUMENT)) });
    if (inject(MediaMatcher).matchMedia('(prefers-reduced-motion: reduce)').matches) {
      Highcharts.setOptions({ chart: { animation: false }, plotOptions: { series: { animation: false } } });
    }
    markSeries(Highcharts);
    markLoneValues(Highcharts);
    keepColumnsTogether();
    followRulesAtOnce();
    describeLater();
  }
}

/** Again where a part of the kit comes later and brings defaults of its own. */
export function setDefaults(): void {
  Highcharts.setOptions(HIGHCHARTS_DEFAULT_OPTIONS);
  Highcharts.setOptions(CHART_LOOK);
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

/** What screen readers need of a chart is made in a task of its own, once the chart can be seen. */
function describeLater(): void {
  const prototype = Highcharts.Chart.prototype as SpokenChart;
  const describe = prototype.updateA11yEnabled;
  prototype.updateA11yEnabled = function () {
    setTimeout(() => {
      if (this.renderTo) {
        describe.call(this);
        Highcharts.fireEvent(this, 'render');
      }
    });
  };
}
