import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { Subject } from 'rxjs';

/** Emits when a file is ready to be shown, so that dialogs about its progress close. */
export const IOS_DOWNLOAD_READY = new Subject<void>();

@Component({
  selector: 'zel-ios-view-file-dialog',
  imports: [MatButton, MatDialogModule],
  template: `
    <h2 mat-dialog-title>File disponibile</h2>
    <mat-dialog-content>Il file è stato scaricato correttamente.</mat-dialog-content>
    <mat-dialog-actions align="end">
      <button matButton type="button" (click)="show()">Visualizza</button>
    </mat-dialog-actions>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IOSViewFileComponent {
  private readonly view = inject<() => void>(MAT_DIALOG_DATA);
  private readonly dialogRef = inject(MatDialogRef);

  constructor() {
    IOS_DOWNLOAD_READY.next();
  }

  protected show(): void {
    this.view();
    this.dialogRef.close();
  }
}
