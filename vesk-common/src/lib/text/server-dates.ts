import { fromDateTimeText, toDateText, toDateTimeText } from '@qor/dates/date-text';
import { readStored } from '@qor/forms/stored-value';

type Missing = null | undefined;

/** Reads a server date by its clock time, whatever zone follows. An empty text stays as it is. */
export function toDate<T extends Date | string | Missing>(value: T): Date | Extract<T, Missing> {
  return value && typeof value === 'string' ? fromDateTimeText(value) : (value as Date | Extract<T, Missing>);
}

/**
 * The local date and time as the server expects them, or the date alone with `resetTime`. A text that is no date stays
 * as it is.
 */
export function toDateTimeString<T extends Date | string | Missing>(
  value: T,
  resetTime = false,
): string | Extract<T, Missing> {
  const date = readStored(value, 'day') as Date | Missing;
  if (!date) {
    return value as string | Extract<T, Missing>;
  }
  return resetTime ? toDateText(date) : toDateTimeText(date);
}
