/** 1234,5 or 1.234,5. */
const ITALIAN = /^-?(\d+|[1-9]\d{0,2}(\.\d{3})+)(,\d+)?$/;
/** 12.5: the numeric keyboards of some phones have no comma. */
const WITH_POINT = /^-?\d+\.\d+$/;
/** More digits than a number keeps. */
const ENDLESS = /\d{16}/;

/**
 * The number that a customer has typed: null for an empty text, undefined for an unreadable one. "55.125" is readable
 * only with `isWhole`, because it could mean 55125 or 55,125.
 */
export function parseNumber(text: string, isWhole = false): number | null | undefined {
  const typed = text.trim();
  if (!typed) {
    return null;
  }
  const isItalian = ITALIAN.test(typed);
  const hasDecimalPoint = WITH_POINT.test(typed) && !(isItalian && isWhole);
  if (isItalian === hasDecimalPoint || ENDLESS.test(typed.replace(/\D/g, ''))) {
    return undefined;
  }
  return Number(isItalian ? typed.replaceAll('.', '').replace(',', '.') : typed);
}

/** A number as a customer would type it. */
export function toTypedNumber(value: number): string {
  return String(value).replace('.', ',');
}
