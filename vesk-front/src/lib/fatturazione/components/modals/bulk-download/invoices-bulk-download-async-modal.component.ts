import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells the customer that the server is preparing an archive of invoices. */
@Component({
  selector: 'zel-invoices-bulk-download-async-modal, [zel-invoices-bulk-download-async-modal]',
  imports: [NoticeComponent],
  template: `
    <zel-notice
      succeeded
      header="Generazione fatture in corso..."
      message="A breve potrai trovare il file zip contenente le fatture che hai selezionato nella pagina dei documenti. Quando lo zip sarà pronto ti verrà inviata un'email contenente il link per scaricare il file."
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoicesBulkDownloadAsyncModalComponent {}
