import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { SendEnd } from './request-sender';

/** What the customer is told after a try to send a request. The buttons depend on `end`. */
export interface RequestOutcome extends FeedbackDialogData {
  /** Absent until the try has ended. */
  end?: SendEnd;
}

/** For a customer who closes the form before the request is sent. */
export const REQUEST_NOT_SENT: FeedbackDialogData = {
  header: 'Invio interrotto',
  message: 'La richiesta non è stata inviata. Riaprila per inviarla: quello che hai scritto è ancora lì.',
};

/** For a customer who has discarded the content instead of sending it as a new request. */
export const CONTENT_DISCARDED: RequestOutcome = {
  end: 'sent',
  mark: 'success',
  header: 'Testo eliminato',
  message: 'Quello che avevi scritto è stato eliminato.',
};

/** `sent` and `notSent` are the texts for the app or for web pages. */
export function outcomeOf(
  end: SendEnd,
  idreclamo: number | undefined,
  { sent, notSent }: Record<'sent' | 'notSent', FeedbackDialogData>,
): RequestOutcome {
  const outcomes: Record<SendEnd, FeedbackDialogData> = {
    sent,
    notSent,
    unknown: {
      ...notSent,
      mark: 'info',
      message:
        'Non sappiamo se la richiesta è arrivata. Riprova: se è già arrivata, non verrà creata due volte.',
    },
    alreadySent: {
      mark: 'info',
      header: 'Richiesta già inviata',
      message: `La richiesta #${idreclamo} era già arrivata. Quello che hai scritto è ancora qui: puoi inviarlo come nuova richiesta, o eliminarlo.`,
    },
    gone: {
      mark: 'info',
      header: 'Bozza non trovata',
      message: `La bozza #${idreclamo} non c'è più. Quello che hai scritto è ancora qui: puoi inviarlo come nuova richiesta, o eliminarlo.`,
    },
  };
  return { ...outcomes[end], end };
}
