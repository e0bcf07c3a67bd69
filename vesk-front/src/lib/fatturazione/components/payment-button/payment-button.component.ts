/*
 * Derives one payment offer from the invoice and the enabled modules, and lets that offer decide
 * the button's label, its class and what a click does. A click goes straight to the gateway, or
 * first through a dialog whose answer picks the payment type. The settings dialog leads to the
 * same gateway or to the removal of the stored card. After a removal the invoice is treated as
 * having no card until the input supplies another object, so the offer changes before the parent
 * has reloaded.
 */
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
import { map } from 'rxjs';
import { injectHasModule } from '@vesk-common/moduli/has-module';
import { MODULES } from '@vesk-common/moduli/modules';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { Fattura, NO_CARD } from '../../models/fattura';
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
import { paymentOffer } from './payment-offer';

/** Pays an invoice online, with the stored card if there is one. */
@Component({
  selector: 'zel-payment-button',
  imports: [MatButton, MatIcon, MatIconButton, MatProgressSpinner, SendStateComponent],
  templateUrl: './payment-button.component.html',
  styleUrl: './payment-button.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentButtonComponent {
  readonly invoice = input.required<Fattura>();
  /** On web pages, the address to which the gateway returns the customer. */
  readonly returnUrl = input<string | null>();
  /** Emits after the stored card was removed. Lists and details of invoices reload without it. */
  readonly reloadData = output<boolean>();

  private readonly dialog = inject(MatDialog);
  private readonly fatture = inject(FattureService);
  private readonly gateway = inject(PaymentGatewayService);
  private readonly hasModule = injectHasModule();

  protected readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  protected readonly opening = this.gateway.opening;
  /**
   * The gateway service holds the id of the invoice being opened, so the buttons of other invoices
   * don't count as loading.
   */
  protected readonly isLoading = computed(() => this.opening() === this.invoice().idfattura);
  protected readonly isJustPaid = computed(() => this.fatture.justPaid().includes(this.invoice().idfattura));
  protected readonly cardRemoval = new Sending();
  /**
   * Both conditions must hold: the module for the current platform, and the invoice's own
   * permission to be paid online.
   */
  protected readonly isPayEnabled = computed(
    () =>
      this.hasModule(this.isMobileApp ? MODULES.paymentInApp : MODULES.paymentOnWebPages) &&
      this.invoice().pagamentoOnlineAbilitato,
  );
  protected readonly getPayButtonLabel = computed(() => this.offer().label);
  protected readonly getPayButtonClass = computed(() => this.offer().cssClass);
  protected readonly isPaymentSettingsEnabled = computed(() => this.offer().hasCard);

  /** The invoice whose card the customer has removed. It has the card until the page has read it again. */
  private readonly withRemovedCard = signal<Fattura | null>(null);
  /**
   * The comparison is by object identity. A reloaded invoice is a new object even with the same
   * id, so its own card fields count again without any reset of `withRemovedCard`.
   */
  private readonly payable = computed(() => {
    const invoice = this.invoice();
    return invoice === this.withRemovedCard() ? { ...invoice, ...NO_CARD } : invoice;
  });
  private readonly offer = computed(() =>
    paymentOffer(this.payable(), this.hasModule(MODULES.oneClickPayment)),
  );

  payInvoice(): void {
    // Ignores further clicks while the gateway is being opened for this invoice.
    if (this.isLoading()) {
      return;
    }
    const { paymentType } = this.offer();
    // No payment type means that 1-click is enabled but there is no usable card, so the customer
    // is asked first whether to store one.
    if (paymentType !== undefined) {
      this._goToPaymentGateway(paymentType);
      return;
    }
    this.ask<FirstPaymentResult>(OneclickFirstpaymentModalComponent, ({ enableOneclick }, invoice) =>
      this._goToPaymentGateway(enableOneclick ? PaymentType.FirstPayment : PaymentType.OneOff, invoice),
    );
  }

  openPaymentSettings(): void {
    this.ask<PaymentOptionsResult>(
      OneclickPaymentOptionsModalComponent,
      ({ otherPaymentOption }, invoice) => {
        // An answer that matches none of the cases does nothing, even when it was confirmed.
        switch (otherPaymentOption) {
          case 'card-renewal':
            return this._goToPaymentGateway(PaymentType.CardRenewal, invoice);
          case 'one-off':
            return this._goToPaymentGateway(PaymentType.OneOff, invoice);
          case 'card-disable':
            return this._disableCreditCard(invoice);
        }
      },
    );
  }

  /**
   * The default is `payable()` rather than `invoice()`, so a card that was just removed isn't
   * handed to the gateway again. Callers that come from a dialog pass the invoice for which the
   * question was asked.
   */
  _goToPaymentGateway(paymentType = PaymentType.OneOff, invoice = this.payable()): void {
    this.gateway.pay(invoice, paymentType, this.returnUrl());
  }

  _disableCreditCard(invoice = this.invoice()): void {
    // Read before the request starts, so the callbacks keep comparing with the removed card even
    // if the input changes meanwhile.
    const { cardToken, idfattura } = invoice;
    this.cardRemoval.run(this.fatture.disableCreditCard(cardToken), {
      subject: cardToken,
      done: () => {
        // Set before the event is emitted, so the offer has already lost the card when the parent
        // starts to reload.
        this.withRemovedCard.set(invoice);
        this.reloadData.emit(true);
      },
      refused: (failure) => console.error('The stored card could not be removed:', failure),
      // Reads the invoice again to find out whether the removal took effect. It yields true only
      // if the invoice exists and its token differs from the removed one; the same token or no
      // invoice gives null.
      find: () =>
        this.fatture
          .getDettaglio(idfattura, [], true)
          .pipe(map((found) => (found && found.cardToken !== cardToken) || null)),
    });
  }

  /** Passes the invoice on with the answer, because the button may have got another invoice meanwhile. */
  private ask<R extends { confirmed: boolean }>(
    question: Type<unknown>,
    next: (answer: R, invoice: Fattura) => void,
  ): void {
    // Captured before the dialog opens, since the input may change while the customer is deciding.
    const invoice = this.payable();
    const settings = {
      width: '420px',
      position: { top: '100px' },
      panelClass: 'dalo-dialog',
      autoFocus: false,
    };
    this.dialog
      .open<unknown, unknown, R>(question, settings)
      .afterClosed()
      .subscribe((answer) => {
        // The answer is undefined when the dialog is dismissed without a result, for example by a
        // click on the backdrop.
        if (answer?.confirmed) {
          next(answer, invoice);
        }
      });
  }
}
