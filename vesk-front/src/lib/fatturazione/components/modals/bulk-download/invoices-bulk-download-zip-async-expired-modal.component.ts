import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells the customer that the mailed link to an archive has expired. */
@Component({
  selector:
    'zel-invoices-bulk-download-zip-async-expired-modal, [zel-invoices-bulk-download-zip-async-expired-modal]',
  imports: [NoticeComponent],
  template: `
    <zel-notice
      header="Link non più valido!"
      message="Il link con il quale si sta cercando di accedere al file zip delle fatture è scaduto. Potrai trovare il file zip nella sezione Documenti."
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicesBulkDownloadZipAsyncExpiredModalComponent {}
