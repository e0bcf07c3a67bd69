const MOST_MONTHS = 96;

const monthOf = (date: Date) => date.getFullYear() * 12 + date.getMonth();

/** One month or more, and not eight years. Pickers leave a time on the first day of a month, which says nothing. */
export function isMonthRange(from: Date | null, to: Date | null): boolean {
  const months = from && to ? monthOf(to) - monthOf(from) : -1;
  return months >= 0 && months < MOST_MONTHS;
}
