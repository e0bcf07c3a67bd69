/** The countries of most customers. Numbers of other countries are typed with "+" and their prefix. */
const PREFIXES: Record<string, string> = {
  ...{ AL: '355', AR: '54', AT: '43', BD: '880', BE: '32', BG: '359', BR: '55', CH: '41', CN: '86' },
  ...{ DE: '49', EC: '593', EG: '20', ES: '34', FR: '33', GB: '44', GH: '233', GR: '30', HR: '385' },
  ...{ HU: '36', IE: '353', IN: '91', IT: '39', LK: '94', MA: '212', MD: '373', NG: '234', NL: '31' },
  ...{ PE: '51', PH: '63', PK: '92', PL: '48', PT: '351', RO: '40', RS: '381', RU: '7', SI: '386' },
  ...{ SM: '378', SN: '221', TN: '216', UA: '380', US: '1' },
};

export const ITALY = PREFIXES['IT'];
/** Numbers of these countries keep their leading zero abroad. */
const KEEPING_ZERO = [ITALY, PREFIXES['SM']];

interface CountryPrefix {
  name: string;
  prefix: string;
}

/** Italy first, the others by their Italian names. */
export function countryPrefixes(): CountryPrefix[] {
  const names = new Intl.DisplayNames('it', { type: 'region' });
  return Object.entries(PREFIXES)
    .map(([region, prefix]) => ({ name: names.of(region) ?? region, prefix }))
    .sort((a, b) => Number(b.prefix === ITALY) - Number(a.prefix === ITALY) || a.name.localeCompare(b.name));
}

/**
 * Numbers have 8 to 15 digits. Italian ones have 11 digits at most after their prefix, and at least 9 for mobile
 * phones.
 */
export function isPhoneNumber(text: string): boolean {
  const number = text.replace(/\s/g, '');
  return /^\+?\d{8,15}$/.test(number) && !/^\+39(\d{12}|3\d{0,7}$)/.test(number);
}

/**
 * The number as one text: "+39" and "333 1234567" give "+393331234567". A text with words stays as it was typed, but
 * without the invisible characters that iPhones put around copied numbers.
 */
export function joinPhoneNumber(prefix: string, text: string): string {
  const typed = text.replace(/\p{Cf}/gu, '');
  if (/[^\d\s()+./-]/.test(typed)) {
    return typed;
  }
  const digits = typed.replace(/\D/g, '');
  if (!digits || hasPrefix(typed)) {
    return digits && `+${digits.replace(/^00/, '')}`;
  }
  return `+${prefix}${KEEPING_ZERO.includes(prefix) ? digits : digits.replace(/^0/, '')}`;
}

export function splitPhoneNumber(text: string): { prefix: string; typed: string } {
  const number = hasPrefix(text) && joinPhoneNumber(ITALY, text);
  const prefix = number && Object.values(PREFIXES).find((one) => number.startsWith(`+${one}`));
  return prefix ? { prefix, typed: number.slice(prefix.length + 1) } : { prefix: ITALY, typed: text };
}

function hasPrefix(text: string): boolean {
  return /^[\s(]*(\+|00)/.test(text);
}
