import {
  ChangeDetectionStrategy,
  Component,
  Type,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Store } from '@ngrx/store';
import { Subscription } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { stateObservableValue } from '@vesk-common/state-utils';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { Fattura } from '../../models/fattura';
import { PaymentType } from '../../models/payment-type';
import { FattureService } from '../../services/fatture.service';
import { PaymentGatewayService } from '../../services/payment-gateway.service';
import {
  FirstPaymentResult,
  OneclickFirstpaymentModalComponent,
} from '../modals/oneclick-firstpayment/oneclick-firstpayment-modal.component';
import {
  PaymentOptionsResult,
  OneclickPaymentOptionsModalComponent,
} from '../modals/oneclick-payment-options/oneclick-payment-options-modal.component';
import { PaymentPaidModalComponent } from '../modals/payment-paid/payment-paid-modal.component';
import { paymentOffer } from './payment-offer';

/** Pays an invoice online, with the stored card where there is one. */
@Component({
  selector: 'zel-payment-button',
  imports: [MatButton, MatIcon, MatIconButton, MatProgressSpinner],
  templateUrl: './payment-button.component.html',
  styleUrl: './payment-button.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentButtonComponent extends ReactiveComponent {
  readonly invoice = input.required<Fattura>();
  /** Where the gateway sends the customer back to, on the web. */
  readonly returnUrl = input<string | null>();
  /** The stored card was removed. */
  readonly reloadData = output<boolean>();

  private readonly dialog = inject(MatDialog);
  private readonly fatture = inject(FattureService);
  private readonly gateway = inject(PaymentGatewayService);
  private readonly moduli = stateObservableValue(inject(Store).select(getModuli)).moduli;
  private attempt?: Subscription;

  protected readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  protected readonly isLoading = signal(false);
  protected readonly isPayEnabled = computed(
    () =>
      this.hasModulo(this.isMobileApp ? 'fen-hva-x-004' : 'fen-hvx-x-023') &&
      this.invoice().pagamentoOnlineAbilitato,
  );
  protected readonly getPayButtonLabel = computed(() => this.offer().label);
  protected readonly getPayButtonClass = computed(() => this.offer().cssClass);
  protected readonly isPaymentSettingsEnabled = computed(() => this.offer().hasCard);

  private readonly offer = computed(() => paymentOffer(this.invoice(), this.hasModulo('fen-hvx-x-047')));

  payInvoice(): void {
    const { paymentType } = this.offer();
    if (paymentType !== undefined) {
      this._goToPaymentGateway(paymentType);
      return;
    }
    this.ask<FirstPaymentResult>(OneclickFirstpaymentModalComponent, ({ enableOneclick }) =>
      this._goToPaymentGateway(enableOneclick ? PaymentType.FirstPayment : PaymentType.OneOff),
    );
  }

  openPaymentSettings(): void {
    this.ask<PaymentOptionsResult>(OneclickPaymentOptionsModalComponent, ({ otherPaymentOption }) => {
      switch (otherPaymentOption) {
        case 'card-renewal':
          return this._goToPaymentGateway(PaymentType.CardRenewal);
        case 'one-off':
          return this._goToPaymentGateway(PaymentType.OneOff);
        case 'card-disable':
          return this._disableCreditCard();
      }
    });
  }

  /** The options stay within reach meanwhile: what the customer chose last is what opens. */
  _goToPaymentGateway(paymentType = PaymentType.OneOff): void {
    this.attempt?.unsubscribe();
    this.isLoading.set(true);
    this.attempt = this.subscribe(
      this.gateway.pay(this.invoice(), paymentType, this.returnUrl()),
      (event) => {
        this.isLoading.set(false);
        if (event === 'underWay') {
          this.dialog.open(PaymentPaidModalComponent, NOTICE_DIALOG);
        }
      },
      (failure) => {
        this.isLoading.set(false);
        console.error('The payment could not start:', failure);
      },
    );
  }

  _disableCreditCard(): void {
    this.subscribe(
      this.fatture.disableCreditCard(this.invoice().cardToken),
      () => this.reloadData.emit(true),
      (failure) => console.error('The stored card could not be removed:', failure),
    );
  }

  private ask<R extends { confirmed: boolean }>(question: Type<unknown>, next: (answer: R) => void): void {
    const settings = {
      width: '420px',
      position: { top: '100px' },
      panelClass: 'dalo-dialog',
      autoFocus: false,
      // Long enough to catch the second tap of a double one, which would press what lies below.
      exitAnimationDuration: 300,
    };
    this.subscribe(this.dialog.open<unknown, unknown, R>(question, settings).afterClosed(), (answer) => {
      if (answer?.confirmed) {
        next(answer);
      }
    });
  }

  private hasModulo(code: string): boolean {
    return this.moduli?.[code] ?? false;
  }
}
