/*
 * Turns the two bounds of a billed period into a short Italian text, naming a shared month or year
 * only once.
 */
import { toDate } from '@vesk-common/text/server-dates';

const monthName = new Intl.DateTimeFormat('it', { month: 'short' });
const MONTHS = Array.from({ length: 12 }, (_, month) =>
  monthName.format(new Date(2000, month)).toUpperCase(),
);

type Bound = Date | string | null | undefined;

/** The months that an invoice bills: "GEN - MAR 2021", "DIC 2020 - GEN 2021" or "MAR 2021". */
export function billingPeriod(from: Bound, to: Bound): string | undefined {
  // Drops missing bounds and invalid dates, whose number is NaN. With one bound left, `first` and
  // `last` are the same date.
  const bounds = [toDate(from), toDate(to)].flatMap((bound) => (bound && Number(bound) ? bound : []));
  const [first, last] = [bounds.at(0), bounds.at(-1)];
  if (!first || !last) {
    return undefined;
  }
  const month = (date: Date) => MONTHS[date.getMonth()];
  // The year is included, so MAR 2020 and MAR 2021 stay different.
  const [start, end] = [first, last].map((date) => `${month(date)} ${date.getFullYear()}`);
  if (start === end) {
    return end;
  }
  return `${first.getFullYear() === last.getFullYear() ? month(first) : start} - ${end}`;
}
