import type { Options, YAxisOptions } from 'highcharts';
import Highcharts from 'highcharts/esm/highcharts.js';
import { letterScale } from '@qor/text/letter-scale';

const SMALL = '0.8125rem';
const TEXT = { color: 'var(--mat-sys-on-surface)', fontSize: SMALL, fontWeight: '400' };
const QUIET = { ...TEXT, color: 'var(--mat-sys-on-surface-variant)' };
const HAIRLINE = 'var(--mat-sys-surface-variant)';
/** Sizes below are for letters of the usual size, and are multiplied by this. */
const LETTERS = letterScale();
/**
 * Widths of texts are multiplied by this, because customers can also set more space between letters. This text is usually
 * 97 px wide.
 */
const TEXT_SCALE = Math.max(LETTERS, widthOf('settembre 2026') / 97);

/**
 * The look of all charts, unless the options of a chart say something else. Includes the padding of the card around it.
 */
export const CHART_LOOK: Options = {
  accessibility: {
    // The library's mode for contrast themes gives all series one colour. Only false turns it off, not a text.
    highContrastMode: false as never,
    landmarkVerbosity: 'one',
    // Above this number of values, a screen reader gets a summary.
    series: { pointDescriptionEnabledThreshold: 60 },
    keyboardNavigation: {
      focusBorder: { style: { color: 'var(--mat-sys-primary)', lineWidth: 3 } },
    },
  },
  colors: Array.from({ length: 7 }, (_, index) => `var(--app-data-a-${index})`),
  chart: { backgroundColor: 'transparent', spacing: [8, 16, 8, 16] },
  title: {
    text: '',
    align: 'left',
    minScale: 0.9,
    margin: 20,
    style: { ...TEXT, fontSize: '1rem', fontWeight: '600' },
  },
  xAxis: {
    lineWidth: 0,
    tickLength: 0,
    labels: {
      // Names stand upright where a column is too narrow for them. Slanted ones could run out of the chart.
      autoRotation: [-90],
      autoRotationLimit: 70 * TEXT_SCALE,
      padding: 2,
      style: { ...QUIET, whiteSpace: 'nowrap', textOverflow: 'none' },
    },
    // The room for each day on an axis of time.
    tickPixelInterval: 100 * TEXT_SCALE,
  },
  yAxis: {
    gridLineColor: HAIRLINE,
    // Numbers have a point between thousands.
    labels: { format: '{value:,f}', style: QUIET },
  },
  legend: {
    align: 'left',
    margin: 16,
    padding: 0,
    // Leaves room for two columns on the narrowest phones.
    itemDistance: innerWidth < 360 ? 4 : 20,
    itemMarginTop: 6,
    itemMarginBottom: 6,
    itemStyle: TEXT,
    squareSymbol: false,
    symbolWidth: 20,
    symbolHeight: 14,
    symbolRadius: 4,
  },
  navigator: {
    height: 40,
    handles: {
      width: 10,
      height: 20,
      borderRadius: 4,
      backgroundColor: 'var(--mat-sys-surface)',
      borderColor: 'var(--mat-sys-outline)',
    },
    outlineWidth: 0,
    maskFill: 'color-mix(in srgb, var(--mat-sys-primary-container) 60%, transparent)',
    series: { fillOpacity: 0 },
    xAxis: { gridLineWidth: 0, labels: { enabled: false } },
  },
  rangeSelector: {
    buttonSpacing: 4,
    buttonTheme: {
      fill: 'none',
      width: 50 * TEXT_SCALE,
      height: 38 * LETTERS,
      padding: 5,
      r: 14,
      style: { ...QUIET, fontWeight: '500' },
      states: {
        hover: { fill: HAIRLINE },
        select: {
          fill: 'var(--mat-sys-primary-container)',
          style: { color: 'var(--mat-sys-on-primary-container)', fontWeight: '600' },
        },
      },
    },
    inputBoxBorderColor: 'var(--mat-sys-outline)',
    inputBoxHeight: 44 * LETTERS,
    inputStyle: TEXT,
    labelStyle: QUIET,
  },
  scrollbar: { enabled: false },
  noData: {
    // Hides the line between two axes, which would cross the text.
    attr: { fill: 'var(--mat-sys-surface)', zIndex: 8 },
    // The text wraps to fit a phone's card, also in landscape.
    style: { ...QUIET, width: Math.min(innerWidth, innerHeight) - 64, textAlign: 'center' },
  },
  tooltip: {
    backgroundColor: 'var(--mat-sys-surface)',
    borderRadius: 14,
    headerFormat: '<span style="font-size: 0.75rem">{ucfirst point.key}</span><br/>',
    padding: 10,
    style: TEXT,
  },
  plotOptions: {
    column: { maxPointWidth: 48, borderRadius: 6, borderWidth: 2, borderColor: 'var(--mat-sys-surface)' },
  },
};

/** The look of stock charts, with the legend above and the buttons for a period below. */
export function withStockLook(options: Options): Options {
  // Stock charts have other defaults for axes.
  const axis: YAxisOptions = { opposite: false, showLastLabel: true, labels: { y: 4 } };
  const { inputBoxWidth } = options.rangeSelector ?? {};
  return {
    ...options,
    // Animating long lines would block the page.
    chart: { animation: false, ...options.chart },
    // Keeps the same distance between days, also where values are missing.
    xAxis: { ...options.xAxis, ordinal: false },
    rangeSelector: {
      ...options.rangeSelector,
      ...(inputBoxWidth && { inputBoxWidth: inputBoxWidth * TEXT_SCALE }),
    },
    legend: {
      enabled: true,
      verticalAlign: 'top',
      margin: 20,
      symbolWidth: 30,
      // A smaller distance would let the lines in the legend run into the names beside them.
      itemDistance: 20,
      ...options.legend,
    },
    yAxis: [options.yAxis ?? {}].flat().map((own) => Highcharts.merge(axis, own)),
  };
}

function widthOf(text: string): number {
  const element = document.createElement('span');
  element.style.cssText = `position: absolute; font-size: ${SMALL}; white-space: nowrap`;
  element.textContent = text;
  document.body.append(element);
  const { width } = element.getBoundingClientRect();
  element.remove();
  return width;
}
