import { LoginErrors } from './auth.models';

/** What the login dialog does after a refusal. */
export type LoginRefusal =
  | 'verifyMail'
  | 'verifyPhone'
  | 'awaitActivation'
  | 'enterPhone'
  | 'invalidCredential'
  | 'incompleteCredential'
  | 'userNotActive'
  | 'passwordExpired'
  | 'missingMandatoryStickers'
  | 'authenticatingUser';

/** Why somebody isn't let in, where nothing follows that they could do about it. */
export const REFUSAL_REASONS: Partial<Record<LoginRefusal, string>> = {
  awaitActivation: 'Il tuo account sarà abilitato a breve per accedere alla tua Area Riservata.',
  invalidCredential: 'La combinazione username/password non è valida.',
  userNotActive: "L'utente non è attivo.",
  missingMandatoryStickers: "L'utente non è abilitato ad accedere.",
};

/** One step for each refusal: the first that applies, since the next attempt tells of the others. */
export function loginRefusal(errors: LoginErrors): LoginRefusal {
  const credential = errors.credential ?? {};
  const steps: [applies: unknown, refusal: LoginRefusal][] = [
    [credential.mailNotVerified, 'verifyMail'],
    [typeof credential.phoneNotVerified === 'string', 'verifyPhone'],
    [credential.ammCondNotVerified, 'awaitActivation'],
    [credential.otpRequiredPhoneNumberIsEmpty, 'enterPhone'],
    [errors.invalidCredential, 'invalidCredential'],
    [errors.incompleteCredential, 'incompleteCredential'],
    [credential.userNotActive, 'userNotActive'],
    [credential.passwordExpired, 'passwordExpired'],
    [errors.missingMandatoryStickers, 'missingMandatoryStickers'],
  ];
  return steps.find(([applies]) => applies)?.[1] ?? 'authenticatingUser';
}
