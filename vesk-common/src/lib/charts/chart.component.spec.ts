/*
 * Tests the chart component in two ways. The first group replaces Highcharts with a mock kit and
 * counts how often a chart is created, updated and destroyed. The tests after it use the real
 * library through HighchartsService, and look at the page's text, the points of a series and the
 * Italian formats.
 */
import { TestBed } from '@angular/core/testing';
import type { Chart } from 'highcharts';
import { HighchartsService } from './highcharts.service';
import { QorChart } from './chart.component';
import './stock-charts';

describe('QorChart', () => {
  const chart = { series: [{}], hideNoData: vi.fn(), update: vi.fn(), destroy: vi.fn() };
  const kit = { chart: vi.fn(() => chart), stockChart: vi.fn(() => chart), addEvent: vi.fn() };
  const WAIT = { timeout: 4000 };

  // The mocks are shared by the tests of this group. Clearing them forgets their calls but keeps
  // what they return.
  beforeEach(() => {
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [{ provide: HighchartsService, useValue: { instance: kit } }],
    });
  });

  it('creates one chart and updates it with the latest options', async () => {
    const fixture = TestBed.createComponent(QorChart);
    fixture.componentRef.setInput('constructorType', 'stockChart');
    await fixture.whenStable();
    await vi.waitFor(() => expect(fixture.componentInstance.chart).toBe(chart), WAIT);
    expect(kit.stockChart).toHaveBeenCalledExactlyOnceWith(fixture.nativeElement, {}, undefined);

    // The chart exists by now, so another constructorType must not create a second one. `redraw`
    // is called before the new options are set, yet both updates are expected to carry them: an
    // update reads the options when it runs, not when it is asked for. The last `true` of each
    // call is oneToOne.
    fixture.componentRef.setInput('constructorType', 'chart');
    fixture.componentRef.setInput('oneToOne', true);
    fixture.componentInstance.redraw();
    fixture.componentRef.setInput('options', { series: [] });
    await vi.waitFor(() => expect(chart.update).toHaveBeenCalledTimes(2), WAIT);
    expect(kit.chart).not.toHaveBeenCalled();
    expect(chart.update.mock.calls).toEqual([
      [{ series: [] }, true, true],
      [{ series: [] }, true, true],
    ]);

    fixture.destroy();
    expect(chart.destroy).toHaveBeenCalledOnce();
    expect(fixture.componentInstance.chart).toBeUndefined();
  });

  it('creates no chart after it was removed', async () => {
    const fixture = TestBed.createComponent(QorChart);
    await fixture.whenStable();
    fixture.destroy();
    // Gives a late creation time to happen. waitFor would not do here, because it passes at the
    // first check.
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(kit.chart).not.toHaveBeenCalled();
  });
});

it('a chart shows series that come later, none without options, and its latest text while it is empty', async () => {
  const fixture = TestBed.createComponent(QorChart);
  const page: HTMLElement = fixture.nativeElement;
  const line = { type: 'line', name: 'Consumo' };
  // All steps run on the same component, so each also tests the change from the step before: null
  // has to remove the drawn line, and the last step changes only the text of a chart that stays
  // empty.
  for (const [options, text] of [
    [undefined, 'Nessun dato da mostrare'],
    [{ series: [{ ...line, data: [1, 2] }] }, 'Consumo'],
    [null, 'Nessun dato da mostrare'],
    [{ series: [{ ...line, data: [1, 2] }] }, 'Consumo'],
    [{ series: [{ ...line, data: [] }], lang: { noData: 'Applica dei filtri' } }, 'Applica dei filtri'],
    [{ lang: { noData: 'Nessuna misura' } }, 'Nessuna misura'],
  ]) {
    fixture.componentRef.setInput('options', options);
    await fixture.whenStable();
    await vi.waitFor(() => expect(page.textContent).toContain(text));
  }
});

it('a callback gets a stock chart with its data', async () => {
  // Counts the points during the call itself, so the result 2 proves that the data were there when
  // the callback ran, not just later.
  const callback = vi.fn((chart: Chart) => chart.series[0].points.length);
  const fixture = TestBed.createComponent(QorChart);
  fixture.componentRef.setInput('constructorType', 'stockChart');
  fixture.componentRef.setInput('callbackFunction', callback);
  fixture.componentRef.setInput('options', { series: [{ type: 'line', data: [1, 2] }] });
  await fixture.whenStable();
  await vi.waitFor(() => expect(callback).toHaveReturnedWith(2));
});

it('charts have Italian texts, and a navigator whose range is unknown raises no error', () => {
  const kit = TestBed.inject(HighchartsService).instance;
  expect(kit.numberFormat(1234567.5, 2)).toBe('1.234.567,50');
  // Months count from 0 in Date.UTC, so 2 is March.
  expect(kit.dateFormat('%A %e %B, %[eb]', Date.UTC(2024, 2, 15))).toBe('venerdì 15 marzo, 15 mar');

  const { Navigator } = kit as unknown as {
    Navigator: { prototype: { drawMasks(...args: unknown[]): void } };
  };
  // The empty object stands in for a navigator. With NaN the method has to return before it
  // touches any member; with a known range it goes on and fails on the missing ones, which shows
  // that only unknown ranges are skipped.
  expect(() => Navigator.prototype.drawMasks.call({}, NaN, 5)).not.toThrow();
  expect(() => Navigator.prototype.drawMasks.call({}, 1, 5)).toThrow();
});
