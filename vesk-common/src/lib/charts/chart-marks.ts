import type { ColorType, Point, Series } from 'highcharts';
import type Highcharts from 'highcharts/esm/highcharts.js';

/** What the kit doesn't declare of itself. */
interface Kit {
  seriesTypes: { column: { prototype: ColumnPrototype } };
}
interface ColumnPrototype {
  pointAttribs(this: Series, point?: Point, state?: string): { fill?: ColorType };
}
interface SeriesExtras {
  options: { dashStyle?: string; isInternal?: boolean; stacking?: string };
  color?: ColorType;
  _hasPointMarkers?: boolean;
  legendItem?: { symbol?: { attr(attributes: object): void } };
}

const DOT = { enabled: true, symbol: 'circle', radius: 4 };

const extrasOf = (series: Series) => series as unknown as SeriesExtras;

/**
 * Makes series known by more than their colours: of the parts of a stack every second one is hatched, from the first
 * on, and of lines every second one is dashed.
 */
export function markSeries(kit: typeof Highcharts): void {
  kit.addEvent(kit.Series, 'afterInit', function (this: Series) {
    if (placeAmong(this, isLine) % 2 === 1) {
      extrasOf(this).options.dashStyle ??= 'ShortDash';
    }
  });

  const column = (kit as unknown as Kit).seriesTypes.column.prototype;
  const { pointAttribs } = column;
  column.pointAttribs = function (point, state) {
    const attributes = pointAttribs.call(this, point, state);
    // Without a point the kit wants to know the plain colour.
    return point && isHatched(this) ? { ...attributes, fill: hatched(attributes.fill) } : attributes;
  };
  kit.addEvent(kit.Legend, 'afterColorizeItem', (event) => {
    const { item, visible } = event as unknown as { item: unknown; visible: boolean };
    if (visible && item instanceof kit.Series && isHatched(item)) {
      const { color, legendItem } = extrasOf(item);
      legendItem?.symbol?.attr({ fill: hatched(color) });
    }
  });
}

/** The kit draws lines from value to value, and nothing where one stands alone between gaps: it gets a dot. */
export function markLoneValues(kit: typeof Highcharts): void {
  kit.addEvent(kit.Series, 'afterTranslate', function (this: Series) {
    if (this.type === 'line' && !extrasOf(this).options.isInternal) {
      const isGap = (place: number) => typeof this.points[place]?.y !== 'number';
      const lone = this.points.filter((_, place) => !isGap(place) && isGap(place - 1) && isGap(place + 1));
      lone.forEach((point) => Object.assign(point, { marker: DOT }));
      extrasOf(this)._hasPointMarkers ||= lone.length > 0;
    }
  });
}

type Kind = (series: Series) => boolean;

const isLine: Kind = ({ type }) => type === 'line' || type === 'spline';
const isStacked: Kind = (series) => series.type === 'column' && Boolean(extrasOf(series).options.stacking);
const isHatched: Kind = (series) => placeAmong(series, isStacked) % 2 === 0;

/** Series that the kit adds for itself, such as the navigator's, have no place: they take after the others. */
function placeAmong(series: Series, isKind: Kind): number {
  return series.chart.series
    .filter((one) => isKind(one) && !extrasOf(one).options.isInternal)
    .indexOf(series);
}

function hatched(color?: ColorType): ColorType | undefined {
  return typeof color === 'string'
    ? {
        pattern: {
          path: { d: 'M 0 8 L 8 0 M -2 2 L 2 -2 M 6 10 L 10 6', strokeWidth: 1.6 },
          color: 'color-mix(in srgb, var(--mat-sys-surface) 60%, transparent)',
          backgroundColor: color,
          width: 8,
          height: 8,
        },
      }
    : color;
}
