import { DetailSourceConfig, DetailSourceField, DetailSourceGroup } from './detail-config';

/** A group as the sources write it, with its fields. */
export interface DetailGroupRows extends DetailSourceGroup {
  /** The part of the record that holds the group's values; without it, the record itself. */
  path?: string;
  fields: FieldRow[];
}

/** A field as the sources write it. Its `prop` is its `fieldRef`, unless given. */
type FieldRow = Omit<DetailSourceField, 'groupId' | 'prop'> & { prop?: string };

/** Makes the source that a list of groups describes. A group's rule holds for its fields too. */
export function detailSource(detailId: string, groups: DetailGroupRows[]): DetailSourceConfig {
  return {
    detailId,
    groups: groups.map(({ groupId, label, showFn }) => ({ groupId, label, showFn })),
    fields: groups.flatMap(({ groupId, path, showFn, fields }) =>
      fields.map((field) => {
        const prop = field.prop ?? field.fieldRef;
        return { showFn, ...field, groupId, prop: path ? `${path}.${prop}` : prop };
      }),
    ),
  };
}
