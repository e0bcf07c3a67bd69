import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells that an invoice can't be had at the moment. */
@Component({
  selector: 'zel-invoice-download-error-modal, [zel-invoice-download-error-modal]',
  imports: [NoticeComponent],
  template: `
    <zel-notice
      header="Fattura non trovata!"
      message="La fattura al momento non è disponibile, riprova più tardi."
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceDownloadErrorModalComponent {}
