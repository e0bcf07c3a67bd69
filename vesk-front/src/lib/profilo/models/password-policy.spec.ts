/*
 * Tests the Italian sentences built from a password policy, with singular, plural and joined
 * requirements.
 */
import { PasswordPolicy, passwordPolicyMessage } from './password-policy';

describe('passwordPolicyMessage', () => {
  // A minimum for lower or upper case replaces the general one for letters: the third row has
  // minLetters 1 and minUpper 1, but its text names only the capital letter.
  it.each<[PasswordPolicy, string]>([
    [{ minLength: 8 }, 'Usa almeno 8 caratteri.'],
    [{ minLength: 8, minLetters: 3 }, 'Usa almeno 8 caratteri. Includi almeno 3 lettere.'],
    [
      { minLength: 10, minDigits: 2, minLetters: 1, minUpper: 1, minSpecialChars: 1 },
      'Usa almeno 10 caratteri. Includi almeno 2 numeri, una lettera maiuscola e un carattere speciale.',
    ],
    [
      { minLength: 12, minDigits: 1, minLetters: 2, minLower: 1, minUpper: 2, minSpecialChars: 3 },
      'Usa almeno 12 caratteri. Includi almeno un numero, una lettera minuscola, 2 maiuscole e 3 caratteri speciali.',
    ],
    [{ minDigits: 1 }, 'Includi almeno un numero.'],
  ])('%o', (policy, message) => {
    expect(passwordPolicyMessage(policy)).toBe(message);
  });
});
