import type { Axis, Chart, Point, Series } from 'highcharts';
import type Highcharts from 'highcharts/esm/highcharts.js';

type Column<T = number> = readonly T[];

/** What the kit doesn't declare of itself. */
interface DataTable {
  getColumn(name: string): Column | undefined;
}
interface Kit {
  DataTableCore: new (content: { columns: Record<string, unknown[]> }) => DataTable;
}
interface SeriesExtras {
  chart: Chart;
  dataTable: { modified: DataTable };
  hasGroupedData: boolean;
  groupedData: Point[] | null;
  destroyGroupedData(): void;
  options: { isInternal?: boolean };
  xAxis: Axis & { len: number };
}

/** In pixels. */
const LINE_WIDTH = 2;

/**
 * Lines of many values leave out what nobody sees: of those that fall within the width of the line they draw the least
 * and the greatest. Gaps stay. What is left out comes back as soon as a zoom has room for it.
 */
export function thinLines(kit: typeof Highcharts): void {
  const { DataTableCore } = kit as unknown as Kit;
  kit.addEvent(kit.Series, 'afterProcessData', function (this: Series) {
    const series = this as unknown as SeriesExtras;
    if (this.type !== 'line' || series.options.isInternal) {
      return;
    }
    const { dataTable, xAxis } = series;
    const [x, y] = ['x', 'y'].map((name) => dataTable.modified.getColumn(name) ?? []);
    const { min, max } = xAxis.getExtremes();
    const places = shownPlaces(x, y, (LINE_WIDTH * (max - min)) / xAxis.len);
    // The kit's word for points that are not the series' own.
    series.hasGroupedData = places.length < x.length;
    if (series.hasGroupedData) {
      const columns = { x: places.map((place) => x[place]), y: places.map((place) => y[place]) };
      dataTable.modified = new DataTableCore({ columns });
    }
  });
}

/** The kit empties each point of the zoom before, which takes a third of a new one. Those that have drawn nothing just go. */
export function dropPoints(kit: typeof Highcharts): void {
  const prototype = kit.Series.prototype as unknown as SeriesExtras;
  const { destroyGroupedData } = prototype;
  prototype.destroyGroupedData = function () {
    const { hoverPoint, hoverPoints } = this.chart;
    const pointedTo = new Set([hoverPoint, ...(hoverPoints ?? [])]);
    this.groupedData &&= this.groupedData.filter((point) => point.graphic || pointedTo.has(point));
    destroyGroupedData.call(this);
  };
}

/** Where the values stand that make a difference, with so much time in the width of the line. */
export function shownPlaces(x: Column, y: Column<number | null>, width: number): number[] {
  const shown: number[] = [];
  const valueAt = (place: number) => y[place] ?? 0;
  for (let start = 0, end: number; start < x.length; start = end) {
    const column = Math.floor(x[start] / width);
    const isGap = y[start] === null;
    let [least, most] = [start, start];
    for (end = start + 1; Math.floor(x[end] / width) === column && (y[end] === null) === isGap; end++) {
      least = valueAt(end) < valueAt(least) ? end : least;
      most = valueAt(end) > valueAt(most) ? end : most;
    }
    shown.push(...new Set([Math.min(least, most), Math.max(least, most)]));
  }
  return shown;
}
