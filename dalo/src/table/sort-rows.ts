/*
 * Sorts table rows by several orders, where a later order counts only if the earlier ones find two
 * rows equal.
 */
import { isEmpty } from '@qor/core/is-empty';

type SortDirection = 'asc' | 'desc';

interface RowOrder<T> {
  direction: SortDirection;
  valueOf: (row: T) => unknown;
}

/**
 * Compares digits as numbers, so "Via Po 2" comes before "Via Po 10".
 */
const byText = new Intl.Collator('it', { numeric: true });

/** Sorts by the first order, and equal rows by the next one. Rows without a value come last. */
export function sortRows<T>(rows: readonly T[], orders: readonly RowOrder<T>[]): T[] {
  return [...rows].sort((a, b) => {
    for (const { direction, valueOf } of orders) {
      const difference = compare(valueOf(a), valueOf(b), direction === 'asc' ? 1 : -1);
      if (difference) {
        return difference;
      }
    }
    return 0;
  });
}

function compare(a: unknown, b: unknown, sign: 1 | -1): number {
  // Leaves out `sign`, so that empty values stay last in descending order, too.
  if (isEmpty(a) || isEmpty(b)) {
    return Number(isEmpty(a)) - Number(isEmpty(b));
  }
  // `Number` turns dates into milliseconds, so they sort by time.
  return sign * (isText(a) || isText(b) ? byText.compare(String(a), String(b)) : Number(a) - Number(b));
}

const isText = (value: unknown) => typeof value === 'string';
