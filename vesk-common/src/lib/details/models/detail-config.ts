import type { VeskFormatter } from '@vesk-common/pipes';
import type { StateSource } from '@vesk-common/state-mark/state-tone';

/** One field that a kind of detail can show. */
export interface DetailSourceField {
  /** The key of the field in configurations and templates. */
  fieldRef: string;
  label: string;
  /** Dotted path of the value in the record, spelled as the server spells it: queries ask for the same path. */
  prop: string;
  groupId: string;
  pipe?: VeskFormatter;
  state?: StateSource;
  /** Whether the field shows for a record, which may be absent. */
  showFn?(dataSet?: object): unknown;
  /** True when the edit button runs `editFn`. */
  editable?: boolean;
  editFn?(): void;
  /** Reads the value. By default it is made from `prop`. */
  getterValue?(dataSet?: object): unknown;
}

export interface DetailSourceGroup {
  groupId: string;
  label: string;
  showFn?(dataSet?: object): unknown;
}

/** Everything that the details of one kind can show. All screens share it: copy it before you change it. */
export interface DetailSourceConfig {
  /** The feature's key in square brackets and a name: "[fatture] dettaglio". */
  detailId: string;
  fields: DetailSourceField[];
  groups: DetailSourceGroup[];
}

/** A field that a screen shows. Other keys than `fieldRef` replace those of the source. */
export type DetailFieldConfig = Pick<DetailSourceField, 'fieldRef'> & Partial<DetailSourceField>;

/** The fields of a source that a screen shows, in their order. `grouped` shows one card for each group. */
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

export function mapDetailSourceFields(fields: DetailSourceField[] = []): Record<string, DetailSourceField> {
  return Object.fromEntries(fields.map((field) => [field.fieldRef, field]));
}
