/**
 * Prepares a text for comparison: lower case, no accents, one blank for each series of blanks, commas and apostrophes.
 */
export function toComparable(text: string): string {
  return text
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[\s,'’‘`´]+/g, ' ');
}

/** Tests whether a text contains the typed text, whatever its case and accents. */
export function textSearch(typed: string): (text: string) => boolean {
  const isIn = comparableSearch(toComparable(typed).trim());
  return (text) => isIn(toComparable(text));
}

/** Also finds codes that the customer typed in groups, as they are printed on bills: "IT 001 E 48271635". */
function comparableSearch(wanted: string): (text: string) => boolean {
  const code = wanted.replaceAll(' ', '');
  return (text) => text.includes(wanted) || text.split(' ').some((word) => word.startsWith(code));
}

/**
 * Like `textSearch`, but also finds the typed words in their order, each at the start of a word. A typed number must be
 * the start of the next number, because short ones such as house numbers occur in almost every code.
 */
export function wordSearch(typed: string): (text: string) => boolean {
  const wanted = toComparable(typed).trim();
  const isIn = comparableSearch(wanted);
  const escaped = wanted.replace(/[^\w ]/g, '\\$&');
  // A pattern for each typed word, together with the numbers after it.
  const parts = escaped
    .split(/ (?!\d)/)
    .map((part) => new RegExp(`\\b${part.replaceAll(' ', '\\D*\\b')}`, 'g'));
  return (text) => {
    const searched = toComparable(text);
    return isIn(searched) || hasInOrder(searched, parts);
  };
}

/** Takes the first place that fits each part, because trying all places takes too long in a long text. */
function hasInOrder(text: string, parts: readonly RegExp[]): boolean {
  let end = 0;
  return parts.every((part) => {
    part.lastIndex = end;
    const isFound = part.test(text);
    end = part.lastIndex;
    return isFound;
  });
}
