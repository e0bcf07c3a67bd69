import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import {
  FailedLink,
  LinkOutcome,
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
  protected readonly outcome = this.tell();
  protected readonly retry = injectRetry();

  private tell(): LinkOutcome {
    const outcome = linkFailure(this.failure);
    if (this.failure.asked?.type !== CheckPasswordRecoveryToken.type) {
      return mayBeTaken(this.failure) ? maybeConfirmed('Prova ad accedere.') : outcome;
    }
    // Its check changes nothing, but a new password uses it up.
    const wayOn = 'Se hai già cambiato la password, accedi con quella nuova.';
    return outcome.canRetry ? outcome : { ...outcome, message: `${outcome.message} ${wayOn}` };
  }

  closeDialog(): void {
    this.dialogRef.close();
  }
}
