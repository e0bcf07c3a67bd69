import { toDateTimeString } from '@vesk-common/text/server-dates';

type Values = Readonly<Record<string, unknown>>;

interface MergedValues {
  values: Values;
  /** Something of what was written is among them. */
  isWritten: boolean;
  /** Where they have what was changed elsewhere: the places of the fields, such as "aidFields.Note". */
  renewed: readonly string[];
  /** Where both changed, what has given way. */
  replaced: readonly string[];
}

/** The own forms of automated types: what stands in one, such as an address, gives way or stays together. */
const WHOLE = ['specializedForm', 'dynamicFields'];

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
  const replaced: string[] = [];
  const renewed: string[] = [];
  let isWritten = false;
  const merge = (place: string, own: unknown, current: unknown, before: readonly unknown[]): unknown => {
    const value = own === undefined ? before[0] : own;
    if (isGroup(value) && !WHOLE.includes(place)) {
      const parts = Object.entries(value).map(([name, part]) => {
        const partOf = (group: unknown) => (isGroup(group) ? group[name] : undefined);
        return [name, merge(join(place, name), part, partOf(current), before.map(partOf))];
      });
      return Object.fromEntries(parts);
    }
    const names = isGroup(value) ? Object.keys(value) : [''];
    const differences = (one: unknown, other: unknown) =>
      names.filter((name) => textOf(one, name) !== textOf(other, name)).map((name) => join(place, name));
    const changed = differences(value, current);
    const isFree = isOpen && before.some((one) => !differences(one, current).length);
    if (own === undefined) {
      // Nobody has written there.
      renewed.push(...(isFree ? [] : changed));
      return current;
    }
    // What was sent since may never have arrived.
    const isDisputed = !isFree && differences(value, before[0]).length > 0;
    const stays = isFree || (isDisputed && isOpen && isBeforeThem);
    const lost = isDisputed ? differences(stays ? current : value, before[0]) : [];
    replaced.push(...lost.filter((field) => changed.includes(field)));
    renewed.push(...(stays ? [] : changed));
    isWritten ||= stays && changed.length > 0;
    return stays || !changed.length ? value : current;
  };
  const values = merge('', written, now, known) as Values;
  return { values, isWritten, renewed, replaced };
}

const join = (place: string, name: string) => [place, name].filter(Boolean).join('.');

function isGroup(value: unknown): value is Values {
  return value instanceof Object && !Array.isArray(value) && !(value instanceof Date);
}

/** The server may give a number as a text, and a date as well. */
function textOf(whole: unknown, name: string): string {
  const value = name && isGroup(whole) ? whole[name] : whole;
  return String((value instanceof Date ? toDateTimeString(value) : value) ?? '');
}
