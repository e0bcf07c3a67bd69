import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject, signal } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  NEVER,
  Observable,
  catchError,
  concat,
  finalize,
  map,
  of,
  switchMap,
  take,
  takeUntil,
  tap,
} from 'rxjs';
import { ErrorFeedbackDialogComponent } from '@vesk-common/feedback/components/error-feedback-dialog/error-feedback-dialog.component';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { isRefusal } from '@vesk-common/http/http-utils';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { pageRestored$ } from '@vesk-common/page/page-restored';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { PaymentPaidModalComponent } from '../components/modals/payment-paid/payment-paid-modal.component';
import { storeBegunPayment } from '../models/begun-payment';
import { Fattura, isPaid } from '../models/fattura';
import { CheckoutRedirect } from '../models/payment-replies';
import { PaymentType } from '../models/payment-type';
import { hostedCheckoutUrl, postRedirectUrl } from '../models/redirect-page';
import {
  ALREADY_PAID,
  CHECKOUT_UNANSWERED,
  GATEWAY_CLOSED,
  PaymentFailure,
  PaymentSuccess,
} from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';

/** Opens the payment gateway. The gateway returns the customer to a new start of the app. */
@Injectable({ providedIn: 'root' })
export class PaymentGatewayService {
  private readonly dialog = inject(MatDialog);
  private readonly store = inject(Store);
  private readonly fatture = inject(FattureService);
  private readonly phoneShell = inject(PhoneShell);
  private readonly page = inject(PageLocation);
  private readonly appConfig = inject(APP_CONFIG);
  /** The invoice for which the gateway is being opened. No invoice can be paid until it has opened. */
  readonly opening = signal<number | null>(null);

  pay({ cardToken, idfattura }: Fattura, paymentType: PaymentType, returnUrl?: string | null): void {
    if (this.opening() !== null || this.fatture.justPaid().includes(idfattura)) {
      this.tellPaymentInProgress();
      return;
    }
    const { isMobileApp, appId = '' } = this.appConfig;
    const invoicePage = `${appId.toLowerCase()}://${this.page.host}/18?idfattura=${idfattura}`;
    const checkout = this.fatture
      .getCheckoutRedirect(idfattura, isMobileApp ? invoicePage : returnUrl, paymentType, cardToken)
      .pipe(
        catchError((failure: unknown) => {
          // The server may charge the stored card during this call, so the invoice may be paid after a lost answer.
          const mayHavePaid =
            paymentType === PaymentType.RecurringPayment && !isRefusal(failure) && !isAlreadyPaid(failure);
          return mayHavePaid ? this.checkInvoice(idfattura, CHECKOUT_UNANSWERED) : this.tellFailure(failure);
        }),
        switchMap((reply) => this.openGateway(idfattura, reply?.data ?? {})),
        catchError((failure: unknown) => this.tellFailure(failure)),
        // After a step back from the gateway the browser restores this page, and the customer can pay again.
        takeUntil(pageRestored$),
        finalize(() => this.opening.set(null)),
      );
    this.opening.set(idfattura);
    checkout.subscribe();
  }

  private openGateway(idfattura: number, redirect: CheckoutRedirect): Observable<unknown> {
    const { checkoutUrl, postData } = redirect;
    if (!checkoutUrl && !postData?.['sessionId']) {
      this.tellPaymentInProgress();
      return EMPTY;
    }
    storeBegunPayment(idfattura);
    if (!this.appConfig.isMobileApp) {
      // `NEVER` keeps the buttons disabled until the gateway's page has replaced this one.
      return concat(this.leavePage(redirect), NEVER);
    }
    const code = checkoutUrl && !postData ? new URL(checkoutUrl).searchParams.get('codTrans') : null;
    return this.gatewayUrl(redirect).pipe(
      switchMap((url) => this.phoneShell.openBrowser(url)),
      tap(() => this.followGateway(idfattura, code)),
    );
  }

