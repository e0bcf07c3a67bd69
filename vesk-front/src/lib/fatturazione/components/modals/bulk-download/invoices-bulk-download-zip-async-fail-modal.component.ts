import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { isUnanswered } from '@vesk-common/http/http-utils';
import { FailedLink, injectRetry } from '@vesk-common/mailed-links/link-failure';

/** Tells the customer that the archive of a mailed link could not be downloaded. */
@Component({
  selector:
    'zel-invoices-bulk-download-zip-async-fail-modal, [zel-invoices-bulk-download-zip-async-fail-modal]',
  imports: [MatButton, NoticeComponent],
  template: `
    <zel-notice
      header="File non trovato!"
      message="Il file al momento non è disponibile, riprova più tardi."
      [failure]="failure"
    >
      @if (canRetry) {
        <button matButton="tonal" type="button" (click)="retry()">Riprova</button>
      }
      <button matButton type="button" (click)="dialogRef.close()">Chiudi</button>
    </zel-notice>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicesBulkDownloadZipAsyncFailModalComponent {
  protected readonly failure = inject<FailedLink | null>(MAT_DIALOG_DATA)?.error;
  protected readonly canRetry = isUnanswered(this.failure);
  protected readonly retry = injectRetry();
  protected readonly dialogRef = inject(MatDialogRef);
}
