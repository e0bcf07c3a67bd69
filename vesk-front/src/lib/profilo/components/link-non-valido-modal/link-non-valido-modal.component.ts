import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import {
  FailedLink,
  LinkOutcome,
  injectRetry,
  linkFailure,
  mayBeAlreadyAccepted,
  maybeConfirmedOutcome,
} from '@vesk-common/mailed-links/link-failure';
import { LinkOutcomeComponent } from '@vesk-common/mailed-links/link-outcome.component';
import { CheckPasswordRecoveryToken } from '../../store/recupero-password.actions';

/** Tells the customer that a mailed link is invalid or could not be checked. */
@Component({
  selector: 'zel-link-non-valido-modal, [zel-link-non-valido-modal]',
  imports: [LinkOutcomeComponent],
  template: `<zel-link-outcome [of]="outcome" (retry)="retry()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkNonValidoModalComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly failure = inject<FailedLink | null>(MAT_DIALOG_DATA) ?? {};
  protected readonly outcome = this.describeOutcome();
  protected readonly retry = injectRetry();

  private describeOutcome(): LinkOutcome {
    const outcome = linkFailure(this.failure);
    if (this.failure.failedAction?.type !== CheckPasswordRecoveryToken.type) {
      return mayBeAlreadyAccepted(this.failure) ? maybeConfirmedOutcome('Prova ad accedere.') : outcome;
    }
    // The link stays valid after a check, but not after a new password was set with it.
    const hint = 'Se hai già cambiato la password, accedi con quella nuova.';
    return outcome.canRetry ? outcome : { ...outcome, message: `${outcome.message} ${hint}` };
  }

  closeDialog(): void {
    this.dialogRef.close();
  }
}
