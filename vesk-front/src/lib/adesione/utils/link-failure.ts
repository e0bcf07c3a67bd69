import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { isRefusal } from '@vesk-common/http/http-utils';

/** Of a call that checks a mailed link. */
export type LinkFailure = { status?: number; error?: { errors?: Record<string, unknown> } | null } | null;

/** Only the server can say that a link is bad. */
export function linkFailure(failure: unknown): FeedbackDialogData {
  return isRefusal(failure)
    ? {
        header: 'Link non valido',
        message: "Verifica di aver copiato correttamente l'url che hai ricevuto via email.",
      }
    : {
        header: 'Link non verificato',
        message:
          'Non è stato possibile verificare il link. Apri di nuovo il link che hai ricevuto via email.',
      };
}
