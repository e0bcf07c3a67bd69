interface ListArgs {
  /** Such as "dataEmissione desc, idfattura". */
  sort?: string;
  first?: number;
  offset?: number;
}

/** Sorts the rows of a list query and returns the page that the query asks for. */
export function sortedPage<T extends object>(rows: T[], { sort, first, offset = 0 }: ListArgs): T[] {
  const keys = (sort ?? '').split(',').map((key) => key.trim().split(' ') as [keyof T, string?]);
  const ordered = [...rows].sort((a, b) =>
    keys.reduce(
      (order, [key, direction]) => order || compare(a[key], b[key]) * (direction === 'desc' ? -1 : 1),
      0,
    ),
  );
  return ordered.slice(offset, first === undefined ? undefined : offset + first);
}

function compare(a: unknown, b: unknown): number {
  return typeof a === 'number' && typeof b === 'number'
    ? a - b
    : String(a ?? '').localeCompare(String(b ?? ''));
}
