import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { Subject, of, throwError } from 'rxjs';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { PageLocation } from '@vesk-common/utils/page-location.service';
import { ROOT_API_URL } from '@vesk-common-root/api';
import { Fattura } from '../models/fattura';
import { PaymentType } from '../models/payment-type';
import { PaymentFailure, PaymentSuccess } from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';
import { PaymentGatewayService } from './payment-gateway.service';

describe('the way to the payment gateway', () => {
  const closed = new Subject<void>();
  const openBrowser = vi.fn();
  const assign = vi.fn();
  const dispatch = vi.fn();
  const fatture = {
    getCheckoutRedirect: vi.fn(),
    getStripePublicKey: () => of({ publicKey: 'pk' }),
    getDettaglio: vi.fn(),
  };
  const REDIRECT_PAGE = `${ROOT_API_URL}get-to-post-redirect.html`;

  async function pay(isMobileApp = true) {
    const events: unknown[] = [];
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: FattureService, useValue: fatture },
        { provide: PhoneShell, useValue: { browserClosed$: closed, openBrowser } },
        { provide: PageLocation, useValue: { host: 'localhost', assign } },
        { provide: APP_CONFIG, useValue: { isMobileApp, appId: 'it.Zanfor.App' } },
        { provide: Store, useValue: { dispatch } },
      ],
    });
    const invoice = { idfattura: 123, cardToken: 'card' } as Fattura;
    TestBed.inject(PaymentGatewayService)
      .pay(invoice, PaymentType.OneOff, 'https://web/bollette')
      .subscribe({ next: (event) => events.push(event), error: () => events.push('refused') });
    await vi.advanceTimersByTimeAsync(500);
    // The phone has not laid the browser over the app yet.
    expect(events).not.toContain('opened');
    await vi.advanceTimersByTimeAsync(500);
    return events;
  }

  beforeEach(() => {
    vi.useFakeTimers();
    [openBrowser, assign, dispatch].forEach((call) => call.mockReset());
    openBrowser.mockResolvedValue(undefined);
    fatture.getDettaglio.mockReturnValue(of({ codiceStatoPagamento: 0 }));
  });

  afterEach(() => vi.useRealTimers());

  it.each([
    ['an address', { checkoutUrl: 'https://pay/?codTrans=T1' }, 'https://pay/?codTrans=T1', 'T1'],
    ['an address without a code', { checkoutUrl: 'https://pay/' }, 'https://pay/', null],
    [
      'a form',
      { checkoutUrl: 'https://pay/', postData: { causale: 'luce & gas', importo: '5' } },
      `${REDIRECT_PAGE}?actionUrl=https://pay/&causale=luce%20&%20gas&importo=5`,
      null,
    ],
    ['a session', { postData: { sessionId: 'S1' } }, `${REDIRECT_PAGE}?pk=pk&sessionId=S1`, null],
  ])(
    'opens %s on top of the app; closing it there is a failure, told once',
    async (_what, data, url, code) => {
      fatture.getCheckoutRedirect.mockReturnValue(of({ data }));
      expect(await pay()).toEqual(['opened']);
      expect(fatture.getCheckoutRedirect.mock.lastCall).toEqual([
        123,
        'it.zanfor.app://localhost/18?idfattura=123',
        PaymentType.OneOff,
        'card',
      ]);
      expect(openBrowser.mock.calls).toEqual([[url]]);
      closed.next();
      closed.next();
      expect(dispatch.mock.calls).toEqual([[new PaymentFailure("Pagamento annullato dall'utente", code)]]);
    },
  );

  it.each([
    ['paid all the same', of({ codiceStatoPagamento: 1 }), PaymentSuccess],
    ['paid in part', of({ codiceStatoPagamento: 2 }), PaymentFailure],
    ['out of reach', throwError(() => new Error()), PaymentFailure],
  ])('asks the server when it is closed: an invoice %s', async (_what, invoice, outcome) => {
    fatture.getCheckoutRedirect.mockReturnValue(of({ data: { checkoutUrl: 'https://pay/?codTrans=T1' } }));
    fatture.getDettaglio.mockReturnValue(invoice);
    await pay();
    closed.next();
    expect(dispatch.mock.calls).toEqual([[expect.any(outcome)]]);
  });

  it('opens nothing for an invoice that is being paid', async () => {
    fatture.getCheckoutRedirect.mockReturnValue(of({ data: {} }));
    expect([await pay(true), await pay(false)]).toEqual([['underWay'], ['underWay']]);
    expect(openBrowser).not.toHaveBeenCalled();
  });

  it.each([
    [{ isPaid: true }, 1],
    [{ errors: { isPaid: true } }, 1],
    [{ errors: { unknown: true } }, 0],
    [null, 0],
  ])('tells of a refusal with %o whether the invoice is paid', async (error, told) => {
    fatture.getCheckoutRedirect.mockReturnValue(
      throwError(() => new HttpErrorResponse({ status: 400, error })),
    );
    expect(await pay()).toEqual(['refused']);
    expect(dispatch).toHaveBeenCalledTimes(told);
  });

  it('leaves the page for it on the web', async () => {
    const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (
      this: HTMLFormElement,
    ) {
      assign(this.action, [...new FormData(this)]);
      this.remove();
    });
    fatture.getCheckoutRedirect.mockReturnValue(of({ data: { checkoutUrl: 'https://pay/' } }));
    expect(await pay(false)).toEqual([]);
    expect(fatture.getCheckoutRedirect.mock.lastCall?.[1]).toBe('https://web/bollette');
    fatture.getCheckoutRedirect.mockReturnValue(
      of({ data: { checkoutUrl: 'https://pay/', postData: { a: '1 & 2' } } }),
    );
    await pay(false);
    expect(assign.mock.calls).toEqual([['https://pay/'], ['https://pay/', [['a', '1 & 2']]]]);
    submit.mockRestore();
  });
});
