import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Action, Store } from '@ngrx/store';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells that nobody knows yet whether a mailed link is good, and checks it once more. */
@Component({
  selector: 'zel-link-non-verificato-modal',
  imports: [MatButton, NoticeComponent],
  template: `
    <zel-notice
      header="Si è verificato un errore inatteso"
      message="Sembra ci siano problemi di connessione al server"
    >
      <button matButton type="button" (click)="retry()">Riprova</button>
    </zel-notice>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkNonVerificatoModalComponent {
  private readonly check = inject<Action>(MAT_DIALOG_DATA);
  private readonly dialogRef = inject(MatDialogRef);
  private readonly store = inject(Store);

  protected retry(): void {
    this.dialogRef.close();
    this.store.dispatch(this.check);
  }
}
