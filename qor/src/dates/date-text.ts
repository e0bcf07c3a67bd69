/** A text that is wholly a date and time, with or without a fraction and a zone. */
const DATE_TIME_TEXT = /^\d{4}-\d\d-\d\d[T ]\d\d:\d\d:\d\d(\.\d+)?(Z|[+-]\d\d:?\d\d)?$/;

const twoDigits = (value: number) => String(value).padStart(2, '0');

export function toDateText(date: Date): string {
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
}

/** The clock time that the user sees, without a zone: the server keeps local times. */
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
