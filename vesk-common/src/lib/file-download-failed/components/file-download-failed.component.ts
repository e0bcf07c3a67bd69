/*
 * Shows the shared notice with fixed texts for a failed download, and leaves the choice of the
 * final message to it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells the customer that a download has failed. */
@Component({
  selector: 'zel-file-download-failed-error-modal',
  imports: [NoticeComponent],
  template: `
    <zel-notice
      [failure]="failure"
      header="File non trovato!"
      message="Il file al momento non è disponibile, riprova più tardi."
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileDownloadFailedErrorModalComponent {
  /**
   * The error of the failed call, if the opener passed it; the notice uses it to recognise a
   * missing answer.
   */
  protected readonly failure = inject<unknown>(MAT_DIALOG_DATA, { optional: true });
}
