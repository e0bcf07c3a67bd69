/*
 * Chooses the text for a contract that could not be restored from a mailed link. The failure comes
 * in as dialog data and is looked up once, when the dialog is created; a retry goes through the
 * shared helper for mailed links.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import {
  FailedLink,
  LinkError,
  LinkOutcome,
  injectRetry,
  linkFailure,
} from '@vesk-common/mailed-links/link-failure';
import { LinkOutcomeComponent } from '@vesk-common/mailed-links/link-outcome.component';

/** The texts for the error flags of the server. The first flag that is set counts. */
const REASONS: readonly [string, LinkOutcome][] = [
  [
    'tokenExpired',
    {
      header: 'Link scaduto',
      message: 'Il link utilizzato non risulta più valido per il recupero del contratto',
    },
  ],
  [
    'isCompleted',
    {
      header: 'Contratto già completato',
      message: 'Impossibile recuperare il contratto, in quanto risulta già essere stato completato',
    },
  ],
  [
    'recoveryError',
    {
      header: 'Errore nel recupero del contratto',
      message: 'Si è verificato un errore durante il recupero del contratto',
    },
  ],
];

/** Tells why a mailed link could not restore a contract. */
@Component({
  selector: 'zelk-link-recovery-contract-dialog, [link-recovery-contract-dialog]',
  imports: [LinkOutcomeComponent],
  template: `<zel-link-outcome [of]="feedback" (retry)="retry()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkRecoveryContractDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  /**
   * Must stay above feedback, because fields are initialized in order and that one reads it.
   */
  private readonly failure = inject<FailedLink>(MAT_DIALOG_DATA);

  /**
   * A flag counts only if it is exactly true. With isCompleted and recoveryError both true, the
   * table order picks "Contratto già completato". An error without these flags, or without a body,
   * falls through to the general text.
   */
  protected readonly feedback =
    REASONS.find(([flag]) => (this.failure.error as LinkError)?.error?.errors?.[flag] === true)?.[1] ??
    linkFailure(this.failure);
  /**
   * Created here because a field initializer may inject, while a click handler may not.
   */
  protected readonly retry = injectRetry();

  closeDialog(): void {
    this.dialogRef.close();
  }
}
