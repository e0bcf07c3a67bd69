import { formatDate } from '@angular/common';
import { toDate } from '@vesk-common/helpers';

type Bound = Date | string | null | undefined;

/** The months that an invoice bills: "GEN - MAR 2021", "DIC 2020 - GEN 2021" or "MAR 2021". */
export function billingPeriod(from: Bound, to: Bound): string | undefined {
  const bounds = [toDate(from), toDate(to)].filter((bound) => bound instanceof Date);
  const [first, last] = [bounds.at(0), bounds.at(-1)];
  if (!first || !last) {
    return undefined;
  }
  const write = (date: Date, format: string) => formatDate(date, format, 'it').toUpperCase();
  const end = write(last, 'MMM yyyy');
  if (write(first, 'MMM yyyy') === end) {
    return end;
  }
  return `${write(first, first.getFullYear() === last.getFullYear() ? 'MMM' : 'MMM yyyy')} - ${end}`;
}
