import { QorGridMode } from '@qor/grid/grid-settings';
import { VeskFormatter } from '@vesk-common/pipes';
import { StateSource } from '@vesk-common/state-mark/state-tone';
import { TableColumnConfig, TableConfig } from '../../../models/table-config';
import { TableItemVisibility } from '../../../models/table-item-visibility';
import {
  TableSourceConfig,
  TableSourceGroup,
  mapTableSourceActions,
  mapTableSourceColumns,
} from '../../../models/table-source-config';

/** Values for the inputs of a table. */
export interface VeskDaloTableConfig {
  pageSize?: number | null;
  pageModes: number[];
  oneColumnModeBreakpoint?: QorGridMode | '' | null;
  rowDetail: VeskDaloRowDetailConfig;
  title?: string;
  emptyState?: string;
  /** The ids of `columns`. */
  displayedColumns: string[];
  columns: VeskDaloTableColumn[];
}

export interface VeskDaloRowDetailConfig {
  categorize: boolean;
  groups: TableSourceGroup[];
}

export interface VeskDaloTableColumn {
  id: string;
  prop: string;
  entry?: number;
  label: string;
  pipe?: VeskFormatter;
  state?: StateSource;
  total?: boolean;
  searchable?: boolean;
  sortable?: boolean;
  link?: string | null;
  /** The direction in which this column sorts the table at first. */
  startSort?: 'asc' | 'desc' | '';
  /** Width modes in which the row shows the column; undefined means all. */
  responsive?: Record<QorGridMode, boolean>;
  /** Width modes in which the details of an open row show the column. */
  detailResponsive?: Record<QorGridMode, boolean>;
  groupId?: string;
  /** "side" for buttons and links, which are beside the values of the details. */
  detailContext?: 'side' | '';
}

export const DEFAULT_LEGACY_DEF: Readonly<TableConfig> = {
  tableId: '',
  rowsPerPage: 10,
  categorizedDetails: false,
  columns: [],
  actions: [],
  groups: [],
};

/** The columns and actions that the screen lists and the source knows, in the screen's order. */
export function createTableConfig(source: TableSourceConfig, conf?: TableConfig | null): VeskDaloTableConfig {
  const definition = { ...DEFAULT_LEGACY_DEF, ...conf };
  const sourceColumns = mapTableSourceColumns(source.columns);
  const sourceActions = mapTableSourceActions(source.actions);
  const startSort = definition.defaultSortOrder?.toLowerCase() as 'asc' | 'desc' | undefined;

  const columns = [
    ...(definition.columns ?? [])
      .filter(({ fieldRef }) => sourceColumns[fieldRef])
      .map((column) => ({ ...sourceColumns[column.fieldRef], ...column, detailContext: '' as const })),
    ...(definition.actions ?? [])
      .filter(({ actionRef }) => sourceActions[actionRef])
      .map((action) => ({
        ...sourceActions[action.actionRef],
        ...action,
        fieldRef: action.actionRef,
        detailContext: 'side' as const,
      })),
  ].map((column): VeskDaloTableColumn => {
    const { fieldRef, prop, label, searchable, sortable, link, detailContext } = column;
    return {
      id: fieldRef,
      prop,
      label,
      pipe: 'pipe' in column ? column.pipe : undefined,
      state: 'state' in column ? column.state : undefined,
      entry: 'entry' in column ? column.entry : undefined,
      total: 'total' in column && column.total,
      searchable,
      sortable,
      link,
      startSort: (fieldRef === definition.defaultSortFieldRef && startSort) || '',
      responsive: modesWith(column, TableItemVisibility.onHeader),
      detailResponsive: modesWith(column, TableItemVisibility.onDetail),
      groupId: 'groupId' in column ? column.groupId : undefined,
      detailContext,
    };
  });

  return {
    pageSize: definition.rowsPerPage,
    pageModes: pageModesWith(definition.rowsPerPage),
    oneColumnModeBreakpoint: definition.oneColumnModeBreakpoint,
    rowDetail: {
      categorize: definition.categorizedDetails ?? false,
      groups: source.groups ?? definition.groups,
    },
    title: source.title ?? definition.title,
    emptyState: definition.emptyState,
    displayedColumns: columns.map(({ id }) => id),
    columns,
  };
}

function modesWith(column: TableColumnConfig, visibility: TableItemVisibility): Record<QorGridMode, boolean> {
  return {
    xs: column.xsmallView === visibility,
    sm: column.smallView === visibility,
    md: column.mediumView === visibility,
    lg: column.largeView === visibility,
  };
}

/** Puts the page size in place of the nearest one offered. Of two equally near ones the smaller is replaced. */
function pageModesWith(pageSize?: number | null): number[] {
  const modes = [5, 10, 15, 25, 50];
  if (pageSize && !modes.includes(pageSize)) {
    const nearest = modes.findIndex((mode, index) => !(pageSize > (mode + modes[index + 1]) / 2));
    modes[nearest] = pageSize;
  }
  return modes;
}

export function getTableActionLink(config: VeskDaloTableConfig, id: string): string | null | undefined {
  return config.columns.find((column) => column.id === id)?.link;
}

/** A column of a list that has no source. */
export interface MinimalTableColumn {
  prop: string;
  /** Defaults to `prop`. */
  id?: string;
  /** Defaults to the words of `prop`: "Data Emissione" for "dataEmissione". */
  name?: string;
  sortable?: boolean;
  searchable?: boolean;
  responsive?: Record<QorGridMode, boolean>;
  pipe?: VeskFormatter;
}

export function createMinimalTableConfig(
  columns: readonly MinimalTableColumn[],
): Pick<VeskDaloTableConfig, 'columns' | 'displayedColumns'> {
  const merged = columns.map(({ prop, id, name, sortable, searchable, responsive, pipe }) => ({
    id: id || prop,
    prop,
    label: name || deCamelCase(prop),
    sortable: sortable ?? true,
    searchable: searchable ?? true,
    responsive,
    pipe,
  }));
  return { columns: merged, displayedColumns: merged.map(({ id }) => id) };
}

function deCamelCase(name: string): string {
  const words = name.replace(/[A-Z]/g, ' $&');
  return words.charAt(0).toUpperCase() + words.slice(1);
}
