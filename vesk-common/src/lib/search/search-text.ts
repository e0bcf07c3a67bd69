import { toComparable } from '@qor/text/search';

export interface VeskSearchSettings<T = unknown> {
  /** Returns the text to search of an item. */
  searchText?: (item: T) => string;
}

/** All values of an item. */
export function defaultSearchText(item: unknown): string {
  return Object.values(item ?? {})
    .map((value) => (value instanceof Date ? value.toLocaleString() : String(value ?? '')))
    .join(' ')
    .trim();
}

/**
 * Returns a function that tells whether one line of a text contains all typed words, also inside longer words. Returns
 * undefined when no word was typed.
 */
export function wordFilter(typed: string): ((text: string) => boolean) | undefined {
  const words = toComparable(typed).match(/\w+/g);
  return words
    ? (text) =>
        text.split('\n').some((line) => {
          const searched = toComparable(line);
          return words.every((word) => searched.includes(word));
        })
    : undefined;
}
