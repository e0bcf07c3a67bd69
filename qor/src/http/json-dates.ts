import { HttpParams, HttpResponse } from '@angular/common/http';
import { fromDateTimeText, isDateTimeText, toDateTimeText } from '../dates/date-text';

/** How dates are converted: "datetime" writes local date-time texts and reads them back as dates. */
export type DateMode = 'datetime';

/** A copy in which every date is written as text. Files, forms and parameter objects pass untouched. */
export function jsonPrepareDates(value: unknown, _mode: DateMode): unknown {
  return convert(value, (leaf) => (leaf instanceof Date ? toDateTimeText(leaf) : leaf));
}

/** A copy in which every text that is wholly a date-time is a date. */
export function jsonReviveDates(value: unknown, _mode: DateMode): unknown {
  return convert(value, (leaf) => (isDateTimeText(leaf) ? fromDateTimeText(leaf) : leaf));
}

/**
 * Copies each record at once and then replaces only converted values, because answers have tens of thousands of them.
 */
function convert(value: unknown, leaf: (value: unknown) => unknown): unknown {
  if (Array.isArray(value)) {
    return value.map((item) => convert(item, leaf));
  }
  if (!isRecord(value)) {
    return leaf(value);
  }
  const copy = { ...value };
  for (const key in copy) {
    const converted = convert(copy[key], leaf);
    if (converted !== copy[key]) {
      copy[key] = converted;
    }
  }
  return copy;
}

const WHOLE = [HttpParams, HttpResponse];

/** Records and objects of classes, but not dates, files, forms, parameters and whole responses. */
function isRecord(value: unknown): value is Record<string, unknown> {
  return (
    Object.prototype.toString.call(value) === '[object Object]' &&
    !WHOLE.some((type) => value instanceof type)
  );
}
