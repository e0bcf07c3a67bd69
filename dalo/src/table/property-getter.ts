/** Reads the value under names joined by dots; nothing where the record or a step on the way is missing. */
export function propertyGetter(path: string): (record: unknown) => unknown {
  const names = path.split('.');
  return (record) =>
    names.reduce<unknown>(
      (value, name) => (value as Record<string, unknown> | null | undefined)?.[name],
      record,
    );
}
