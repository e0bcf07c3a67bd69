import { QorGridMode } from '@qor/grid/grid-settings';
import { TableItemVisibility } from './table-item-visibility';
import { TableSourceColumn, TableSourceConfig, TableSourceGroup } from './table-source-config';

/** Which columns and actions of a table one screen shows, and how. */
export interface TableConfig {
  tableId?: string;
  title?: string;
  emptyState?: string;
  /** 0 or undefined: all rows at once. */
  rowsPerPage?: number | null;
  defaultSortFieldRef?: string | null;
  /** "ASC" or "DESC", in any letter case. */
  defaultSortOrder?: string | null;
  /** The widest mode in which the table has one column. */
  oneColumnModeBreakpoint?: QorGridMode | '' | null;
  categorizedDetails?: boolean;
  columns?: (TableColumnConfig & { fieldRef: string })[];
  actions?: (TableColumnConfig & { actionRef: string })[];
  groups?: TableSourceGroup[];
}

/**
 * Values given here replace those of the source. The column is shown only at the widths whose view is given: without
 * `xsmallView`, `smallView`, `mediumView` and `largeView`, it isn't shown at all.
 */
export interface TableColumnConfig {
  uid?: number;
  label?: string;
  sortable?: boolean;
  searchable?: boolean;
  /** The page that an action opens. */
  link?: string | null;
  xsmallView?: TableItemVisibility;
  smallView?: TableItemVisibility;
  mediumView?: TableItemVisibility;
  largeView?: TableItemVisibility;
}

export interface TableSort {
  prop: string;
  dir: 'asc' | 'desc';
}

/** The screen's start sort, for lists whose rows are sorted before the table gets them. */
export function getSortsFromConfig(tblConfig: TableConfig, tblSource: TableSourceConfig): TableSort[] {
  const column = tblSource.columns.find(({ fieldRef }) => fieldRef === tblConfig.defaultSortFieldRef);
  const dir = tblConfig.defaultSortOrder?.toLowerCase() === 'asc' ? 'asc' : 'desc';
  return column ? [{ prop: column.prop, dir }] : [];
}

export interface AbstractColumnImplementation {
  source: TableSourceColumn[];
  config: NonNullable<TableConfig['columns']>;
}

/** Replaces abstract columns by the columns that are known at run time, in `source` and in `config`. */
export function patchTableAbstractConfigurations(
  source: TableSourceConfig,
  config: TableConfig,
  implementations: Partial<Record<string, AbstractColumnImplementation>>,
): void {
  source.columns = source.columns.flatMap((column) => implementations[column.fieldRef]?.source ?? column);
  config.columns = config.columns?.flatMap((column) => implementations[column.fieldRef]?.config ?? column);
}
