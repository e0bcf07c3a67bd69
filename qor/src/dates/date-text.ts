/** Matches only if the whole text is a date and time. Fraction and zone are optional. */
const DATE_TIME_TEXT = /^\d{4}-\d\d-\d\d[T ]\d\d:\d\d:\d\d(\.\d+)?(Z|[+-]\d\d:?\d\d)?$/;

const twoDigits = (value: number) => String(value).padStart(2, '0');

export function toDateText(date: Date): string {
  const year = String(date.getFullYear()).padStart(4, '0');
  return `${year}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
}

/** The local time without a zone, because the server stores local times. */
export function toDateTimeText(date: Date): string {
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].map(twoDigits).join(':');
  return `${toDateText(date)}T${time}`;
}

/** Reads the clock time of a server text and drops its zone, so that a due date never slips a day. */
export function fromDateTimeText(text: string): Date {
  return new Date(text.slice(0, 19).replace(' ', 'T'));
}

export function isDateTimeText(value: unknown): value is string {
  return typeof value === 'string' && DATE_TIME_TEXT.test(value);
}
