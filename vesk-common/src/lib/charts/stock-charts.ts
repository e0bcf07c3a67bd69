import type { Chart, Time } from 'highcharts';
import Highcharts from 'highcharts/esm/highcharts.js';
import 'highcharts/esm/modules/stock.js';
import 'highcharts/esm/modules/drag-panes.js';
import { thinLines } from './chart-thinning';
import { setDefaults } from './highcharts.service';

type DrawMasks = (min: unknown, max: unknown, ...rest: unknown[]) => void;
interface RangeSelector {
  maxButtonWidth: unknown;
  destroy(): void;
}

// A file of its own, because the module for stock charts is large and only charts of long periods need it.
addMoments();
setDefaults();
thinLines(Highcharts);
skipUnknownMasks();
keepButtonWidth();
keepWayOutOfZoom();

/**
 * Adds the format %G, a date with its time, for the date boxes of a range selector. For its own formats Highcharts uses
 * date fields of the browser, which follow the phone's language and are too wide.
 */
function addMoments(): void {
  Highcharts.dateFormats = {
    ...Highcharts.dateFormats,
    G(this: Time, timestamp) {
      return this.dateFormat('%d/%m/%Y %H:%M:%S', timestamp);
    },
  };
}

/**
 * Draws the navigator's masks only once the zoomed range is known, because Highcharts fails before. After an update of
 * Highcharts, check that a stock chart without data still opens: `drawMasks` is not documented.
 */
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
 * Keeps the function `maxButtonWidth` when a range selector is updated. Highcharts 12.6 deletes it and fails at the next
 * update, so a chart that gets narrower again would stay wide. After an update of Highcharts, remove this if the journey
 * that turns a tablet passes without it.
 */
function keepButtonWidth(): void {
  const { prototype } = (Highcharts as unknown as { RangeSelector: { prototype: RangeSelector } })
    .RangeSelector;
  const destroy = prototype.destroy;
  prototype.destroy = function () {
    const { maxButtonWidth } = this;
    destroy.call(this);
    this.maxButtonWidth = maxButtonWidth;
  };
}

/**
 * A narrow chart has no buttons to choose a period. If the chart is zoomed in when the window gets narrower, the button
 * "Annulla zoom" leads back to the whole period.
 */
function keepWayOutOfZoom(): void {
  Highcharts.addEvent(Highcharts.Chart, 'endResize', function (this: Chart) {
    const extremes = this.xAxis[0]?.getExtremes();
    const isZoomed = extremes && (extremes.min > extremes.dataMin || extremes.max < extremes.dataMax);
    const hasButton = this.container.querySelector('.highcharts-reset-zoom');
    if (isZoomed && !hasButton && !this.options.rangeSelector?.enabled) {
      this.showResetZoom();
    }
  });
}
