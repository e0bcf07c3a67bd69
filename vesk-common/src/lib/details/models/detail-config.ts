import type { VeskFormatter } from '@vesk-common/pipes';
import type { StateSource } from '@vesk-common/state-mark/state-tone';

/** One field that a kind of detail can show. */
export interface DetailSourceField {
  /** Its key: configurations and templates name the field by it. */
  fieldRef: string;
  label: string;
  /** Dotted path of the value in the record, spelled as the server spells it: queries ask for the same path. */
  prop: string;
  groupId: string;
  pipe?: VeskFormatter;
  state?: StateSource;
  /** Whether the field shows for a record, which may be absent. */
  showFn?(dataSet?: object): unknown;
  /** Its edit button works: `editFn` is what it runs. */
  editable?: boolean;
  editFn?(): void;
  /** Reads the value; the detail widget makes it from `prop`. */
  getterValue?(dataSet?: object): unknown;
}

export interface DetailSourceGroup {
  groupId: string;
  label: string;
  showFn?(dataSet?: object): unknown;
}

/** Everything that the details of one kind can show. One record for all: who needs another list copies it. */
export interface DetailSourceConfig {
  /** The feature's key in square brackets and a name: "[fatture] dettaglio". */
  detailId: string;
  fields: DetailSourceField[];
  groups: DetailSourceGroup[];
}

/** A field that a screen shows. Further keys replace those of the source. */
export type DetailFieldConfig = Pick<DetailSourceField, 'fieldRef'> & Partial<DetailSourceField>;

/** What one screen shows of a source, in its order: in one card, or `grouped` in a card for each group. */
export interface DetailConfig {
  grouped?: boolean;
  fields: DetailFieldConfig[];
}

export const DEFAULT_DETAIL_DEF: DetailSourceConfig & DetailConfig = {
  detailId: '',
  grouped: false,
  fields: [],
  groups: [],
};

export function mapDetailSourceFields(fields: DetailSourceField[]): Record<string, DetailSourceField> {
  return Object.fromEntries(fields.map((field) => [field.fieldRef, field]));
}
