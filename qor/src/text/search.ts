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
  const wanted = toComparable(typed).trim();
  return (text) => toComparable(text).includes(wanted);
}

/**
 * Like `textSearch`, but also finds the typed words in their order, each at the start of a word. A typed number must be
 * the start of the next number, because short ones such as house numbers occur in almost every code.
 */
export function wordSearch(typed: string): (text: string) => boolean {
  const wanted = toComparable(typed).trim();
  const escaped = wanted.replace(/[^\w ]/g, '\\$&');
  const inOrder = new RegExp(`\\b${escaped.replace(/ (?=\d)/g, '\\D*\\b').replaceAll(' ', '.*\\b')}`);
  return (text) => {
    const searched = toComparable(text);
    return searched.includes(wanted) || inOrder.test(searched);
  };
}
