import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { EMPTY, NEVER, Subscription, catchError, of, merge, switchMap, takeUntil, timer } from 'rxjs';
// eslint-disable-next-line no-restricted-syntax -- a script, which the browser loads
import { timeout } from 'rxjs';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { ErrorFeedbackDialogComponent } from '@vesk-common/feedback/components/error-feedback-dialog/error-feedback-dialog.component';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { MINUTE } from '@vesk-common/http/server-calls';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { pageRestored$ } from '@vesk-common/page/page-restored';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { uuidv4 } from '@vesk-common/utils/uuidv4';
import { PaymentPaidModalComponent } from '../components/modals/payment-paid/payment-paid-modal.component';
import { Fattura } from '../models/fattura';
import { PAID } from '../models/payment-attempt';
import { CheckoutRedirect } from '../models/payment-replies';
import { PaymentType } from '../models/payment-type';
import { hostedCheckoutUrl, postRedirectUrl } from '../models/redirect-page';
import { FattureService } from './fatture.service';
import { PaymentAttemptsService } from './payment-attempts.service';
import { forgetPayment } from './stored-payments';

/** Hands the customer over to the payment gateway, which sends them back to a new start of the app. */
@Injectable({ providedIn: 'root' })
export class PaymentGatewayService {
  private readonly dialog = inject(MatDialog);
  private readonly fatture = inject(FattureService);
  private readonly attempts = inject(PaymentAttemptsService);
  private readonly phoneShell = inject(PhoneShell);
  private readonly page = inject(PageLocation);
  private readonly appConfig = inject(APP_CONFIG);
  private readonly leaving = new BusyItems<number>();
  private departure?: Subscription;

  constructor() {
    this.phoneShell.browserClosed$.subscribe(() => this.attempts.endVisit(true));
  }

  /** On the way to the gateway, or back from there without an answer. */
  isBusy(idfattura: number): boolean {
    return this.leaving.has(idfattura) || Boolean(this.attempts.underWay(idfattura));
  }

  /** Of several payments that are still on their way to the gateway, the one chosen last opens. */
  pay(invoice: Fattura, paymentType: PaymentType, returnUrl?: string | null): void {
    const { cardToken, idfattura } = invoice;
    const { isMobileApp, appId = '' } = this.appConfig;
    if (isMobileApp) {
      // Who can tap here has closed any gateway.
      this.attempts.endVisit(true);
    }
    if (this.isBusy(idfattura)) {
      this.tellCalmly();
      return;
    }
    const mark = uuidv4();
    const invoicePage = `${appId.toLowerCase()}://${this.page.host}/18?idfattura=${idfattura}`;
    const departure = this.fatture
      .getCheckoutRedirect(idfattura, isMobileApp ? invoicePage : returnUrl, paymentType, cardToken, mark)
      .pipe(
        switchMap(({ data }) => this.leave(invoice, mark, data ?? {})),
        catchError((failure: unknown) => {
          forgetPayment(mark);
          this.tellFailure(failure, idfattura);
          return EMPTY;
        }),
      );
    this.departure?.unsubscribe();
    this.departure = this.leaving.run(idfattura, () => departure).subscribe();
  }

  private leave(invoice: Fattura, mark: string, redirect: CheckoutRedirect) {
    const { checkoutUrl, postData } = redirect;
    if (!checkoutUrl && !postData?.['sessionId']) {
      this.tellCalmly();
      return EMPTY;
    }
    const code = checkoutUrl && !postData ? new URL(checkoutUrl).searchParams.get('codTrans') : null;
    return this.prepare(redirect).pipe(
      timeout(MINUTE),
      switchMap((go) => {
        this.attempts.begin(invoice, mark, code);
        // A page on the web is left by then, unless the customer has stopped that.
        return merge(go(), this.appConfig.isMobileApp ? EMPTY : NEVER).pipe(
          takeUntil(merge(pageRestored$, timer(MINUTE))),
        );
      }),
    );
  }

  /** Gives the last step to the gateway. It fails where the page or the phone can't take it. */
  private prepare({ checkoutUrl, postData }: CheckoutRedirect) {
    const { isMobileApp } = this.appConfig;
    const open = async (url: string) =>
      isMobileApp ? this.phoneShell.openBrowser(url) : this.page.assign(url);
    if (checkoutUrl && postData && !isMobileApp) {
      return of(async () => sendForm(checkoutUrl, postData));
    }
    if (checkoutUrl) {
      return of(() => open(postData ? postRedirectUrl(checkoutUrl, postData) : checkoutUrl));
    }
    const sessionId = postData?.['sessionId'] ?? '';
    const start = async ({ publicKey }: { publicKey: string }) =>
      isMobileApp
        ? () => open(hostedCheckoutUrl(publicKey, sessionId))
        : loadHostedCheckout(publicKey, sessionId);
    return this.fatture.getStripePublicKey().pipe(switchMap(start));
  }

  /** The server refuses to have an invoice paid twice: nothing has failed. */
  private tellCalmly(isPaid = false): void {
    this.dialog.open(PaymentPaidModalComponent, { ...NOTICE_DIALOG, data: { isPaid } });
  }

  private tellFailure(failure: unknown, idfattura: number): void {
    console.error('The payment could not start:', failure);
    const body = failure instanceof HttpErrorResponse && failure.error;
    if (!body?.isPaid && !body?.errors?.isPaid) {
      const data = { header: 'Pagamento non avviato', message: "C'è stato un problema, riprova più tardi." };
      this.dialog.open(ErrorFeedbackDialogComponent, { ...NOTICE_DIALOG, data });
      return;
    }
    this.fatture.tellChange();
    if (!this.attempts.hear(idfattura, { code: PAID, asked: Date.now() })) {
      this.tellCalmly(true);
    }
  }
}

function sendForm(action: string, fields: Record<string, string>): void {
  const form = Object.assign(document.createElement('form'), { method: 'POST', action });
  for (const [name, value] of Object.entries(fields)) {
    form.append(Object.assign(document.createElement('input'), { type: 'hidden', name, value }));
  }
  document.body.append(form);
  form.submit();
}

async function loadHostedCheckout(publicKey: string, sessionId: string): Promise<() => Promise<never>> {
  const { loadStripe } = await import('@stripe/stripe-js/pure');
  const stripe = await loadStripe(publicKey);
  return async () => {
    // It only comes back when the page could not leave.
    const result = await stripe?.redirectToCheckout({ sessionId });
    throw new Error(result?.error.message ?? 'The payment library is not available.');
  };
}
