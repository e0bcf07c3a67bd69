import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, Subject, catchError, of, switchMap } from 'rxjs';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { PaymentPaidModalComponent } from '../components/modals/payment-paid/payment-paid-modal.component';
import { Fattura } from '../models/fattura';
import { PaymentAttempt, paymentStateOf } from '../models/payment-attempt';
import { CheckoutRedirect } from '../models/payment-replies';
import { PaymentType } from '../models/payment-type';
import { hostedCheckoutUrl, postRedirectUrl } from '../models/redirect-page';
import { PaymentFailure } from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';
import { PaymentAttemptsService } from './payment-attempts.service';
import { PaymentRecordsService } from './payment-records.service';

/** The last step to the gateway. It fails where the page or the phone can't take it. */
interface WayOut {
  go: () => unknown;
  transactionCode?: string | null;
}

/** Hands the customer over to the payment gateway, which sends them back to a new start of the app. */
@Injectable({ providedIn: 'root' })
export class PaymentGatewayService {
  private readonly store = inject(Store);
  private readonly dialog = inject(MatDialog);
  private readonly notices = inject(QorFlagMessage);
  private readonly fatture = inject(FattureService);
  private readonly records = inject(PaymentRecordsService);
  private readonly attempts = inject(PaymentAttemptsService);
  private readonly phoneShell = inject(PhoneShell);
  private readonly page = inject(PageLocation);
  private readonly appConfig = inject(APP_CONFIG);
  private readonly visits = new Subject<Observable<unknown>>();

  constructor() {
    this.visits.pipe(switchMap((visit) => visit)).subscribe();
    this.phoneShell.browserClosed$.subscribe(() => this.attempts.endVisits(true));
  }

  /** Of several payments that are still on their way to the gateway, the one chosen last opens. */
  pay(invoice: Fattura, paymentType: PaymentType, returnUrl?: string | null): void {
    if (this.attempts.isBusy(invoice.idfattura)) {
      this.tellUnderWay();
      return;
    }
    // Who can tap here on a phone has closed any other gateway.
    this.attempts.endVisits(this.appConfig.isMobileApp);
    const { idfattura, numeroFattura } = invoice;
    const attempt = this.records.begin({ idfattura, numeroFattura, stateBefore: paymentStateOf(invoice) });
    this.visits.next(
      this.askTheWay(invoice, paymentType, attempt.mark, returnUrl).pipe(
        switchMap((way) => this.leave(attempt, way)),
        catchError((failure: unknown) => {
          this.records.drop(attempt);
          this.tellFailure(failure);
          return EMPTY;
        }),
      ),
    );
  }

  private async leave(attempt: PaymentAttempt, way?: WayOut): Promise<void> {
    if (way) {
      this.records.put({ ...attempt, stage: 'at gateway', transactionCode: way.transactionCode ?? null });
      await way.go();
    } else {
      this.records.drop(attempt);
      this.tellUnderWay();
    }
  }

  /** None where there is nothing to pay with: the invoice is being paid already. */
  private askTheWay(
    { idfattura, cardToken }: Fattura,
    paymentType: PaymentType,
    mark: string,
    returnUrl?: string | null,
  ): Observable<WayOut | undefined> {
    const { isMobileApp, appId = '' } = this.appConfig;
    const backTo = isMobileApp
      ? `${appId.toLowerCase()}://${this.page.host}/18?idfattura=${idfattura}`
      : returnUrl;
    return this.fatture.getCheckoutRedirect(idfattura, backTo, paymentType, cardToken, mark).pipe(
      switchMap(({ data }) => {
        const { checkoutUrl, postData } = data ?? {};
        return checkoutUrl
          ? of(isMobileApp ? this.onTop(checkoutUrl, postData) : this.inPlace(checkoutUrl, postData))
          : this.hostedCheckout(postData?.['sessionId']);
      }),
    );
  }

  private onTop(checkoutUrl: string, postData: CheckoutRedirect['postData']): WayOut {
    return postData
      ? { go: () => this.phoneShell.openBrowser(postRedirectUrl(checkoutUrl, postData)) }
      : {
          go: () => this.phoneShell.openBrowser(checkoutUrl),
          transactionCode: new URL(checkoutUrl).searchParams.get('codTrans'),
        };
  }

  private inPlace(checkoutUrl: string, postData: CheckoutRedirect['postData']): WayOut {
    return { go: () => (postData ? sendForm(checkoutUrl, postData) : this.page.assign(checkoutUrl)) };
  }

  private hostedCheckout(sessionId?: string): Observable<WayOut | undefined> {
    return sessionId
      ? this.fatture
          .getStripePublicKey()
          .pipe(
            switchMap(async ({ publicKey }) =>
              this.appConfig.isMobileApp
                ? { go: () => this.phoneShell.openBrowser(hostedCheckoutUrl(publicKey, sessionId)) }
                : { go: await loadHostedCheckout(publicKey, sessionId) },
            ),
          )
      : of(undefined);
  }

  private tellUnderWay(): void {
    this.dialog.open(PaymentPaidModalComponent, NOTICE_DIALOG);
  }

  private tellFailure(failure: unknown): void {
    console.error('The payment could not start:', failure);
    const body = failure instanceof HttpErrorResponse && failure.error;
    if (body?.isPaid || body?.errors?.isPaid) {
      this.store.dispatch(new PaymentFailure('La fattura risulta già pagata'));
    } else {
      this.notices.warning('Si è verificato un errore inatteso');
    }
  }
}

function sendForm(action: string, fields: Record<string, string>): void {
  const form = document.createElement('form');
  Object.assign(form, { method: 'POST', action });
  form.append(
    ...Object.entries(fields).map(([name, value]) =>
      Object.assign(document.createElement('input'), { type: 'hidden', name, value }),
    ),
  );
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
