import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells the customer that the archive of a mailed link was downloaded. */
@Component({
  selector:
    'zel-invoices-bulk-download-zip-async-success-modal, [zel-invoices-bulk-download-zip-async-success-modal]',
  imports: [NoticeComponent],
  template: ` <zel-notice succeeded header="File scaricato!" message="" /> `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicesBulkDownloadZipAsyncSuccessModalComponent {}