  /** The checkout doesn't wait for this, so that the customer can pay again while the gateway is open. */
  private followGateway(idfattura: number, transactionCode: string | null): void {
    this.phoneShell.browserClosed$
      .pipe(
        take(1),
        switchMap(() => this.checkInvoice(idfattura, GATEWAY_CLOSED, transactionCode)),
      )
      .subscribe();
  }

  private gatewayUrl({ checkoutUrl, postData }: CheckoutRedirect): Observable<string> {
    if (checkoutUrl) {
      return of(postData ? postRedirectUrl(checkoutUrl, postData) : checkoutUrl);
    }
    return this.fatture
      .getStripePublicKey()
      .pipe(map(({ publicKey }) => hostedCheckoutUrl(publicKey, postData?.['sessionId'] ?? '')));
  }

  private leavePage({ checkoutUrl, postData }: CheckoutRedirect): Observable<never> {
    if (!checkoutUrl) {
      return this.fatture
        .getStripePublicKey()
        .pipe(switchMap(({ publicKey }) => openHostedCheckout(publicKey, postData?.['sessionId'] ?? '')));
    }
    if (postData) {
      sendForm(checkoutUrl, postData);
    } else {
      this.page.assign(checkoutUrl);
    }
    return EMPTY;
  }

  /**
   * Reads the invoice to find out whether the customer has paid it, and dispatches the outcome. Outcomes with a
   * transaction code are reported to the server, so the code is left out when the invoice could not be read.
   */
  private checkInvoice(
    idfattura: number,
    reason: string,
    transactionCode?: string | null,
  ): Observable<never> {
    return this.fatture.getDettaglio(idfattura, ['codiceStatoPagamento'], true).pipe(
      catchError(() => of(undefined)),
      switchMap((invoice) => {
        const outcome =
          invoice && isPaid(invoice)
            ? new PaymentSuccess()
            : new PaymentFailure(reason, invoice && transactionCode);
        this.store.dispatch(outcome);
        return EMPTY;
      }),
    );
  }

  private tellPaymentInProgress(): void {
    this.dialog.open(PaymentPaidModalComponent, NOTICE_DIALOG);
  }

  private tellFailure(failure: unknown): Observable<never> {
    console.error('The payment could not start:', failure);
    if (isAlreadyPaid(failure)) {
      this.store.dispatch(new PaymentFailure(ALREADY_PAID));
    } else {
      const data = { header: 'Pagamento non avviato', message: "C'è stato un problema, riprova più tardi." };
      this.dialog.open(ErrorFeedbackDialogComponent, { ...NOTICE_DIALOG, data });
    }
    return EMPTY;
  }
}

/** True if the server has refused the checkout because the invoice is paid. */
function isAlreadyPaid(failure: unknown): boolean {
  const body = failure instanceof HttpErrorResponse && failure.error;
  return Boolean(body?.isPaid || body?.errors?.isPaid);
}

function sendForm(action: string, fields: Record<string, string>): void {
  const form = Object.assign(document.createElement('form'), { method: 'POST', action });
  for (const [name, value] of Object.entries(fields)) {
    form.append(Object.assign(document.createElement('input'), { type: 'hidden', name, value }));
  }
  document.body.append(form);
  // Not `form.submit()`, because a field may be called "submit" and hide the method.
  HTMLFormElement.prototype.submit.call(form);
}

/** Fails when the gateway's page can't be opened. Otherwise that page replaces this one. */
async function openHostedCheckout(publicKey: string, sessionId: string): Promise<never> {
  // This package stays at version 7, because later ones have no `redirectToCheckout`.
  const { loadStripe } = await import('@stripe/stripe-js/pure');
  const stripe = await loadStripe(publicKey);
  const result = await stripe?.redirectToCheckout({ sessionId });
  throw new Error(result?.error.message ?? 'The payment library is not available.');
}
