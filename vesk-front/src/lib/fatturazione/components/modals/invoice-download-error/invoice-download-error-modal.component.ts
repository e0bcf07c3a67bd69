import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells the customer that an invoice could not be downloaded. */
@Component({
  selector: 'zel-invoice-download-error-modal, [zel-invoice-download-error-modal]',
  imports: [NoticeComponent],
  template: `
    <zel-notice
      [failure]="failure"
      header="Fattura non trovata!"
      message="La fattura al momento non è disponibile, riprova più tardi."
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceDownloadErrorModalComponent {
  protected readonly failure = inject<unknown>(MAT_DIALOG_DATA, { optional: true });
}
