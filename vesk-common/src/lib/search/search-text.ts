import { toComparable } from '@qor/text/search';

export interface VeskSearchSettings<T = unknown> {
  /** What an item can be found by. */
  searchText?: (item: T) => string;
}

/** Everything that an item says about itself. */
export function defaultSearchText(item: unknown): string {
  return Object.values(item ?? {})
    .map((value) => (value instanceof Date ? value.toLocaleString() : String(value ?? '')))
    .join(' ')
    .trim();
}

/**
 * Tells whether one line of a text holds every word typed, or nothing when no word was typed. A number begins one
 * there: the end of an id is no house number.
 */
export function wordFilter(typed: string): ((text: string) => boolean) | undefined {
  const words = toComparable(typed)
    .match(/\w+/g)
    ?.map((word) => new RegExp(/^\d/.test(word) ? `(^|\\D)${word}` : word));
  return words
    ? (text) =>
        text.split('\n').some((line) => {
          const searched = toComparable(line);
          return words.every((word) => word.test(searched));
        })
    : undefined;
}
