import { toDateTimeString } from '@vesk-common/text/server-dates';

type Values = Readonly<Record<string, unknown>>;

interface MergedValues {
  values: Values;
  /** Something of what was written is among them. */
  isWritten: boolean;
  /** Something of what was changed elsewhere is among them. */
  isRenewed: boolean;
  /** Where both changed, what has given way. */
  replaced: readonly unknown[];
}

/**
 * Puts what was written into a request over what it says `now`. What was changed elsewhere too stays as it is there:
 * that is whatever isn't in a `known` version. Only what the customer has before them stays as they wrote it. What can't
 * be written any more all stays.
 */
export function mergeWritten(
  written: object,
  now: object,
  known: readonly object[],
  isOpen: boolean,
  isBeforeThem = false,
): MergedValues {
  const replaced: unknown[] = [];
  let isWritten = false;
  let isRenewed = false;
  const choose = (value: unknown, current: unknown, before: readonly unknown[]): unknown => {
    if (areSame(value, current)) {
      return value;
    }
    const isFree = isOpen && before.some((one) => areSame(one, current));
    // What was sent since may never have arrived.
    const isDisputed = !isFree && !areSame(value, before[0]);
    const stays = isFree || (isDisputed && isOpen && isBeforeThem);
    if (isDisputed) {
      replaced.push(stays ? current : value);
    }
    isWritten ||= stays;
    isRenewed ||= !stays;
    return stays ? value : current;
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
  return { values, isWritten, isRenewed, replaced };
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
