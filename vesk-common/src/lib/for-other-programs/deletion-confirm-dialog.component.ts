/*
 * Asks the user to confirm or cancel, with texts that the opener passes as dialog data. Either
 * button closes the dialog, and the value given to `close` is what the opener receives. Focus
 * starts on the cancel button, so Enter pressed at once confirms nothing.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';

export interface DeletionConfirmData {
  title: string;
  /**
   * If missing or empty, the dialog has no content section.
   */
  content?: string;
  /**
   * If missing or empty, the button reads 'Rimuovi'.
   */
  confirmationButtonText?: string;
}

/** The dialog has a result only when the customer has confirmed. */
export interface DeletionConfirmResult {
  confirmed: true;
}

/** Asks before something is deleted. */
@Component({
  selector: 'zel-deletion-confirm-dialog',
  imports: [MatButton, MatDialogModule],
  template: `
    <h2 mat-dialog-title>{{ data.title }}</h2>
    @if (data.content) {
      <mat-dialog-content>
        <p>{{ data.content }}</p>
      </mat-dialog-content>
    }
    <mat-dialog-actions align="end">
      <button matButton="filled" color="warn" type="button" (click)="confirm()">
        {{ data.confirmationButtonText || 'Rimuovi' }}
      </button>
      <button matButton type="button" cdkFocusInitial (click)="cancel()">Annulla</button>
    </mat-dialog-actions>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeletionConfirmDialogComponent {
  private readonly dialogRef =
    inject<MatDialogRef<DeletionConfirmDialogComponent, DeletionConfirmResult>>(MatDialogRef);

  protected readonly data = inject<DeletionConfirmData>(MAT_DIALOG_DATA);

  confirm(): void {
    this.dialogRef.close({ confirmed: true });
  }

  /**
   * The opener gets undefined, as after Escape, so it need only test whether there is a result.
   */
  cancel(): void {
    this.dialogRef.close();
  }
}
