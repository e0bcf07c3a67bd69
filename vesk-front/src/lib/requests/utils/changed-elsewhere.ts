import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { Reclamo } from '@vesk-common/ticketing/models/reclamo';

export function changedElsewhere({ idreclamo }: Reclamo, rest: string): FeedbackDialogData {
  return {
    mark: 'info',
    header: 'Richiesta modificata',
    message: `Nel frattempo la richiesta #${idreclamo} è stata modificata altrove. ${rest}`,
  };
}

/** The texts among what has given way. Without any there is only `otherwise` to say. */
export function quoteTexts(intro: string, replaced: readonly unknown[], otherwise: string): string {
  const texts = replaced.filter((value) => value && typeof value === 'string').map((text) => `«${text}»`);
  return texts.length ? `${intro}: ${texts.join(', ')}` : otherwise;
}
