import type { Time } from 'highcharts';
import Highcharts from 'highcharts/esm/highcharts.js';
import 'highcharts/esm/modules/stock.js';
import 'highcharts/esm/modules/drag-panes.js';
import { thinLines } from './chart-thinning';
import { setDefaults } from './highcharts.service';

type DrawMasks = (min: unknown, max: unknown, ...rest: unknown[]) => void;

// The part of the kit for charts of long periods, which weighs as much as half of the rest.
addMoments();
setDefaults();
thinLines(Highcharts);
skipUnknownMasks();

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
