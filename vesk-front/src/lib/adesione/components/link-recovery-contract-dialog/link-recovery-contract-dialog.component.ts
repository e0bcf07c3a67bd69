import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { LinkFailure, LinkOutcome, injectRetry, linkFailure } from '../../utils/link-failure';

/** What the server says of the link, the first that holds. */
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

/** Tells why a mailed link did not bring a contract back. */
@Component({
  selector: 'zelk-link-recovery-contract-dialog, [link-recovery-contract-dialog]',
  imports: [MatButton, NoticeComponent],
  template: `
    <zel-notice [unsure]="feedback.mark === 'info'" [header]="feedback.header" [message]="feedback.message">
      @if (feedback.canRetry) {
        <button matButton="tonal" type="button" (click)="retry()">Riprova</button>
      }
      <button matButton type="button" (click)="closeDialog()">CHIUDI</button>
    </zel-notice>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkRecoveryContractDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly failure = inject<{ error: LinkFailure }>(MAT_DIALOG_DATA).error;

  protected readonly feedback =
    REASONS.find(([flag]) => this.failure?.error?.errors?.[flag] === true)?.[1] ?? linkFailure(this.failure);
  protected readonly retry = injectRetry();

  closeDialog(): void {
    this.dialogRef.close();
  }
}
