import { MediaMatcher } from '@angular/cdk/layout';
import { Injectable, inject } from '@angular/core';
import type { Chart, ChartCallbackFunction, EventOptionsObject, Options } from 'highcharts';
import Highcharts from 'highcharts/esm/highcharts.js';
import 'highcharts/esm/modules/accessibility.js';
import 'highcharts/esm/modules/no-data-to-display.js';
import 'highcharts/esm/modules/pattern-fill.js';
import { CHART_LOOK, withStockLook } from './chart-look';
import { HIGHCHARTS_DEFAULT_OPTIONS } from './highcharts-options';

/**
 * Sets up Highcharts once for the whole app. Load this file with `import()`, only where a chart is drawn, because it
 * brings all of Highcharts.
 *
 * `package.json` names the exact version of Highcharts, because this folder changes parts of it that are not documented.
 * After an update, run `charts.journey.ts`, and do what the comments in this folder say about an update.
 */
@Injectable({ providedIn: 'root' })
export class HighchartsService {
  readonly instance = {
    ...Highcharts,
    /** Works only after `stock-charts` has been loaded. */
    stockChart: (element: HTMLElement, options: Options, callback?: ChartCallbackFunction) =>
      Highcharts.stockChart(element, withStockLook(options), callback),
  };

  constructor() {
    setDefaults();
    if (inject(MediaMatcher).matchMedia('(prefers-reduced-motion: reduce)').matches) {
      Highcharts.setOptions({ chart: { animation: false }, plotOptions: { series: { animation: false } } });
    }
    followRulesAtOnce();
    describeLater();
  }
}

/** Call it again after a module of Highcharts has been loaded, because modules set defaults of their own. */
export function setDefaults(): void {
  Highcharts.setOptions(HIGHCHARTS_DEFAULT_OPTIONS);
  Highcharts.setOptions(CHART_LOOK);
}

/**
 * Applies the rules for narrow charts before the first drawing. By itself Highcharts draws the wide chart first and
 * then all of it again, which stops a phone for almost a second. `setResponsive` is not documented.
 */
function followRulesAtOnce(): void {
  const beforeOtherHandlers = { order: 0 } as EventOptionsObject;
  const follow = function (this: Chart) {
    (this as Chart & { setResponsive(redraw: boolean): void }).setResponsive(false);
  };
  Highcharts.addEvent(Highcharts.Chart, 'afterGetContainer', follow, beforeOtherHandlers);
}

/**
 * Makes the texts for screen readers in a task of its own, once the chart can be seen. `updateA11yEnabled` is not
 * documented.
 */
function describeLater(): void {
  const prototype = Highcharts.Chart.prototype as Chart & { updateA11yEnabled(): void };
  const describe = prototype.updateA11yEnabled;
  prototype.updateA11yEnabled = function (this: Chart) {
    setTimeout(() => {
      // A chart without options has been removed.
      if (this.options) {
        describe.call(this);
        Highcharts.fireEvent(this, 'render');
      }
    });
  };
}
