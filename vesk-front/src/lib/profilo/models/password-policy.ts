/** The rules for passwords; 0 or absent means no requirement. */
export interface PasswordPolicy {
  minLength?: number;
  minDigits?: number;
  minLetters?: number;
  minLower?: number;
  minUpper?: number;
  minSpecialChars?: number;
  /** Present only when the password is too long. */
  maxLength?: number;
}

/** The rules in words, as the hint of a new password. */
export function passwordPolicyMessage(policy: PasswordPolicy): string {
  const { minLength } = policy;
  return [minLength ? `Usa almeno ${minLength} caratteri` : '', requiredSigns(policy)]
    .filter(Boolean)
    .map((sentence) => `${sentence}.`)
    .join(' ');
}

/** One sentence without its full stop; an empty text when any sign will do. */
export function requiredSigns(policy: PasswordPolicy): string {
  const { minDigits, minLetters, minLower, minUpper, minSpecialChars } = policy;
  const requirements = [
    count(minDigits, 'un numero', 'numeri'),
    count(minLower || minUpper ? 0 : minLetters, 'una lettera', 'lettere'),
    count(minLower, 'una lettera minuscola', 'minuscole'),
    count(minUpper, 'una lettera maiuscola', 'maiuscole'),
    count(minSpecialChars, 'un carattere speciale', 'caratteri speciali'),
  ].filter(Boolean);
  return requirements.length ? `Includi almeno ${new Intl.ListFormat('it').format(requirements)}` : '';
}

function count(least: number | undefined, singular: string, plural: string): string {
  return least ? (least === 1 ? singular : `${least} ${plural}`) : '';
}
