/*
 * Builds Italian texts about a request that was changed elsewhere: the content of a notice, and
 * sentences that name unsent text and files.
 */
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { Reclamo } from '@vesk-common/ticketing/models/reclamo';

export function changedElsewhere({ idreclamo }: Reclamo, rest: string): FeedbackDialogData {
  return {
    mark: 'info',
    header: 'Richiesta modificata',
    message: `Nel frattempo la richiesta #${idreclamo} è stata modificata altrove. ${rest}`,
  };
}

/** What was written, quoted, and attached, and can't go on. */
export function tellLost(written: string, papers: readonly File[]): string {
  // Without files this is empty, so the filter below drops its sentence.
  const names = papers.map(({ name }) => `«${name}»`).join(', ');
  return [written && `Avevi scritto: ${written}.`, names && `Avevi allegato: ${names}.`]
    .filter(Boolean)
    .join(' ');
}
