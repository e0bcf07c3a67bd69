import { inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { isRefusal } from '@vesk-common/http/http-utils';
import { MailedLink } from './mailed-link';

/** The error of a failed check. */
export type LinkError = { status?: number; error?: { errors?: Record<string, unknown> } | null } | null;

/** The data of dialogs that tell of a link that failed. */
export interface FailedLink {
  readonly error?: unknown;
  /** The action of the link, to check it again. */
  readonly failedAction?: MailedLink;
}

export interface LinkOutcome extends FeedbackDialogData {
  canRetry?: boolean;
}

const INVALID: LinkOutcome = {
  header: 'Link non valido',
  message: "Verifica di aver copiato correttamente l'url che hai ricevuto via email.",
};
const UNVERIFIED: LinkOutcome = {
  mark: 'info',
  canRetry: true,
  header: 'Link non verificato',
  message: 'Sembra ci siano problemi di connessione al server',
};

export const maybeConfirmedOutcome = (nextStep: string): LinkOutcome => ({
  mark: 'info',
  header: 'Forse hai già confermato',
  message: `Il primo tentativo potrebbe essere andato a buon fine. ${nextStep}`,
});

/** True when the server may refuse the link because it accepted it in an earlier try, whose answer was lost. */
export function mayBeAlreadyAccepted({ error, failedAction }: FailedLink): boolean {
  return Boolean(failedAction?.isRepeated) && isRefusal(error);
}

/** A link is called invalid only when the server has refused it. */
export function linkFailure({ error, failedAction }: FailedLink): LinkOutcome {
  return failedAction && !isRefusal(error) ? UNVERIFIED : INVALID;
}

/** Returns a function that closes the dialog and checks its link again. */
export function injectRetry(): () => void {
  const failure = inject<FailedLink | null>(MAT_DIALOG_DATA);
  const dialogRef = inject(MatDialogRef);
  const store = inject(Store);
  return () => {
    dialogRef.close();
    store.dispatch({ ...failure!.failedAction!, isRepeated: true });
  };
}
