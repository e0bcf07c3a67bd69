/** The sample data has dates relative to today, so that some bills and readings are always due. */
export function daysFromToday(days: number, hour = 0): string {
  const date = new Date();
  date.setDate(date.getDate() + days);
  date.setHours(hour, 0, 0, 0);
  return dateTimeText(date);
}

/** A day of the month that is `months` after the current one. Day 0 ends the month before. */
export function monthsFromNow(months: number, day = 1): string {
  const today = new Date();
  return dateTimeText(new Date(today.getFullYear(), today.getMonth() + months, day));
}

/** Local time without a zone, as the server writes it. */
export function dateTimeText(date: Date): string {
  const two = (value: number) => String(value).padStart(2, '0');
  const day = `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
  return `${day}T${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`;
}
