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
    // Any other text stays as it is, because `DatePipe` would read 05/03 as the 3rd of May.
    const isText = typeof value === 'string' && !/^\d{4}-\d\d/.test(value);
    return isText ? value || null : dates.transform(value as Date, format);
  };
  return { transform: (value) => formatted(value, () => write(value)) };
}

export function moneyFormat(code = 'EUR'): VeskFormatter {
  return { transform: (value) => formatted(value, () => amounts.transform(value as number, code)) };
}

/** "1.0-3" means at least one digit before the comma, and up to three after it. */
export function numberFormat(digits = '1.0-3'): VeskFormatter {
  return { transform: (value) => formatted(value, () => numbers.transform(value as number, digits)) };
}

/** The format of each kind of value. All screens, charts and searches use it. */
export const VALUES = {
  date: dateFormat(),
  month: dateFormat('MMMM y'),
  money: moneyFormat(),
  /** Quantities and percentages in a text, with up to two decimals. */
  amount: numberFormat('1.0-2'),
  /** Meter readings. */
  reading: numberFormat(),
  /** Energy and power. */
  energy: numberFormat(),
  /** Coefficients and indices, with up to six decimals. */
  factor: numberFormat('1.0-6'),
  /** Numbers as the server gives them, with all decimals. */
  exact: numberFormat('1.0-20'),
  /** Card numbers, and the gateway's tokens for them: only the last four characters are shown. */
  card: { transform: (value) => (value ? `•••• ${String(value).slice(-4)}` : null) },
} satisfies Record<string, VeskFormatter>;

export type ValueKind = keyof typeof VALUES;

/** The text of a value without a format. Whole numbers stay as they are, because they may be codes. */
export function plainText(value: unknown): string {
  if (value instanceof Date || isDateTimeText(value)) {
    return VALUES.date.transform(value) ?? '';
  }
  const isFraction = typeof value === 'number' && !Number.isInteger(value);
  return (isFraction ? VALUES.exact.transform(value) : String(value ?? '')) ?? '';
}
