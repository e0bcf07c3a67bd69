import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells that the invoice is being paid already, or was paid. */
@Component({
  selector: 'zel-payment-paid-modal, [zel-payment-paid-modal]',
  imports: [NoticeComponent],
  template: `
    @if (isPaid) {
      <zel-notice unsure header="La fattura risulta già pagata" message="" />
    } @else {
      <zel-notice unsure header="Pagamento in corso!" message="Ci risulta un pagamento in corso" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentPaidModalComponent {
  protected readonly isPaid = inject<{ isPaid: boolean } | null>(MAT_DIALOG_DATA, { optional: true })?.isPaid;
}
