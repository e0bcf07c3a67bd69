import type { Action } from '@ngrx/store';
import type { TableConfig } from '@vesk-common/table/models/table-config';

/** What shows a widget well with the sample customers. */
export interface Sample {
  inputs?: Record<string, unknown>;
  /** The widget is a dialog, and gets this. */
  data?: unknown;
  /** What the customer chose before, such as a supply. */
  actions?: readonly Action[];
}

/** By element name. */
export type Samples = Readonly<Record<string, Sample>>;

/** A detail shows these, in this order. */
export const detail = (...fieldRefs: string[]) => ({ fields: fieldRefs.map((fieldRef) => ({ fieldRef })) });

/** A table shows these columns, in this order. */
export const table = (columns: string[], more: Partial<TableConfig> = {}): TableConfig => ({
  rowsPerPage: 10,
  columns: columns.map((fieldRef) => ({ fieldRef, sortable: true, searchable: true })),
  ...more,
});
