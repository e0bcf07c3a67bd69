import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import {
  FailedLink,
  injectRetry,
  linkFailure,
  mayBeTaken,
  maybeConfirmed,
} from '@vesk-common/mailed-links/link-failure';
import { LinkOutcomeComponent } from '@vesk-common/mailed-links/link-outcome.component';
import { CheckPasswordRecoveryToken } from '../../store/recupero-password.actions';

/** Tells that a mailed link can't be used, or that nobody knows. */
@Component({
  selector: 'zel-link-non-valido-modal, [zel-link-non-valido-modal]',
  imports: [LinkOutcomeComponent],
  template: `<zel-link-outcome [of]="outcome" (retry)="retry()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkNonValidoModalComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly failure = inject<FailedLink | null>(MAT_DIALOG_DATA) ?? {};
  /** A check for a new password changes nothing. */
  private readonly confirms = this.failure.asked?.type !== CheckPasswordRecoveryToken.type;

  protected readonly outcome =
    this.confirms && mayBeTaken(this.failure)
      ? maybeConfirmed('Prova ad accedere.')
      : linkFailure(this.failure);
  protected readonly retry = injectRetry();

  closeDialog(): void {
    this.dialogRef.close();
  }
}
