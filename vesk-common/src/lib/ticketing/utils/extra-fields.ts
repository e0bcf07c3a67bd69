import { AidFieldDefinition, MotivoReclamoDefinition } from '../models/motivi-reclamo';

/** A section of the fields that a request type adds. */
export interface ExtraFieldGroup {
  category: string;
  fields: AidFieldDefinition[];
}

const ONLY_CATEGORY = 'Informazioni aggiuntive';
const MASTER = 10;

/** Compares as Italian lists are sorted. */
const { compare } = new Intl.Collator('it');

/** The visible fields by category, whatever its letter case. Those of a master workflow form one section. */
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

/** What a stored request holds for these fields. Names match in any letter case. */
export function storedFieldValues(
  fields: readonly AidFieldDefinition[],
  aidFields: Record<string, unknown> | null | undefined,
): Record<string, unknown> {
  const stored = new Map(Object.entries(aidFields ?? {}).map(([name, value]) => [name.toUpperCase(), value]));
  return Object.fromEntries(
    fields
      .filter(({ name }) => stored.has(name.toUpperCase()))
      .map(({ name }) => [name, stored.get(name.toUpperCase()) ?? null]),
  );
}
