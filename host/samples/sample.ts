import type { Action } from '@ngrx/store';
import type { TableConfig } from '@vesk-common-root/public-api';

/** What shows a widget well with the sample customers. */
export interface Sample {
  inputs?: Record<string, unknown>;
  /** The widget is a dialog, and gets this. */
  data?: unknown;
  /** What the widget reads in the page's own address. */
  address?: Record<string, string>;
  /** What the customer chose before, such as a supply. */
  actions?: readonly Action[];
}

/** By element name. */
export type Samples = Readonly<Record<string, Sample>>;

/** The address of a widget, for links from another one. */
export const page = (name: string, inputs: object) =>
  `/${name}?inputs=${encodeURIComponent(JSON.stringify(inputs))}`;

/** A detail shows these, in this order. */
export const detail = (...fieldRefs: string[]) => ({ fields: fieldRefs.map((fieldRef) => ({ fieldRef })) });

const IN_ROW = { xsmallView: 1, smallView: 1, mediumView: 1, largeView: 1 };
const IN_OPEN_ROW = { ...IN_ROW, xsmallView: 2, smallView: 2 };

/** A table shows these columns, in this order, and some of them on a phone too; then its actions, by their pages. */
export const table = (
  columns: string[],
  onPhone = columns.slice(0, 2),
  actions: Record<string, string | null> = {},
): TableConfig => ({
  rowsPerPage: 10,
  columns: columns.map((fieldRef) => ({
    fieldRef,
    ...(onPhone.includes(fieldRef) ? IN_ROW : IN_OPEN_ROW),
  })),
  actions: Object.entries(actions).map(([actionRef, link]) => ({ actionRef, link, ...IN_OPEN_ROW })),
});
