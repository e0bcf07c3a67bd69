/*
 * Pairs each validation error of an enrollment with its Italian text and with a function that
 * creates the error object. Both come from one table, so the key in the object is the name of its
 * message: `ZELK_ERRORS.ibanValid.factory(false)` gives `{ ibanValid: false }`. Only the
 * password's text is put together at run time, from the rules that were broken.
 */
import { ValidationErrors } from '@angular/forms';
import { PasswordPolicy, requiredCharacters } from '../../profilo/models/password-policy';

/** The message for a new password that breaks these rules. */
export function passwordPolicyMessageFactory(errors: PasswordPolicy): string {
  const { minLength, maxLength } = errors;
  // A missing or zero limit gives an empty text, which the filter below drops. So `{ maxLength:
  // 20, minDigits: 2 }` leaves two sentences and no stray separator.
  const sentences = [
    minLength ? `Usa almeno ${minLength} caratteri` : '',
    maxLength ? `Usa al massimo ${maxLength} caratteri` : '',
    requiredCharacters(errors),
  ];
  // With no sentence left, as for `{}`, the joined text is empty and the general message replaces
  // it.
  return sentences.filter(Boolean).join('. ') || 'La password inserita non è valida';
}

/**
 * Each key is also the key of the error object, so renaming one changes what the validators
 * return.
 */
const MESSAGES = {
  ibanValid: 'Il codice IBAN non è valido',
  cfiscValid: 'Il codice fiscale non è valido',
  pivaValid: 'La partita IVA non è valida',
  usernameExists: 'Lo username non è disponibile',
  policy: passwordPolicyMessageFactory,
  emailValid: "L'indirizzo email non è valido",
  pdrExists: 'Il PDR risulta già in fornitura',
  podExists: 'Il POD risulta già in fornitura',
  podNonVolturabile: 'Il POD non è volturabile',
  pdrNonVolturabile: 'Il PDR non è volturabile',
  almenoPivaOCFisc: 'Deve essere compilata almeno la partita iva o il codice fiscale',
  codiceTesseraDorvInputMatch: 'Nessuna corrispondenza tra il codice tessera Dorv e la data di nascita',
  codiceTesseraDorvNotFound: 'Il codice tessera Dorv non è stato trovato',
  codiceTesseraDorvValid: 'Il codice tessera Dorv non è valido',
};

interface ZelkError {
  /**
   * The function form needs the broken rules as the error's value. `factory` accepts `unknown`, so
   * the compiler doesn't check this.
   */
  message: string | ((errors: PasswordPolicy) => string);
  /** Creates the error that a validator returns. `found` is its value. */
  factory: (found: unknown) => ValidationErrors;
}

/** The validation errors of an enrollment, with their messages. */
export const ZELK_ERRORS = Object.fromEntries(
  Object.entries(MESSAGES).map(([key, message]) => [
    key,
    { message, factory: (found: unknown) => ({ [key]: found }) },
  ]),
) as Record<keyof typeof MESSAGES, ZelkError>;
