import { Injectable, inject } from '@angular/core';
import {
  EMPTY,
  Observable,
  finalize,
  from,
  fromEvent,
  ignoreElements,
  map,
  merge,
  of,
  switchMap,
  take,
} from 'rxjs';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { PageLocation } from '@vesk-common/utils/page-location.service';
import { Fattura } from '../models/fattura';
import { CheckoutRedirect } from '../models/payment-replies';
import { PaymentType } from '../models/payment-type';
import { hostedCheckoutUrl, postRedirectUrl } from '../models/redirect-page';
import { FattureService } from './fatture.service';

/** How a way to the gateway ended that did not lead back to a new start of the app. */
export type GatewayVisit =
  /** The customer closed it, with the code of the transaction where it is known. */
  | { closed: true; transactionCode: string | null }
  /** There was nothing to open: the invoice is being paid already. */
  | { closed: false };

/** On the web the page leaves. Who steps back from the gateway finds it as it was, and has closed the gateway too. */
const SHOWN_AGAIN: Observable<GatewayVisit> = fromEvent(window, 'pageshow').pipe(
  map(() => ({ closed: true, transactionCode: null })),
);

/** Hands the customer over to the payment gateway, which sends them back to a new start of the app. */
@Injectable({ providedIn: 'root' })
export class PaymentGatewayService {
  private readonly fatture = inject(FattureService);
  private readonly phoneShell = inject(PhoneShell);
  private readonly page = inject(PageLocation);
  private readonly appConfig = inject(APP_CONFIG);

  /** A gateway lies on top of the app, or has been closed this moment. */
  isOpen = false;

  /** Fails when the gateway could not be opened. */
  visit(
    { idfattura, cardToken }: Fattura,
    paymentType: PaymentType,
    returnUrl?: string | null,
  ): Observable<GatewayVisit> {
    const { isMobileApp, appId = '' } = this.appConfig;
    const backTo = isMobileApp
      ? `${appId.toLowerCase()}://${this.page.host}/18?idfattura=${idfattura}`
      : returnUrl;
    return this.fatture.getCheckoutRedirect(idfattura, backTo, paymentType, cardToken).pipe(
      map(({ data }) => data ?? {}),
      switchMap((checkout) =>
        isMobileApp ? this.openOnTop(checkout) : merge(this.leaveFor(checkout), SHOWN_AGAIN),
      ),
      take(1),
    );
  }

  private openOnTop({ checkoutUrl, postData }: CheckoutRedirect): Observable<GatewayVisit> {
    if (checkoutUrl) {
      return postData
        ? this.openBrowser(postRedirectUrl(checkoutUrl, postData))
        : this.openBrowser(checkoutUrl, new URL(checkoutUrl).searchParams.get('codTrans'));
    }
    return this.hostedCheckout(postData, (publicKey, sessionId) =>
      this.openBrowser(hostedCheckoutUrl(publicKey, sessionId)),
    );
  }

  private leaveFor({ checkoutUrl, postData }: CheckoutRedirect): Observable<GatewayVisit> {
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
    start: (publicKey: string, sessionId: string) => Observable<GatewayVisit>,
  ): Observable<GatewayVisit> {
    const sessionId = postData?.['sessionId'];
    return sessionId
      ? this.fatture.getStripePublicKey().pipe(switchMap(({ publicKey }) => start(publicKey, sessionId)))
      : of({ closed: false });
  }

  private openBrowser(url: string, transactionCode: string | null = null): Observable<GatewayVisit> {
    this.isOpen = true;
    return merge(
      this.phoneShell.browserClosed$.pipe(map(() => ({ closed: true, transactionCode }) as const)),
      from(this.phoneShell.openBrowser(url)).pipe(ignoreElements()),
    ).pipe(finalize(() => (this.isOpen = false)));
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
