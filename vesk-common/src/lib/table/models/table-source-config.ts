import { VeskFormatter } from '@vesk-common/pipes';
import { TableColumnWidth } from './table-column-width';

/** Everything that the table of one list can show. A screen's `TableConfig` chooses from it. */
export interface TableSourceConfig {
  tableId: string;
  /** Wins over the title that a screen gives. */
  title?: string;
  columns: TableSourceColumn[];
  actions: TableSourceAction[];
  groups: TableSourceGroup[];
}

export interface TableSourceGroup {
  groupId: string;
  label: string;
}

export interface TableSourceColumn {
  fieldRef: string;
  /** The field's path in the server's records. Rows hold the value under this whole text, dots included. */
  prop: string;
  label: string;
  pipe?: VeskFormatter;
  searchable?: boolean;
  sortable?: boolean;
  groupId: string;
  columnWidthEnum?: TableColumnWidth;
  /** The sum of the others, which stands out. */
  total?: boolean;
  /** Stands for columns that are known only at run time, or for one whose cells the list draws. */
  abstract?: boolean;
}

/** A column of buttons or links, which the list draws. */
export interface TableSourceAction {
  actionRef: string;
  prop: string;
  label: string;
  hasLink?: boolean;
}

type ColumnText = Omit<TableSourceColumn, 'fieldRef' | 'prop' | 'groupId'> & { prop?: string };

/** The columns of one group by their names, which are the server's too where no `prop` is given. */
export function columnsOf(groupId: string, columns: Record<string, ColumnText>): TableSourceColumn[] {
  return Object.entries(columns).map(([fieldRef, column]) => ({
    fieldRef,
    prop: fieldRef,
    groupId,
    ...column,
  }));
}

export function mapTableSourceColumns(
  columns: readonly TableSourceColumn[],
): Record<string, TableSourceColumn> {
  return Object.fromEntries(columns.map((column) => [column.fieldRef, column]));
}

export function mapTableSourceActions(
  actions: readonly TableSourceAction[],
): Record<string, TableSourceAction> {
  return Object.fromEntries(actions.map((action) => [action.actionRef, action]));
}
