import { toDateTimeString } from '@vesk-common/text/server-dates';

type Values = Readonly<Record<string, unknown>>;

interface MergedValues {
  values: Values;
  /** Something of what was written is among them. */
  isWritten: boolean;
  /** What was written and has given way. */
  replaced: readonly unknown[];
}

/**
 * Puts what was written into a request over what it says `now`. What was changed elsewhere too stays as it is there:
 * that is whatever isn't in a `known` version. What can't be written any more all stays.
 */
export function mergeWritten(
  written: object,
  now: object,
  known: readonly object[],
  isOpen: boolean,
): MergedValues {
  const replaced: unknown[] = [];
  let isWritten = false;
  const choose = (value: unknown, current: unknown, before: readonly unknown[]): unknown => {
    const isKnown = (one: unknown) => before.some((other) => areSame(one, other));
    if (areSame(value, current)) {
      return value;
    }
    if (isOpen && isKnown(current)) {
      isWritten = true;
      return value;
    }
    if (!isKnown(value)) {
      replaced.push(value);
    }
    return current;
  };
  const merge = (value: unknown, current: unknown, before: readonly unknown[]): unknown =>
    isGroup(value)
      ? Object.fromEntries(
          Object.entries(value).map(([name, part]) => {
            const partOf = (group: unknown) => (isGroup(group) ? group[name] : undefined);
            return [name, merge(part, partOf(current), before.map(partOf))];
          }),
        )
      : choose(value, current, before);
  const values = merge(written, now, known) as Values;
  return { values, isWritten, replaced };
}

function isGroup(value: unknown): value is Values {
  return value instanceof Object && !Array.isArray(value) && !(value instanceof Date);
}

/** The server may give a number as a text, and a date as well. */
function areSame(one: unknown, other: unknown): boolean {
  const [text, otherText] = [one, other].map((value) =>
    String((value instanceof Date ? toDateTimeString(value) : value) ?? ''),
  );
  return text === otherText;
}
