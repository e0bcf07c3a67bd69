import { Pipe, PipeTransform } from '@angular/core';

/** The name of a field, or what an item is compared by. */
export type SortKey<T> = keyof T | ((item: T) => unknown);

/** Sorts the very list that it is given, rising, by one key after the other. */
@Pipe({ name: 'orderBy' })
export class OrderByPipe implements PipeTransform {
  transform<T>(list: T[], ...keys: SortKey<T>[]): T[];
  transform<T>(list: T[] | null | undefined, ...keys: SortKey<T>[]): T[] | null | undefined;
  transform<T>(list: T[] | null | undefined, ...keys: SortKey<T>[]): T[] | null | undefined {
    return (
      list?.sort((one, other) =>
        keys.reduce((order, key) => order || compare(valueOf(one, key), valueOf(other, key)), 0),
      ) ?? list
    );
  }
}

function valueOf<T>(item: T, key: SortKey<T>): unknown {
  return typeof key === 'function' ? key(item) : item[key];
}

/** Values that can't be compared, such as a missing one, count as equal. */
function compare(one: unknown, other: unknown): number {
  const [a, b] = [one, other] as [number, number];
  return Number(a > b) - Number(a < b);
}
