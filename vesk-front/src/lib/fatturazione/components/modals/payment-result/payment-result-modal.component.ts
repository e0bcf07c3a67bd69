import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { AddressCleaner } from '@vesk-common/page/address-cleaner.service';
import { stateObservableValue } from '@vesk-common/state-utils';
import { getPayment } from '../../../../front-store-state';
import { forgetBegunPayment } from '../../../models/begun-payment';
import { clearQueryFromUrl } from '../../../models/payment-return';
import {
  ALREADY_PAID,
  CHECKOUT_UNANSWERED,
  GATEWAY_CLOSED,
  PaymentReset,
} from '../../../store/payment/payment.actions';

/** Header and message for each outcome after which the invoice is paid, or may be paid. */
const NOTICES: Record<string, [string, string]> = {
  [ALREADY_PAID]: [ALREADY_PAID, ''],
  [GATEWAY_CLOSED]: [
    'Hai chiuso la pagina di pagamento',
    'Se avevi già pagato, non pagare di nuovo: la fattura si aggiornerà a breve.',
  ],
  [CHECKOUT_UNANSWERED]: [
    'Si è verificato un errore inatteso',
    'Non sappiamo se il pagamento è andato a buon fine. Prima di pagare di nuovo, controlla la fattura tra poco.',
  ],
};

/** Shows the outcome of an online payment. Closing the dialog removes the outcome from the address and the store. */
@Component({
  selector: 'zel-payment-result-modal, [zel-payment-result-modal]',
  imports: [NoticeComponent],
  template: `
    @if (payment.paymentSuccess) {
      <zel-notice
        succeeded
        header="Pagamento effettuato!"
        message="Il pagamento si è concluso con successo."
      />
    } @else if (notice) {
      <zel-notice unsure [header]="notice[0]" [message]="notice[1]" />
    } @else {
      <zel-notice
        header="Pagamento non riuscito!"
        message="C'è stato un problema con il pagamento, riprova più tardi."
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentResultModalComponent {
  protected readonly payment = stateObservableValue(inject(Store).select(getPayment));
  protected readonly notice = NOTICES[this.payment.errorMessage ?? ''];

  constructor() {
    const store = inject(Store);
    const address = inject(AddressCleaner);
    inject(MatDialogRef)
      .beforeClosed()
      .subscribe(() => {
        address.clean(clearQueryFromUrl);
        if (this.payment.paymentSuccess) {
          forgetBegunPayment();
        }
        store.dispatch(new PaymentReset());
      });
  }
}
