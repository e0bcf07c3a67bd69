import type {
  GradientColorObject,
  NavigatorOptions,
  Options,
  RangeSelectorButtonsOptions,
  RangeSelectorOptions,
  SeriesAreaOptions,
  SeriesLineOptions,
  XAxisOptions,
  YAxisOptions,
} from 'highcharts';
import { isValid, parse } from 'date-fns';
import { HighchartOptions } from '@vesk-common/charts';
import { rgbToRgba } from '@vesk-front/charts/services/data-color-palette.service';
import type { Point } from './hours';

export const NO_DATA_MESSAGE = 'Nessuna misura disponibile';

const hours = '%H:%M';
export const TIME_AXIS: XAxisOptions = {
  dateTimeLabelFormats: { millisecond: hours, second: hours, minute: hours, hour: hours },
};
/** Date and time; the format is defined in the set-up of the charting library. */
const BOX_FORMAT = '%G';

export const standardRangeButtons: RangeSelectorButtonsOptions[] = [
  { type: 'hour', count: 12, text: '12h' },
  { type: 'day', count: 1, text: '1gg' },
  { type: 'day', count: 5, text: '5gg' },
  { type: 'day', count: 6, text: '6gg' },
  { type: 'day', count: 7, text: '7gg' },
  { type: 'month', count: 1, text: '1m' },
  { type: 'ytd', text: 'Anno' },
  { type: 'all', text: '100%' },
];

const BOX_DAYS = ['d/M/yy', 'd/M/yyyy'];
const BOX_FORMATS = ['', ' H:mm', ' H:mm:ss'].flatMap((time) => BOX_DAYS.map((day) => day + time));

/** Reads the text in a date box of the range selector. NaN leaves the range as it was. */
export function parseBoxDate(text: string): number {
  const dates = BOX_FORMATS.map((format) => parse(text.trim(), format, new Date()));
  return dates.find(isValid)?.getTime() ?? NaN;
}

/** The shared options of all charts of measures. */
export abstract class MisureChartOptions extends HighchartOptions {
  /** Undefined means the time zone of the device. */
  readonly time = { timezone: undefined };
  override chart: Options['chart'] = { height: 500, zooming: { type: 'x' } };
  override xAxis: XAxisOptions = TIME_AXIS;
  override plotOptions: Options['plotOptions'] = {
    series: { showInNavigator: true, states: { hover: { enabled: false }, inactive: { enabled: false } } },
  };
  readonly legend = { enabled: true, alignColumns: false };

  constructor(hasReply: boolean) {
    super();
    this.lang = { noData: hasReply ? NO_DATA_MESSAGE : 'Applica dei filtri per visualizzare le misure' };
  }
}

/** Energy starts at 0, or lower if there are negative values. */
export const ENERGY_AXIS: YAxisOptions = { softMin: 0 };
/** The axis of energy above another one, with room for labels between them. */
export const UPPER_AXIS: YAxisOptions = {
  ...ENERGY_AXIS,
  height: '54%',
  startOnTick: false,
  endOnTick: false,
  resize: { enabled: true },
};

export type HourlySeries = (SeriesLineOptions | SeriesAreaOptions) & { data: Point[] };

/** The numbers of hours that can be combined into one value of the navigator, and the most values that fit there. */
const STRIP_HOURS = [1, 2, 3, 4, 6, 8, 12, 24];
const STRIP_VALUES = 250;

/**
 * The points of the navigator below a chart: averages of several hours, counted from midnight, so that days of 23 or 25
 * hours shift nothing. The charting library could calculate them too, but slowly and for each line again.
 */
export function stripPoints(points: readonly Point[]): Point[] {
  const hours = STRIP_HOURS.find((count) => points.length / count <= STRIP_VALUES) ?? 24;
  const parts: Point[][] = [];
  let current: number | undefined;
  for (const point of points) {
    const time = new Date(point[0]);
    const place = time.getDate() * 24 + Math.floor(time.getHours() / hours);
    if (place !== current) {
      parts.push([]);
      current = place;
    }
    parts[parts.length - 1].push(point);
  }
  return parts.map((part) => {
    const values = part.flatMap(([, value]) => value ?? []);
    return [part[0][0], values.length ? values.reduce((sum, value) => sum + value, 0) / values.length : null];
  });
}

/** Options of charts for long periods. They have a navigator below, once there are data. */
export abstract class MisureStockOptions extends MisureChartOptions {
  override readonly series: HourlySeries[];
  readonly navigator: NavigatorOptions;
  readonly rangeSelector: RangeSelectorOptions;

  constructor(hasReply: boolean, series: HourlySeries[]) {
    super(hasReply);
    const enabled = series.some(({ data }) => data.length);
    this.series = series.map((line) => {
      const inStrip: object = { data: stripPoints(line.data) };
      return { ...line, navigatorOptions: inStrip };
    });
    this.navigator = { enabled, series: { type: 'line', dataGrouping: { enabled: false } } };
    this.rangeSelector = {
      enabled,
      verticalAlign: 'bottom',
      buttonPosition: { align: 'right' },
      inputPosition: { align: 'left' },
      inputBoxWidth: 150,
      inputDateFormat: BOX_FORMAT,
      inputEditDateFormat: BOX_FORMAT,
      inputDateParser: parseBoxDate,
      buttons: standardRangeButtons,
    };
  }
}

/** The fill below a line. It fades out 150 px below the top of its axis. */
export function fadingFill(color: string): GradientColorObject {
  const inPixels = { x1: 0, x2: 0, y1: 0, y2: 300, gradientUnits: 'userSpaceOnUse' };
  return {
    linearGradient: inPixels,
    stops: [
      [0, rgbToRgba(color, 0.6)],
      [0.5, rgbToRgba(color, 0)],
    ],
  };
}
