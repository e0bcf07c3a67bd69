import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells that an invoice can't be had at the moment. */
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
