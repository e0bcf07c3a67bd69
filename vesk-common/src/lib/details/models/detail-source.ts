import { DetailSourceConfig, DetailSourceField, DetailSourceGroup } from './detail-config';

/** A group with its fields, in the short form that `providers/details` uses. */
export interface DetailGroupRows extends DetailSourceGroup {
  /** Path to the group's values in the record. By default they are in the record itself. */
  path?: string;
  /** Keys are the fields' `fieldRef`, which is also the default of `prop`. */
  fields: Record<string, FieldText>;
}

type FieldText = Omit<DetailSourceField, 'fieldRef' | 'groupId' | 'prop'> & { prop?: string };

/** Makes a source from groups. The `showFn` of a group is the default for its fields. */
export function detailSource(detailId: string, groups: DetailGroupRows[]): DetailSourceConfig {
  return {
    detailId,
    groups: groups.map(({ groupId, label, showFn }) => ({ groupId, label, showFn })),
    fields: groups.flatMap(({ groupId, path, showFn, fields }) =>
      Object.entries(fields).map(([fieldRef, { prop = fieldRef, ...field }]) => ({
        showFn,
        ...field,
        fieldRef,
        groupId,
        prop: path ? `${path}.${prop}` : prop,
      })),
    ),
  };
}
