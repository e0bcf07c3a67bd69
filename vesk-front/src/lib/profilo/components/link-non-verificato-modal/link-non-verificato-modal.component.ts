/*
 * Offers a second check of a mailed link whose first check got no answer. The dialog data decides
 * between two notices: with an action to repeat there is a retry button, without one the customer
 * is advised to try signing in.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { FailedCheck } from '../../store/mailed-link.effects';

/** Tells that nobody knows whether a mailed link is good, and checks it once more, unless a try may have used it up. */
@Component({
  selector: 'zel-link-non-verificato-modal',
  imports: [MatButton, NoticeComponent],
  template: `
    @if (check) {
      <zel-notice
        header="Si è verificato un errore inatteso"
        message="Sembra ci siano problemi di connessione al server"
      >
        <button matButton type="button" (click)="retry()">Riprova</button>
      </zel-notice>
    } @else {
      <zel-notice
        unsure
        header="Forse hai già confermato"
        message="Il primo tentativo potrebbe essere andato a buon fine: prova ad accedere."
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkNonVerificatoModalComponent {
  protected readonly check = inject<FailedCheck>(MAT_DIALOG_DATA).unanswered;
  private readonly dialogRef = inject(MatDialogRef);
  private readonly store = inject(Store);

  protected retry(): void {
    this.dialogRef.close();
    // The assertion holds because the button exists only in the branch where check is set. The
    // copy leaves the original action untouched and adds the mark of a second try, which later
    // failure handling can tell apart.
    this.store.dispatch({ ...this.check!, isRepeated: true });
  }
}
