import { Pipe, PipeTransform } from '@angular/core';
import { toDateTimeText } from '../dates/date-text';
import { wordSearch } from '../text/search';

/** One choice of a list. */
export interface QorListItem<T = unknown> {
  value: T;
  label: string;
  description?: string;
  /** Further lines. */
  meta?: string[];
  /** A glyph of the icon font, before the label. */
  icon?: string;
}

/**
 * A number, a flag or a date is the same choice as its text, because the server stores either. A day is the same choice
 * as its midnight.
 */
export function choiceKey(value: unknown): unknown {
  const key = value instanceof Date ? toDateTimeText(value) : value;
  return ['number', 'boolean', 'string'].includes(typeof key) ? String(key).replace(/T00:00:00$/, '') : key;
}

/** True if both are the same choice. */
export const isSame = (one: unknown, other: unknown) => choiceKey(one) === choiceKey(other);

/** How a select shows the chosen items: "full" shows all their lines, but only the first of many items. */
export type SelectTriggerMode = 'default' | 'full';

/** By default all lines show if the list has more than labels, because these lines tell the choices apart. */
export function showsAllLines(mode: SelectTriggerMode | undefined, hasLines: boolean | undefined): boolean {
  return mode ? mode === 'full' : Boolean(hasLines);
}

type Reader<T, R> = (keyof T & string) | ((record: T) => R);

function read<T, R>(record: T, reader: Reader<T, R>): R {
  return typeof reader === 'function' ? reader(record) : (record[reader] as R);
}

/**
 * Turns records into choices. Without `value` the record itself is the value. Gives null while there are no records.
 */
@Pipe({ name: 'listItems' })
export class ListItemsPipe implements PipeTransform {
  transform<T>(
    records: readonly T[] | null | undefined,
    value: Reader<T, unknown> | null,
    label: Reader<T, string | null | undefined>,
    description?: Reader<T, string | null | undefined>,
    meta?: Reader<T, string[]>,
  ): QorListItem[] | null {
    return (
      records?.map((record) => ({
        value: value ? read(record, value) : record,
        label: read(record, label) ?? '',
        description: (description && read(record, description)) ?? undefined,
        meta: meta && read(record, meta),
      })) ?? null
    );
  }
}

/** The choices that contain the typed text or its words. */
export function searchItems(items: readonly QorListItem[], typed: string): readonly QorListItem[] {
  const isFound = wordSearch(typed);
  return typed.trim()
    ? items.filter(({ label, description = '', meta = [] }) =>
        isFound([label, description, ...meta].join(' ')),
      )
    : items;
}

/** A sample choice with lines as long as the longest of the list, except for the longest hundredth. */
export function longLines(items: readonly QorListItem[]): QorListItem {
  const long = (line: (item: QorListItem) => string | undefined) =>
    items.map((item) => line(item) ?? '').sort((a, b) => b.length - a.length)[Math.floor(items.length / 100)];
  const metaLines = items.reduce((most, { meta = [] }) => Math.max(most, meta.length), 0);
  return {
    value: null,
    label: long(({ label }) => label),
    description: long(({ description }) => description),
    meta: Array.from({ length: metaLines }, (_, index) => long(({ meta }) => meta?.[index])),
  };
}
