import { VeskFormatter } from '@vesk-common/pipes';
import { StateSource } from '@vesk-common/state-mark/state-tone';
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
  /** The place of the value where rows hold a list of them. */
  entry?: number;
  label: string;
  pipe?: VeskFormatter;
  state?: StateSource;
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

/** A source as it is written down. */
interface TableSourceText {
  tableId: string;
  title?: string;
  groups: (TableSourceGroup & {
    /** By their `fieldRef`, which is the server's name too where no `prop` is given. */
    columns: Record<string, ColumnText>;
  })[];
  /** By their `actionRef`. */
  actions?: Record<string, Omit<TableSourceAction, 'actionRef'>>;
}

export type ColumnText = Omit<TableSourceColumn, 'fieldRef' | 'groupId' | 'prop'> & { prop?: string };

export function tableSource({ groups, actions = {}, ...source }: TableSourceText): TableSourceConfig {
  return {
    ...source,
    columns: groups.flatMap(({ groupId, columns }) =>
      Object.entries(columns).map(([fieldRef, column]) => ({ prop: fieldRef, ...column, fieldRef, groupId })),
    ),
    actions: Object.entries(actions).map(([actionRef, action]) => ({ ...action, actionRef })),
    groups: groups.map(({ groupId, label }) => ({ groupId, label })),
  };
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
