import { DetailSourceConfig, DetailSourceField, DetailSourceGroup } from './detail-config';

/** A group as the sources write it, with its fields. */
export interface DetailGroupRows extends DetailSourceGroup {
  /** The part of the record that holds the group's values; without it, the record itself. */
  path?: string;
  /** By their `fieldRef`, which is the server's name too where no `prop` is given. */
  fields: Record<string, FieldText>;
}

type FieldText = Omit<DetailSourceField, 'fieldRef' | 'groupId' | 'prop'> & { prop?: string };

/** Makes the source that a list of groups describes. A group's rule holds for its fields too. */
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
