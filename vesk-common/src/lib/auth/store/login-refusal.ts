import { LoginErrors } from '../auth.models';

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
  | 'storageBlocked'
  | 'authenticatingUser';

type Reasons = Partial<Record<LoginRefusal, string>>;

/** Texts for refusals that the customer can do nothing about. */
export const REFUSAL_REASONS = {
  awaitActivation: 'Il tuo account sarà abilitato a breve per accedere alla tua Area Riservata.',
  userNotActive: "L'utente non è attivo.",
  missingMandatoryStickers: "L'utente non è abilitato ad accedere.",
  storageBlocked: 'Per accedere, consenti al browser di salvare i dati di questo sito.',
} satisfies Reasons;

const withPassword = (step: string) =>
  `Se hai username e password, accedi con quelli per ${step}; altrimenti contatta l'assistenza.`;

/** Texts for refusals that the customer can resolve after a sign-in with the password. */
const STEPS: Reasons = {
  verifyMail: `La tua email non è ancora verificata. ${withPassword('verificarla')}`,
  verifyPhone: `Il tuo numero di cellulare non è ancora verificato. ${withPassword('verificarlo')}`,
  enterPhone: `Al tuo account manca un numero di cellulare. ${withPassword('inserirlo')}`,
  passwordExpired: `La tua password è scaduta. ${withPassword('cambiarla')}`,
};

/** True when the login dialog has a screen that resolves the refusal. */
export const hasNextStep = (refusal: LoginRefusal) => refusal in STEPS;

/** Texts for customers who signed in through an identity provider or a link. */
export const REASONS_WITHOUT_PASSWORD: Reasons = { ...REFUSAL_REASONS, ...STEPS };

/** The first reason that applies. The next attempt tells of the others. */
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
    [errors.storageBlocked, 'storageBlocked'],
  ];
  return steps.find(([applies]) => applies)?.[1] ?? 'authenticatingUser';
}
