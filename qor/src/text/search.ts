/** As texts are compared: in small letters, without accents, with a blank for each comma, apostrophe or row of blanks. */
export function toComparable(text: string): string {
  return text
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[\s,'’‘`´]+/g, ' ');
}

/**
 * Tells whether a text holds what was typed, whatever its accents and capitals. As one piece: house numbers
 * and single letters stand somewhere in every code.
 */
export function textSearch(typed: string): (text: string) => boolean {
  const wanted = toComparable(typed).trim();
  return (text) => toComparable(text).includes(wanted);
}
