/*
 * Asks for confirmation of a sample request in a dialog. Both buttons close it without a result,
 * so the opener can't tell them apart, and only a submit shows a message, for three seconds.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormsModule, NgForm } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { MatSnackBar } from '@angular/material/snack-bar';

@Component({
  selector: 'zel-demo-ticket-bs-dialog, [zel-demo-ticket-bs-dialog]',
  imports: [FormsModule, MatButton, MatDialogModule],
  template: `
    <form #form="ngForm" (ngSubmit)="onSubmit(form)">
      <h2 mat-dialog-title>Modifica modalità invio fatture</h2>
      <mat-dialog-actions align="end">
        <button matButton type="button" (click)="onClosing()">Annulla</button>
        <button matButton="filled" type="submit">Invia richiesta</button>
      </mat-dialog-actions>
    </form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DemoTicketBSDialogComponent {
  /**
   * MatDialog provides this reference to the component it opens.
   */
  private readonly dialogRef = inject(MatDialogRef);
  private readonly snackBar = inject(MatSnackBar);

  /**
   * The form has no fields, and a form without controls is valid, so each submit passes this
   * check.
   */
  onSubmit({ valid }: NgForm): void {
    if (valid) {
      this.dialogRef.close();
      this.snackBar.open('Richiesta inviata!', undefined, { duration: 3000 });
    }
  }

  onClosing(): void {
    this.dialogRef.close();
  }
}
