import type { Axis, Series } from 'highcharts';
import type Highcharts from 'highcharts/esm/highcharts.js';

type Column<T = number> = readonly T[];

/** Members that Highcharts doesn't declare. */
interface DataTable {
  getColumn(name: string): Column | undefined;
}
interface Kit {
  DataTableCore: new (content: { columns: Record<string, unknown[]> }) => DataTable;
}
interface SeriesExtras {
  dataTable: { modified: DataTable };
  hasGroupedData: boolean;
  options: { isInternal?: boolean };
  xAxis: Axis & { len: number };
}

const COLUMN_WIDTH_PX = 3;

/**
 * Draws fewer points of long lines: of all values that share three pixels of the time axis, only the least and the
 * greatest. Gaps stay. A zoom brings back the other values as soon as they have room.
 *
 * Without it a year of hours for five sites stops a phone's page for more than a second. The Highcharts module for
 * large series takes longer, because it makes a picture of each line at each zoom. `dataTable` and
 * `hasGroupedData` are not documented.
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
    const indexes = shownIndexes(x, y, (COLUMN_WIDTH_PX * (max - min)) / xAxis.len);
    // Tells Highcharts that the points are not those of the series' data.
    series.hasGroupedData = indexes.length < x.length;
    if (series.hasGroupedData) {
      const columns = { x: indexes.map((index) => x[index]), y: indexes.map((index) => y[index]) };
      dataTable.modified = new DataTableCore({ columns });
    }
  });
}

/** The indexes of the values to draw: the least and the greatest within each `width` of time, and gaps. */
export function shownIndexes(x: Column, y: Column<number | null>, width: number): number[] {
  const shown: number[] = [];
  const valueAt = (index: number) => y[index] ?? 0;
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
