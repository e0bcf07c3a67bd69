/** Reads the value at a path such as "site.city". Gives undefined if a part of the path is missing. */
export function propertyGetter(path: string): (record: unknown) => unknown {
  const names = path.split('.');
  return (record) =>
    names.reduce<unknown>(
      (value, name) => (value as Record<string, unknown> | null | undefined)?.[name],
      record,
    );
}
