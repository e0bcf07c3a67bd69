/*
 * Turns a record or an array-like into a list of key and value pairs; null gives an empty list.
 */
import { Pipe, PipeTransform } from '@angular/core';

@Pipe({ name: 'dictionary' })
export class DictionaryPipe implements PipeTransform {
  transform<T>(record: Record<string, T> | ArrayLike<T> | null | undefined): { key: string; value: T }[] {
    return Object.entries(record ?? {}).map(([key, value]) => ({ key, value }));
  }
}
