import { TemplateRef } from '@angular/core';
import { wordSearch } from '@qor/text/search';
import { QorGridMode } from '@qor/grid/grid-settings';
import { plainText } from '@vesk-common/pipes';
import { VeskTableColumnDirective } from '../../directives/vesk-table-column.directive';
import { VeskDaloTableColumn } from './models/vesk-dalo-table-config';

/** A column as it is drawn. A column that only the list's template defines has just an id. */
interface DrawnColumn extends Partial<VeskDaloTableColumn> {
  id: string;
  template?: TemplateRef<unknown>;
  numeric: boolean;
}

/** The columns in the details of an open row: values, and the buttons and links beside them. */
export interface RowDetailContexts {
  cols: DrawnColumn[];
  sideCols: DrawnColumn[];
}

interface ColumnLayout {
  row: DrawnColumn[];
  detail: RowDetailContexts;
  /** True when rows have details to open. */
  hasDetails: boolean;
}

/** Decides for the table's width which columns the row shows, and which its details. */
export function layOutColumns(
  mode: QorGridMode | null,
  ids: readonly string[],
  columns: readonly VeskDaloTableColumn[],
  cellTemplates: readonly VeskTableColumnDirective<never>[],
  rows: readonly object[],
): ColumnLayout {
  const isNow = (modes?: Record<QorGridMode, boolean>) => Boolean(mode && modes?.[mode]);
  const draw = (id: string): DrawnColumn | [] => {
    const column = columns.find((candidate) => candidate.id === id);
    const cell = cellTemplates.find((candidate) => candidate.veskTableColumn() === id);
    return column || cell
      ? {
          ...column,
          id,
          label: cell?.label() ?? column?.label,
          template: cell?.template,
          numeric: !cell && !isId(column) && rows.some((row) => typeof cellValue(column, row) === 'number'),
        }
      : [];
  };
  const displayed = ids.flatMap(draw);
  const inDetail = columns.filter(({ detailResponsive }) => isNow(detailResponsive));
  const drawIn = (context: string) =>
    inDetail.filter(({ detailContext = '' }) => detailContext === context).flatMap(({ id }) => draw(id));
  return {
    row: displayed.filter(({ responsive }) => !responsive || isNow(responsive)),
    detail: { cols: drawIn(''), sideCols: drawIn('side') },
    hasDetails: displayed.some(({ detailResponsive }) => isNow(detailResponsive)),
  };
}

/** Ids are aligned as texts, because customers don't compare them. */
const isId = (column?: VeskDaloTableColumn) => /^id/i.test(column?.prop ?? '');

/** The key of a value in a row is its whole path. Columns with an `entry` share one array. */
function cellValue(column: Partial<VeskDaloTableColumn> | undefined, row: object): unknown {
  const value = (row as Record<string, unknown>)[column?.prop ?? ''];
  return column?.entry === undefined ? value : (value as unknown[] | null | undefined)?.[column.entry];
}

export function cellText(column: Partial<VeskDaloTableColumn>, row: object): string {
  const value = cellValue(column, row);
  return column.pipe ? (column.pipe.transform(value) ?? '') : plainText(value);
}

/** Objects are sorted by their text in the cell. */
export function sortValue(column: VeskDaloTableColumn, row: object): unknown {
  const value = cellValue(column, row);
  return typeof value === 'object' && !(value instanceof Date) ? cellText(column, row) : value;
}

/**
 * The text that a search looks through. Numbers are in it with and without the dots of thousands, and days with two and
 * four digits of the year.
 */
function searchedText(column: VeskDaloTableColumn, row: object): string {
  const text = cellText(column, row);
  const alternative =
    typeof cellValue(column, row) === 'number'
      ? text.replaceAll('.', '')
      : text.replace(/^(\d\d\/\d\d\/)(\d\d)$/, '$120$2');
  return alternative === text ? text : `${text}\n${alternative}`;
}

/** The rows whose searchable columns contain the typed text or its words. */
export function searchRows<T extends object>(
  rows: readonly T[],
  columns: readonly VeskDaloTableColumn[],
  typed: string,
): readonly T[] {
  const isFound = wordSearch(typed);
  const searchable = columns.filter((column) => column.searchable);
  return typed.trim()
    ? rows.filter((row) => isFound(searchable.map((column) => searchedText(column, row)).join('\n')))
    : rows;
}
