import { AidFieldDefinition, MotivoReclamoDefinition } from '../models/motivi-reclamo';

/** A section of extra fields. */
export interface ExtraFieldGroup {
  category: string;
  fields: AidFieldDefinition[];
}

const ONLY_CATEGORY = 'Informazioni aggiuntive';
const MASTER = 10;

/** Compares by Italian sorting rules. */
const { compare } = new Intl.Collator('it');

/** The visible fields by category; its letter case doesn't matter. The fields of a master workflow form one section. */
export function groupExtraFields(
  definitions: readonly AidFieldDefinition[] | null | undefined,
  { motivoGuid, idtMaster }: MotivoReclamoDefinition,
): ExtraFieldGroup[] {
  const isMaster = Boolean(motivoGuid) && idtMaster === MASTER;
  const fields = (definitions ?? [])
    .filter(({ hidden }) => !hidden)
    .map((field) => ({ ...field, category: (!isMaster && field.category) || ONLY_CATEGORY }))
    .sort(
      (one, other) =>
        compare(one.category, other.category) ||
        (one.ordinalPosition ?? 0) - (other.ordinalPosition ?? 0) ||
        compare(one.caption, other.caption),
    );
  const groups = new Map<string, ExtraFieldGroup>();
  for (const field of fields) {
    const key = field.category.toLowerCase();
    const group = groups.get(key) ?? { category: field.category, fields: [] };
    groups.set(key, group);
    group.fields.push(field);
  }
  return [...groups.values()];
}

/** The stored values of these fields. Letter case of the names doesn't matter. */
export function storedFieldValues(
  fields: readonly Pick<AidFieldDefinition, 'name'>[],
  aidFields: Record<string, unknown> | null | undefined,
): Record<string, unknown> {
  const stored = new Map(Object.entries(aidFields ?? {}).map(([name, value]) => [name.toUpperCase(), value]));
  return Object.fromEntries(
    fields
      .filter(({ name }) => stored.has(name.toUpperCase()))
      .map(({ name }) => [name, stored.get(name.toUpperCase()) ?? null]),
  );
}
