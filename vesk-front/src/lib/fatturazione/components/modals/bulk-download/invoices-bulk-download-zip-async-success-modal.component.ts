import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells that the archive behind a link was downloaded. */
@Component({
  selector:
    'zel-invoices-bulk-download-zip-async-success-modal, [zel-invoices-bulk-download-zip-async-success-modal]',
  imports: [NoticeComponent],
  template: ` <zel-notice succeeded header="File scaricato!" message="" /> `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicesBulkDownloadZipAsyncSuccessModalComponent {}
