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

/** Tells whether one line of a text holds every word typed, also within longer words. Nothing when no word was typed. */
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
