import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells that the archive behind a link can’t be had at the moment. */
@Component({
  selector:
    'zel-invoices-bulk-download-zip-async-fail-modal, [zel-invoices-bulk-download-zip-async-fail-modal]',
  imports: [NoticeComponent],
  template: `
    <zel-notice
      header="File non trovato!"
      message="Il file al momento non è disponibile, riprova più tardi."
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicesBulkDownloadZipAsyncFailModalComponent {}
