import type { Axis, Chart, Series, Time } from 'highcharts';
import Highcharts from 'highcharts/esm/highcharts.js';
import 'highcharts/esm/modules/stock.js';
import 'highcharts/esm/modules/drag-panes.js';
import { dropPoints, thinLines } from './chart-thinning';
import { setDefaults } from './highcharts.service';

/** What the kit doesn't declare of itself. */
interface DrawnSeries extends Series {
  options: Series['options'] & { isInternal?: boolean };
  xAxis: Axis & Record<(typeof PLACE)[number], number>;
  yAxis: DrawnSeries['xAxis'];
  isDirty: boolean;
  isDirtyData: boolean;
  drawnAt?: string;
  redraw(): void;
}
interface DrawnChart extends Chart {
  series: DrawnSeries[];
  renderSeries(): void;
}
type DrawMasks = (min: unknown, max: unknown, ...rest: unknown[]) => void;

const PLACE = ['min', 'max', 'len', 'left', 'top'] as const;

// The part of the kit for charts of long periods, which weighs as much as half of the rest.
addMoments();
setDefaults();
thinLines(Highcharts);
dropPoints(Highcharts);
skipUnknownMasks();
drawStripApart();
leaveZoomWithoutButtons();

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

/**
 * The lines in the strip below a chart are drawn in a task of their own, and again only once they have changed: a zoom
 * leaves them as they are.
 */
function drawStripApart(): void {
  const series = Highcharts.Series.prototype as DrawnSeries;
  const chart = Highcharts.Chart.prototype as DrawnChart;
  const { redraw } = series;
  series.redraw = function () {
    if (!this.options.isInternal) {
      redraw.call(this);
      return;
    }
    const place = [this.xAxis, this.yAxis].flatMap((axis) => PLACE.map((name) => axis[name])).join();
    if (this.isDirty || this.isDirtyData || this.drawnAt !== place) {
      this.drawnAt = place;
      setTimeout(() => this.chart && redraw.call(this));
    }
  };
  const { renderSeries } = chart;
  chart.renderSeries = function () {
    const all = this.series;
    this.series = all.filter(({ options }) => !options.isInternal);
    renderSeries.call(this);
    this.series = all;
    all.filter(({ options }) => options.isInternal).forEach((one) => one.redraw());
  };
}

/** A window that got narrower has no room to choose a period: nobody could leave the one that was chosen. */
function leaveZoomWithoutButtons(): void {
  Highcharts.addEvent(Highcharts.Chart, 'endResize', function (this: Chart) {
    const [axis] = this.xAxis;
    if (axis?.getExtremes().userMin !== undefined && !this.options.rangeSelector?.enabled) {
      axis.setExtremes();
    }
  });
}
