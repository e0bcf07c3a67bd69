import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  catchError,
  delay,
  from,
  ignoreElements,
  map,
  merge,
  of,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { stateTone } from '@vesk-common/state-mark/state-tone';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { PageLocation } from '@vesk-common/utils/page-location.service';
import { Fattura } from '../models/fattura';
import { CheckoutRedirect } from '../models/payment-replies';
import { PaymentType } from '../models/payment-type';
import { hostedCheckoutUrl, postRedirectUrl } from '../models/redirect-page';
import { PaymentFailure, PaymentSuccess } from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';

/** How long the phone takes to lay the gateway over the app: until then a second tap would pay once more. */
const COVERED = 1000;

/** The gateway is on top of the app, or there was nothing to open: the invoice is being paid already. */
export type GatewayEvent = 'opened' | 'underWay';

/** Hands the customer over to the payment gateway, which sends them back to a new start of the app. */
@Injectable({ providedIn: 'root' })
export class PaymentGatewayService {
  private readonly store = inject(Store);
  private readonly fatture = inject(FattureService);
  private readonly phoneShell = inject(PhoneShell);
  private readonly page = inject(PageLocation);
  private readonly appConfig = inject(APP_CONFIG);

  /** On the web nothing follows: the page leaves for the gateway. In the phone app, listen on until it is closed. */
  pay(
    { idfattura, cardToken }: Fattura,
    paymentType: PaymentType,
    returnUrl?: string | null,
  ): Observable<GatewayEvent> {
    const { isMobileApp, appId = '' } = this.appConfig;
    const backTo = isMobileApp
      ? `${appId.toLowerCase()}://${this.page.host}/18?idfattura=${idfattura}`
      : returnUrl;
    return this.fatture.getCheckoutRedirect(idfattura, backTo, paymentType, cardToken).pipe(
      tap({ error: (refusal: unknown) => this.tellIfPaid(refusal) }),
      map(({ data }) => data ?? {}),
      switchMap((checkout) => (isMobileApp ? this.openOnTop(idfattura, checkout) : this.leaveFor(checkout))),
    );
  }

  private tellIfPaid(refusal: unknown): void {
    const body = refusal instanceof HttpErrorResponse && refusal.error;
    if (body?.isPaid || body?.errors?.isPaid) {
      this.store.dispatch(new PaymentFailure('La fattura risulta già pagata'));
    }
  }

  private openOnTop(
    idfattura: number,
    { checkoutUrl, postData }: CheckoutRedirect,
  ): Observable<GatewayEvent> {
    if (checkoutUrl) {
      return postData
        ? this.openBrowser(idfattura, postRedirectUrl(checkoutUrl, postData))
        : this.openBrowser(idfattura, checkoutUrl, new URL(checkoutUrl).searchParams.get('codTrans'));
    }
    return this.hostedCheckout(postData, (publicKey, sessionId) =>
      this.openBrowser(idfattura, hostedCheckoutUrl(publicKey, sessionId)),
    );
  }

  private leaveFor({ checkoutUrl, postData }: CheckoutRedirect): Observable<GatewayEvent> {
    if (!checkoutUrl) {
      return this.hostedCheckout(postData, (publicKey, sessionId) =>
        from(startHostedCheckout(publicKey, sessionId)),
      );
    }
    if (postData) {
      sendForm(checkoutUrl, postData);
    } else {
      this.page.assign(checkoutUrl);
    }
    return EMPTY;
  }

  private hostedCheckout(
    postData: CheckoutRedirect['postData'],
    start: (publicKey: string, sessionId: string) => Observable<GatewayEvent>,
  ): Observable<GatewayEvent> {
    const sessionId = postData?.['sessionId'];
    return sessionId
      ? this.fatture.getStripePublicKey().pipe(switchMap(({ publicKey }) => start(publicKey, sessionId)))
      : of('underWay');
  }

  private openBrowser(
    idfattura: number,
    url: string,
    transactionCode: string | null = null,
  ): Observable<GatewayEvent> {
    return merge(
      this.phoneShell.browserClosed$.pipe(
        take(1),
        switchMap(() => this.outcomeWhenClosed(idfattura, transactionCode)),
        tap((outcome) => this.store.dispatch(outcome)),
        ignoreElements(),
      ),
      from(this.phoneShell.openBrowser(url)).pipe(
        delay(COVERED),
        map(() => 'opened' as const),
      ),
    );
  }

  /**
   * Who is sent back by the gateway doesn't get here. Who closes it gives the payment up, or has paid
   * and didn't wait: the invoice tells.
   */
  private outcomeWhenClosed(
    idfattura: number,
    transactionCode: string | null,
  ): Observable<PaymentSuccess | PaymentFailure> {
    return this.fatture.getDettaglio(idfattura, ['codiceStatoPagamento'], true).pipe(
      map((invoice) => stateTone('payment', invoice?.codiceStatoPagamento) === 'positive'),
      catchError(() => of(false)),
      map((paid) =>
        paid
          ? new PaymentSuccess(transactionCode)
          : new PaymentFailure("Pagamento annullato dall'utente", transactionCode),
      ),
    );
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

async function startHostedCheckout(publicKey: string, sessionId: string): Promise<never> {
  const { loadStripe } = await import('@stripe/stripe-js/pure');
  const stripe = await loadStripe(publicKey);
  // It only comes back when the page could not leave.
  const result = await stripe?.redirectToCheckout({ sessionId });
  throw new Error(result?.error.message ?? 'The payment library is not available.');
}
