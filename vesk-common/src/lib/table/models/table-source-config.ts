import { VeskFormatter } from '@vesk-common/pipes';
import { StateSource } from '@vesk-common/state-mark/state-tone';
import { TableColumnWidth } from './table-column-width';

/** Everything that the table of one list can show. A screen's `TableConfig` chooses from it. */
export interface TableSourceConfig {
  tableId: string;
  /** Used instead of the screen's title. */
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
  /** The field's path on the server, such as "owner.name". The whole path is also the key of the value in a row. */
  prop: string;
  /** Index of the value when `prop` leads to an array. */
  entry?: number;
  label: string;
  pipe?: VeskFormatter;
  state?: StateSource;
  searchable?: boolean;
  sortable?: boolean;
  groupId: string;
  columnWidthEnum?: TableColumnWidth;
  /** True for a total, which is shown in bold. */
  total?: boolean;
  /** True for a placeholder of columns that are known only at run time, and for a column whose cells the list draws. */
  abstract?: boolean;
}

/** A column of buttons or links, which the list draws. */
export interface TableSourceAction {
  actionRef: string;
  prop: string;
  label: string;
  hasLink?: boolean;
}

/** The short form in which `providers/tables` defines a source. */
interface TableSourceText {
  tableId: string;
  title?: string;
  groups: (TableSourceGroup & {
    /** Keys are the columns' `fieldRef`, which is also the default of `prop`. */
    columns: Record<string, ColumnText>;
  })[];
  /** Keys are the actions' `actionRef`. */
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
  columns: readonly TableSourceColumn[] = [],
): Record<string, TableSourceColumn> {
  return Object.fromEntries(columns.map((column) => [column.fieldRef, column]));
}

export function mapTableSourceActions(
  actions: readonly TableSourceAction[] = [],
): Record<string, TableSourceAction> {
  return Object.fromEntries(actions.map((action) => [action.actionRef, action]));
}
