import { HttpParams } from '@angular/common/http';
import { fromDateTimeText, isDateTimeText, toDateTimeText } from '../dates/date-text';

/** How dates are converted: "datetime" writes local date-time texts and reads them back as dates. */
export type DateMode = 'datetime';

/**
 * A copy in which every date is written as text. Files, forms, parameter objects and objects with a `toJSON` pass
 * untouched.
 */
export function jsonPrepareDates(value: unknown, _mode: DateMode): unknown {
  return convert(value, hasFields, (leaf) => (leaf instanceof Date ? toDateTimeText(leaf) : leaf));
}

/** A copy in which every text that is wholly a date-time is a date. Objects of classes pass untouched. */
export function jsonReviveDates(value: unknown, _mode: DateMode): unknown {
  return convert(value, isPlainRecord, (leaf) => (isDateTimeText(leaf) ? fromDateTimeText(leaf) : leaf));
}

/**
 * Copies each record at once and then replaces only converted values, because answers have tens of thousands of them.
 */
function convert(
  value: unknown,
  isCopied: (value: object) => boolean,
  leaf: (value: unknown) => unknown,
): unknown {
  if (Array.isArray(value)) {
    return value.map((item) => convert(item, isCopied, leaf));
  }
  if (typeof value !== 'object' || !value || !isCopied(value)) {
    return leaf(value);
  }
  const copy: Record<string, unknown> = { ...value };
  for (const key in copy) {
    const converted = convert(copy[key], isCopied, leaf);
    if (converted !== copy[key]) {
      copy[key] = converted;
    }
  }
  return copy;
}

/** False for files, forms, parameter objects and objects with a `toJSON`. */
function hasFields(value: object): boolean {
  return (
    Object.prototype.toString.call(value) === '[object Object]' &&
    !('toJSON' in value || value instanceof HttpParams)
  );
}

function isPlainRecord(value: object): boolean {
  return [Object.prototype, null].includes(Object.getPrototypeOf(value));
}
