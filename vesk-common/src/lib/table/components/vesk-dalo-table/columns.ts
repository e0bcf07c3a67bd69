import { TemplateRef } from '@angular/core';
import { textSearch } from '@qor/text/search';
import { plainText } from '@vesk-common/pipes';
import { VyxMode } from '../../../vyx-grid/services/vyx-grid-settings.service';
import { VeskTableColumnDirective } from '../../directives/vesk-table-column.directive';
import { VeskDaloTableColumn } from './models/vesk-dalo-table-config';

/** A column as it is drawn. Of one that only the list knows there is but the id. */
interface DrawnColumn extends Partial<VeskDaloTableColumn> {
  id: string;
  template?: TemplateRef<unknown>;
  numeric: boolean;
}

/** What an open row lists: values, and the buttons and links beside them. */
export interface RowDetailContexts {
  cols: DrawnColumn[];
  sideCols: DrawnColumn[];
}

interface ColumnLayout {
  row: DrawnColumn[];
  detail: RowDetailContexts;
  /** Whether rows open. */
  opens: boolean;
}

/** Where each column stands in a table of the given width. */
export function layOutColumns(
  mode: VyxMode | null,
  ids: readonly string[],
  columns: readonly VeskDaloTableColumn[],
  ownCells: readonly VeskTableColumnDirective<never>[],
  rows: readonly object[],
): ColumnLayout {
  const isNow = (modes?: Record<VyxMode, boolean>) => Boolean(mode && modes?.[mode]);
  const draw = (id: string): DrawnColumn | [] => {
    const column = columns.find((candidate) => candidate.id === id);
    const own = ownCells.find((candidate) => candidate.veskTableColumn() === id);
    return column || own
      ? {
          ...column,
          id,
          label: own?.label() ?? column?.label,
          template: own?.template,
          numeric: !own && !isId(column) && rows.some((row) => typeof cellValue(column, row) === 'number'),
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
    opens: displayed.some(({ detailResponsive }) => isNow(detailResponsive)),
  };
}

/** The number of a request or a customer names it: nobody compares it as they do amounts. */
const isId = (column?: VeskDaloTableColumn) => /^id/i.test(column?.prop ?? '');

/** Rows hold a value under its whole path, some values together in a list. */
function cellValue(column: Partial<VeskDaloTableColumn> | undefined, row: object): unknown {
  const value = (row as Record<string, unknown>)[column?.prop ?? ''];
  return column?.entry === undefined ? value : (value as unknown[] | null | undefined)?.[column.entry];
}

export function cellText(column: Partial<VeskDaloTableColumn>, row: object): string {
  const value = cellValue(column, row);
  return column.pipe ? (column.pipe.transform(value) ?? '') : plainText(value);
}

/** Records are sorted by what is shown of them. */
export function sortValue(column: VeskDaloTableColumn, row: object): unknown {
  const value = cellValue(column, row);
  return typeof value === 'object' && !(value instanceof Date) ? cellText(column, row) : value;
}

/**
 * What a row can be found by in a column. Numbers are typed with the dots of their thousands or without, and days with
 * the whole year or its end.
 */
function searchedText(column: VeskDaloTableColumn, row: object): string {
  const text = cellText(column, row);
  const typedElse =
    typeof cellValue(column, row) === 'number'
      ? text.replaceAll('.', '')
      : text.replace(/^(\d\d\/\d\d\/)(\d\d)$/, '$120$2');
  return typedElse === text ? text : `${text}\n${typedElse}`;
}

/** The rows that show what was typed in their searchable columns. */
export function searchRows<T extends object>(
  rows: readonly T[],
  columns: readonly VeskDaloTableColumn[],
  typed: string,
): readonly T[] {
  const isFound = textSearch(typed);
  const searchable = columns.filter((column) => column.searchable);
  return typed.trim()
    ? rows.filter((row) => isFound(searchable.map((column) => searchedText(column, row)).join('\n')))
    : rows;
}
