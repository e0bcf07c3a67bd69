/*
 * Checks that the errors of an enrollment become the Italian texts that the customer reads. The
 * table feeds password rules straight to the message factory, while the second test takes errors
 * from `ZELK_ERRORS` and looks up their texts through the injected services.
 */
import { TestBed } from '@angular/core/testing';
import { QorErrorMessagesService } from '@qor/error-messages/error-messages.service';
import { PasswordPolicy } from '../../profilo/models/password-policy';
import { ZelkErrorMessageService } from '../services/zelk-error-message.service';
import { ZELK_ERRORS, passwordPolicyMessageFactory } from './zelk-errors';

// A lowercase letter is already a letter, so the fourth row expects `minLower` to make the text
// for `minLetters` superfluous. The empty policy has no rule to name and gets the general text.
it.each<[PasswordPolicy, string]>([
  [{ minLength: 8 }, 'Usa almeno 8 caratteri'],
  [
    { minLength: 8, minDigits: 1, minUpper: 1 },
    'Usa almeno 8 caratteri. Includi almeno un numero e una lettera maiuscola',
  ],
  [{ maxLength: 20, minDigits: 2 }, 'Usa al massimo 20 caratteri. Includi almeno 2 numeri'],
  [{ minLetters: 1, minLower: 1 }, 'Includi almeno una lettera minuscola'],
  [
    { minDigits: 1, minLetters: 1, minSpecialChars: 1 },
    'Includi almeno un numero, una lettera e un carattere speciale',
  ],
  [{}, 'La password inserita non è valida'],
])('a password that breaks %o: %s', (policy, text) => {
  expect(passwordPolicyMessageFactory(policy)).toBe(text);
});

it("the fields show the messages of the enrollment's errors", () => {
  TestBed.configureTestingModule({ providers: [ZelkErrorMessageService] });
  const service = TestBed.inject(ZelkErrorMessageService);
  const messages = TestBed.inject(QorErrorMessagesService);
  const { ibanValid, almenoPivaOCFisc, policy } = ZELK_ERRORS;
  service.initErrorMessages();
  // The values `false` and `null` still have to produce a text: the key of the error selects it.
  // For `policy` the value matters as well, because the limit 8 comes from it.
  expect(
    [ibanValid.factory(false), almenoPivaOCFisc.factory(null), policy.factory({ minLength: 8 })].map(
      (errors) => messages.text(errors),
    ),
  ).toEqual([
    'Il codice IBAN non è valido',
    'Deve essere compilata almeno la partita iva o il codice fiscale',
    'Usa almeno 8 caratteri',
  ]);
  expect(service.getErrorMessage('unknown')).toBe('Valore non valido');
});
