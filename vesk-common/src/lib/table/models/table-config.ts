import { VyxMode } from '../../vyx-grid/services/vyx-grid-settings.service';
import { TableItemVisibility } from './table-item-visibility';
import { TableSourceColumn, TableSourceConfig, TableSourceGroup } from './table-source-config';

/** What one screen shows of a table, and how. */
export interface TableConfig {
  tableId?: string;
  title?: string;
  emptyState?: string;
  /** 0 or nothing: all rows at once. */
  rowsPerPage?: number | null;
  defaultSortFieldRef?: string | null;
  /** "ASC" or "DESC", in any letter case. */
  defaultSortOrder?: string | null;
  /** The widest mode in which each value stands on a line of its own. */
  oneColumnModeBreakpoint?: VyxMode | '' | null;
  categorizedDetails?: boolean;
  columns?: (TableColumnConfig & { fieldRef: string })[];
  actions?: (TableColumnConfig & { actionRef: string })[];
  groups?: TableSourceGroup[];
}

/** What it names replaces the source's defaults. */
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

/** The start sort of a screen, for rows that are sorted before the table gets them. */
export function getSortsFromConfig(tblConfig: TableConfig, tblSource: TableSourceConfig): TableSort[] {
  const column = tblSource.columns.find(({ fieldRef }) => fieldRef === tblConfig.defaultSortFieldRef);
  const dir = tblConfig.defaultSortOrder?.toLowerCase() === 'asc' ? 'asc' : 'desc';
  return column ? [{ prop: column.prop, dir }] : [];
}

export interface AbstractColumnImplementation {
  source: TableSourceColumn[];
  config: NonNullable<TableConfig['columns']>;
}

/** Puts the columns that are known only now in the place of those that stand for them, in both records. */
export function patchTableAbstractConfigurations(
  source: TableSourceConfig,
  config: TableConfig,
  implementations: Partial<Record<string, AbstractColumnImplementation>>,
): void {
  source.columns = source.columns.flatMap((column) => implementations[column.fieldRef]?.source ?? column);
  config.columns = config.columns?.flatMap((column) => implementations[column.fieldRef]?.config ?? column);
}
