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

/** Describes the rules to the customer. */
export function passwordPolicyMessage(policy: PasswordPolicy): string {
  const { minLength } = policy;
  return [minLength ? `Usa almeno ${minLength} caratteri` : '', requiredCharacters(policy)]
    .filter(Boolean)
    .map((sentence) => `${sentence}.`)
    .join(' ');
}

/** A sentence without its full stop. Empty when the policy requires no kind of character. */
export function requiredCharacters(policy: PasswordPolicy): string {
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
