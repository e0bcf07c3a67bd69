import { Pipe, PipeTransform } from '@angular/core';
import { Observable, debounceTime, isObservable, of } from 'rxjs';

/** Emits the latest value of a stream after a pause. Emits a plain value at once. */
@Pipe({ name: 'debounce' })
export class DebouncePipe implements PipeTransform {
  transform<T>(value: Observable<T> | T, delay = 100): Observable<T> {
    return isObservable(value) ? value.pipe(debounceTime(delay)) : of(value);
  }
}

@Pipe({ name: 'dictionary' })
export class DictionaryPipe implements PipeTransform {
  transform<T>(record: Record<string, T> | ArrayLike<T> | null | undefined): { key: string; value: T }[] {
    return Object.entries(record ?? {}).map(([key, value]) => ({ key, value }));
  }
}

/** The texts that contain the search text, in any letter case. */
@Pipe({ name: 'filter' })
export class FilterPipe implements PipeTransform {
  transform(texts: string[] | null | undefined, search?: string | null): string[] {
    if (!texts || !search) {
      return texts ?? [];
    }
    const searched = search.toLowerCase();
    return texts.filter((text) => text.toLowerCase().includes(searched));
  }
}

@Pipe({ name: 'keys' })
export class KeysPipe implements PipeTransform {
  transform(record: object | null | undefined): string[] {
    return Object.keys(record ?? {});
  }
}

/** The name of a field, or a function that returns the value to compare. */
export type SortKey<T> = keyof T | ((item: T) => unknown);

/** Sorts the given array itself in ascending order, by the first key and then by the next ones. */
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

/** Calls a function of the component only when its value changes. */
@Pipe({ name: 'pipeFunction' })
export class PipeFunction implements PipeTransform {
  transform<V, R, C>(value: V, handler: (this: C, value: V) => R, context?: C): R {
    return handler.call(context as C, value);
  }
}

/** Calls a function of the component only when its value or another argument changes. */
@Pipe({ name: 'pipeFunction2' })
export class PipeFunction2 implements PipeTransform {
  transform<V, A extends unknown[], R>(value: V, handler: (value: V, ...rest: A) => R, ...rest: A): R {
    return handler(value, ...rest);
  }
}
