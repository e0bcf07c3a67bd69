import { inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Action, Store } from '@ngrx/store';
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { isRefusal } from '@vesk-common/http/http-utils';

/** Of a call that checks a mailed link. */
export type LinkFailure = { status?: number; error?: { errors?: Record<string, unknown> } | null } | null;

export interface LinkOutcome extends FeedbackDialogData {
  canRetry?: boolean;
}

/** Only the server can say that a link is bad. */
export function linkFailure(failure: unknown): LinkOutcome {
  return isRefusal(failure)
    ? {
        header: 'Link non valido',
        message: "Verifica di aver copiato correttamente l'url che hai ricevuto via email.",
      }
    : {
        mark: 'info',
        canRetry: true,
        header: 'Link non verificato',
        message: 'Non è stato possibile verificare il link. Riprova.',
      };
}

/** Asks the server once more, for a dialog that tells of a failure. The page's address has lost the link. */
export function injectRetry(): () => void {
  const { asked } = inject<{ asked?: Action }>(MAT_DIALOG_DATA);
  const dialogRef = inject(MatDialogRef);
  const store = inject(Store);
  return () => {
    dialogRef.close();
    store.dispatch({ ...asked!, isRepeated: true });
  };
}
