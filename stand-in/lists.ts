interface ListArgs {
  /** Such as "dataEmissione desc, idfattura". */
  sort?: string;
  first?: number;
  offset?: number;
}

/** The rows of a list query in their order, and of them one page. */
export function listed<T extends object>(rows: T[], { sort, first, offset = 0 }: ListArgs): T[] {
  const keys = (sort ?? '').split(',').map((key) => key.trim().split(' ') as [keyof T, string?]);
  const ordered = [...rows].sort((a, b) =>
    keys.reduce((order, [key, way]) => order || compare(a[key], b[key]) * (way === 'desc' ? -1 : 1), 0),
  );
  return ordered.slice(offset, first === undefined ? undefined : offset + first);
}

function compare(a: unknown, b: unknown): number {
  return typeof a === 'number' && typeof b === 'number'
    ? a - b
    : String(a ?? '').localeCompare(String(b ?? ''));
}
