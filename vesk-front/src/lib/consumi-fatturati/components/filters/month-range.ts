const MOST_MONTHS = 96;

const monthOf = (date: Date) => date.getFullYear() * 12 + date.getMonth();

/** True for 1 to 96 months. Only year and month count, because the picker leaves a time on the date. */
export function isMonthRange(from: Date | null, to: Date | null): boolean {
  const months = from && to ? monthOf(to) - monthOf(from) : -1;
  return months >= 0 && months < MOST_MONTHS;
}
