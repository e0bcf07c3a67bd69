import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { stateObservableValue } from '@vesk-common/state-utils';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { getPayment, getSelectedFattura } from '../../../../front-store-state';
import { clearQueryFromUrl } from '../../../models/payment-return';
import { PaymentReset } from '../../../store/payment/payment.actions';

/** Without it the last outcome is told. */
export interface PaymentResultData {
  paymentSuccess: boolean;
  numeroFattura?: string | null;
}

/** Tells how an online payment ended. Once it was seen, in whatever way it closes, the outcome is gone. */
@Component({
  selector: 'zel-payment-result-modal, [zel-payment-result-modal]',
  imports: [NoticeComponent],
  template: `
    @if (paymentSuccess) {
      <zel-notice
        succeeded
        header="Pagamento effettuato!"
        message="{{ invoice }}Il pagamento si è concluso con successo."
      />
    } @else {
      <zel-notice
        header="Pagamento non riuscito!"
        message="{{ invoice }}C'è stato un problema con il pagamento, riprova più tardi."
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentResultModalComponent {
  private readonly store = inject(Store);
  private readonly data = inject<PaymentResultData | null>(MAT_DIALOG_DATA, { optional: true });

  protected readonly paymentSuccess =
    this.data?.paymentSuccess ?? stateObservableValue(this.store.select(getPayment)).paymentSuccess;
  protected readonly invoice = this.data?.numeroFattura ? `Fattura ${this.data.numeroFattura}. ` : '';

  constructor() {
    const { isMobileApp } = inject(APP_CONFIG);
    const shownAt = window.location.pathname;
    inject(MatDialogRef)
      .beforeClosed()
      .subscribe(() => {
        // A step back closes it too, and has led to another page by then. The query may be all that says which invoice
        // to show: on a web page, and where none could be loaded yet.
        const isSelected = this.store.selectSignal(getSelectedFattura)();
        if (isMobileApp && isSelected && window.location.pathname === shownAt) {
          clearQueryFromUrl();
        }
        this.store.dispatch(new PaymentReset());
      });
  }
}
