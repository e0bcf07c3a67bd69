import type { Action } from '@ngrx/store';
import type { TableConfig } from '@vesk-common-root/public-api';

/** Settings that show a widget with the data of the sample customers. */
export interface Sample {
  inputs?: Record<string, unknown>;
  /** The data of the dialog, if the widget is one. */
  data?: unknown;
  /** The part of the page's address that the widget reads. */
  address?: Record<string, string>;
  /** Actions that select a record first, such as a supply. */
  actions?: readonly Action[];
  /** A remark below the widget, such as why it shows nothing here. */
  note?: string;
}

/** Samples by element name. */
export type Samples = Readonly<Record<string, Sample>>;

/** The address of a widget, for links from another one. Without "/" at the start, it also works below "/clienti/". */
export const page = (name: string, inputs: object) =>
  `${name}?inputs=${encodeURIComponent(JSON.stringify(inputs))}`;

/** The fields of a detail, in this order. */
export const detail = (...fieldRefs: string[]) => ({ fields: fieldRefs.map((fieldRef) => ({ fieldRef })) });

const IN_ROW = { xsmallView: 1, smallView: 1, mediumView: 1, largeView: 1 };
const IN_OPEN_ROW = { ...IN_ROW, xsmallView: 2, smallView: 2 };
const ON_LAPTOP = { ...IN_OPEN_ROW, mediumView: 2 };

/** The number of columns that fit on an upright tablet beside the actions. */
const TABLET_COLUMNS = 5;

/** The columns of a table, those that a phone shows too, and its actions. */
export const table = (
  columns: string[],
  onPhone = columns.slice(0, 2),
  actions: Record<string, string | null> = {},
): TableConfig => ({
  rowsPerPage: 10,
  columns: columns.map((fieldRef, index) => ({
    fieldRef,
    ...(onPhone.includes(fieldRef) ? IN_ROW : index < TABLET_COLUMNS ? IN_OPEN_ROW : ON_LAPTOP),
  })),
  actions: Object.entries(actions).map(([actionRef, link]) => ({
    actionRef,
    link,
    ...(columns.length > TABLET_COLUMNS ? ON_LAPTOP : IN_OPEN_ROW),
  })),
});
