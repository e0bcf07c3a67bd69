import { fromDateTimeText } from '../dates/date-text';
import { parseNumber } from '../number/number-text';

/** The type of a field's value. The server also stores numbers as texts, and texts as numbers. */
export type HeldKind = 'number' | 'text' | 'day' | 'flag';

/** Converts a stored value, or each value of a list, to the type of its field. */
export function readStored(stored: unknown, kind: HeldKind | undefined): unknown {
  if (Array.isArray(stored)) {
    return stored.map((one) => readStored(one, kind));
  }
  if (typeof stored === 'number' && kind === 'text') {
    return String(stored);
  }
  return typeof stored === 'string' && kind ? READERS[kind](stored) : stored;
}

const READERS: Record<HeldKind, (text: string) => unknown> = {
  number: readNumber,
  text: (text) => text,
  day: readDay,
  flag: (text) => text === '1' || text.toLowerCase() === 'true',
};

function readDay(text: string): Date | null {
  const day = fromDateTimeText(text.length > 10 ? text : `${text}T00:00:00`);
  return Number.isNaN(day.getTime()) ? null : day;
}

/** A stored number has a decimal point. A text that a customer has typed may have a comma. */
function readNumber(text: string): number | null {
  const number = Number(text);
  return text.trim() && !Number.isNaN(number) ? number : (parseNumber(text) ?? null);
}
