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

/**
 * Tests whether a text contains the typed text, whatever its case and accents. The typed text isn't split into words,
 * because short ones such as house numbers occur in almost every code.
 */
export function textSearch(typed: string): (text: string) => boolean {
  const wanted = toComparable(typed).trim();
  return (text) => toComparable(text).includes(wanted);
}
