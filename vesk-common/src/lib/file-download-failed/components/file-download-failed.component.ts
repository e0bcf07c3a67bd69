import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { ErrorFeebackIconComponent } from '@vesk-common/feedback/components/error-feedback-icon/error-feedback-icon.component';

/** Tells that a file can't be had at the moment. */
@Component({
  selector: 'zel-file-download-failed-error-modal',
  imports: [ErrorFeebackIconComponent, MatButton, MatDialogModule],
  template: `
    <mat-dialog-content>
      <zel-error-feedback-icon
        header="File non trovato!"
        message="Il file al momento non è disponibile, riprova più tardi."
      />
      <button matButton type="button" (click)="close()">Chiudi</button>
    </mat-dialog-content>
  `,
  styleUrl: '../../feedback/components/feedback-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileDownloadFailedErrorModalComponent {
  private readonly dialogRef = inject(MatDialogRef);

  close(): void {
    this.dialogRef.close();
  }
}
