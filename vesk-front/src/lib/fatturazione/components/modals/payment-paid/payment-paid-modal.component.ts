import { ChangeDetectionStrategy, Component } from '@angular/core';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';

/** Tells the customer that a payment of the invoice is in progress. */
@Component({
  selector: 'zel-payment-paid-modal, [zel-payment-paid-modal]',
  imports: [NoticeComponent],
  template: '<zel-notice unsure header="Pagamento in corso!" message="Ci risulta un pagamento in corso" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentPaidModalComponent {}
