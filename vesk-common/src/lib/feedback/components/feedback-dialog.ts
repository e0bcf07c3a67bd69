import { Directive, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { FeedbackDialogData } from '../models';

/** Base of the dialogs that show a result. They differ only by their mark. */
@Directive()
export abstract class FeedbackDialog {
  private readonly dialogRef = inject(MatDialogRef);

  protected readonly data = inject<FeedbackDialogData>(MAT_DIALOG_DATA);
  protected abstract readonly outcome: FeedbackDialogData;

  closeDialog(): void {
    this.dialogRef.close();
  }
}
