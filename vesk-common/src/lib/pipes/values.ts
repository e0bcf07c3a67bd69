import { CurrencyPipe, DatePipe, DecimalPipe } from '@angular/common';
import { fromDateTimeText, isDateTimeText } from '@qor/dates/date-text';
import { formatted } from './formatted';

/** Gives the text that a table, a detail and their search show for a value. */
export interface VeskFormatter {
  transform(value: unknown): string | null;
}

const LOCALE = 'it';
const dates = new DatePipe(LOCALE);
const amounts = new CurrencyPipe(LOCALE, 'EUR');
const numbers = new DecimalPipe(LOCALE);

export function dateFormat(format = 'shortDate'): VeskFormatter {
  const write = (value: unknown) => {
    if (isDateTimeText(value)) {
      return dates.transform(fromDateTimeText(value), format);
    }
    // Any other text stays as it is: the kit would read 05/03 as the 3rd of May.
    const isText = typeof value === 'string' && !/^\d{4}-\d\d/.test(value);
    return isText ? value || null : dates.transform(value as Date, format);
  };
  return { transform: (value) => formatted(value, () => write(value)) };
}

export function moneyFormat(code = 'EUR'): VeskFormatter {
  return { transform: (value) => formatted(value, () => amounts.transform(value as number, code)) };
}

/** At least one digit before the comma, and from so many to so many after it. */
export function numberFormat(digits = '1.0-3'): VeskFormatter {
  return { transform: (value) => formatted(value, () => numbers.transform(value as number, digits)) };
}

/** How each kind of value reads, wherever it shows: in tables, details and their search, on cards and charts. */
export const VALUES = {
  date: dateFormat(),
  month: dateFormat('MMMM y'),
  money: moneyFormat(),
  /** In sentences and sums: cents count. */
  amount: numberFormat('1.0-2'),
  /** What a meter shows. */
  reading: numberFormat(),
  /** And power. */
  energy: numberFormat(),
  /** Coefficients and indices: small decimals count. */
  factor: numberFormat('1.0-6'),
  /** Of a card, and of what stands for it at the gateway, nobody reads more than the end. */
  card: { transform: (value) => (value ? `•••• ${String(value).slice(-4)}` : null) },
} satisfies Record<string, VeskFormatter>;

export type ValueKind = keyof typeof VALUES;

/** A value that nobody gave a format. Whole numbers may be codes and stay as they are. */
export function plainText(value: unknown): string {
  if (value instanceof Date || isDateTimeText(value)) {
    return VALUES.date.transform(value) ?? '';
  }
  const isFraction = typeof value === 'number' && !Number.isInteger(value);
  return (isFraction ? VALUES.factor.transform(value) : String(value ?? '')) ?? '';
}
