import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { Observable, Subject, of, throwError } from 'rxjs';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { PageLocation } from '@vesk-common/utils/page-location.service';
import { ROOT_API_URL } from '@vesk-common-root/api';
import { PaymentPaidModalComponent } from '../components/modals/payment-paid/payment-paid-modal.component';
import { Fattura } from '../models/fattura';
import { PaymentType } from '../models/payment-type';
import { PaymentFailure, PaymentSuccess } from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';
import { PaymentAttemptsService } from './payment-attempts.service';

const REDIRECT_PAGE = `${ROOT_API_URL}get-to-post-redirect.html`;
const GATEWAY = { checkoutUrl: 'https://pay/?codTrans=T1' };
const GIVEN_UP = "Pagamento annullato dall'utente";

describe('a payment, from the tap to its outcome', () => {
  const closed = new Subject<void>();
  const reachable = new Subject<void>();
  const [openBrowser, assign, dispatch, warning, open] = Array.from({ length: 5 }, () => vi.fn());
  const fatture = {
    getCheckoutRedirect: vi.fn(),
    getStripePublicKey: () => of({ publicKey: 'pk' }),
    getDettaglio: vi.fn(),
    tellChange: vi.fn(),
    reachable$: reachable,
  };
  const checkout = (data: object) => fatture.getCheckoutRedirect.mockReturnValue(of({ data }));
  const invoice = (statoPagamento = 'Non pagata', idfattura = 123) =>
    ({ idfattura, cardToken: 'card', statoPagamento }) as Fattura;

  function start(isMobileApp = true) {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: FattureService, useValue: fatture },
        { provide: PhoneShell, useValue: { browserClosed$: closed, openBrowser } },
        { provide: PageLocation, useValue: { host: 'localhost', assign } },
        { provide: APP_CONFIG, useValue: { isMobileApp, appId: 'it.Zanfor.App' } },
        { provide: Store, useValue: { dispatch } },
        { provide: QorFlagMessage, useValue: { warning } },
        { provide: MatDialog, useValue: { open } },
      ],
    });
    return TestBed.inject(PaymentAttemptsService);
  }

  beforeEach(() => {
    vi.clearAllMocks();
    openBrowser.mockResolvedValue(undefined);
    checkout(GATEWAY);
    fatture.getDettaglio.mockReturnValue(of(invoice()));
  });

  it.each([
    ['an address', GATEWAY, 'https://pay/?codTrans=T1', 'T1'],
    ['an address without a code', { checkoutUrl: 'https://pay/' }, 'https://pay/', null],
    [
      'a form',
      { checkoutUrl: 'https://pay/', postData: { causale: 'luce & gas', importo: '5' } },
      `${REDIRECT_PAGE}?actionUrl=https://pay/&causale=luce%20&%20gas&importo=5`,
      null,
    ],
    ['a session', { postData: { sessionId: 'S1' } }, `${REDIRECT_PAGE}?pk=pk&sessionId=S1`, null],
  ])('opens %s on top of the app; closing it there is a failure, told once', (_what, data, url, code) => {
    checkout(data);
    const attempts = start();
    attempts.pay(invoice(), PaymentType.OneOff);
    expect(fatture.getCheckoutRedirect.mock.lastCall).toEqual([
      123,
      'it.zanfor.app://localhost/18?idfattura=123',
      PaymentType.OneOff,
      'card',
    ]);
    expect(openBrowser.mock.calls).toEqual([[url]]);
    expect([123, 124].map((id) => attempts.isBusy(id))).toEqual([true, false]);
    closed.next();
    closed.next();
    expect(dispatch.mock.calls).toEqual([[new PaymentFailure(GIVEN_UP, code)]]);
    expect(attempts.isBusy(123)).toBe(false);
  });

  it.each([
    ['Non pagata', 'Pagata', new PaymentSuccess()],
    ['Pagata in parte', 'Pagata in parte', new PaymentFailure(GIVEN_UP, 'T1')],
    ['Non pagata', 'Pagata in parte', undefined],
    ['Pagata', 'Pagata', undefined],
  ])('believes the server: "%s" before and "%s" after', (before, after, outcome) => {
    fatture.getDettaglio.mockReturnValue(of(invoice(after)));
    start().pay(invoice(before), PaymentType.OneOff);
    closed.next();
    expect(dispatch.mock.calls).toEqual(outcome ? [[outcome]] : []);
    expect(fatture.tellChange).toHaveBeenCalledTimes(outcome ? 0 : 1);
  });

  it('claims nothing and opens no second gateway while the server does not tell, and asks again', () => {
    const attempts = start();
    const answers: Observable<unknown>[] = [
      throwError(() => new Error('cut off')),
      of(undefined),
      of(invoice('Pagata')),
    ];
    fatture.getDettaglio.mockImplementation(
      () => new Observable((asked) => answers.shift()?.subscribe(asked)),
    );
    attempts.pay(invoice(), PaymentType.OneOff);
    closed.next();
    reachable.next();
    attempts.pay(invoice(), PaymentType.CardRenewal);
    expect(open.mock.calls).toEqual([[PaymentPaidModalComponent, expect.anything()]]);
    expect(fatture.getCheckoutRedirect).toHaveBeenCalledOnce();
    expect(dispatch).not.toHaveBeenCalled();
    expect(attempts.isBusy(123)).toBe(true);

    reachable.next();
    reachable.next();
    expect(dispatch.mock.calls).toEqual([[new PaymentSuccess()]]);
    expect(attempts.isBusy(123)).toBe(false);
  });

  it('finds out about a payment given up the moment before another one begins', () => {
    const attempts = start();
    attempts.pay(invoice(), PaymentType.OneOff);
    fatture.getCheckoutRedirect.mockReturnValue(new Subject());
    attempts.pay(invoice('Non pagata', 124), PaymentType.OneOff);
    closed.next();
    expect(dispatch.mock.calls).toEqual([[new PaymentFailure(GIVEN_UP, 'T1')]]);
    expect([123, 124].map((id) => attempts.isBusy(id))).toEqual([false, true]);
  });

  it('opens one gateway: that of the payment chosen last', () => {
    const replies = [new Subject(), new Subject()];
    const attempts = start();
    replies.forEach((reply, index) => {
      fatture.getCheckoutRedirect.mockReturnValue(reply);
      attempts.pay(invoice('Non pagata', 123 + index), PaymentType.OneOff);
    });
    expect([123, 124].map((id) => attempts.isBusy(id))).toEqual([false, true]);
    replies.forEach((reply, index) => reply.next({ data: { checkoutUrl: `https://pay/${index}` } }));
    expect(openBrowser.mock.calls).toEqual([['https://pay/1']]);
  });

  it.each([true, false])('opens nothing for an invoice that is being paid (phone app: %s)', (isMobileApp) => {
    checkout({});
    const attempts = start(isMobileApp);
    attempts.pay(invoice(), PaymentType.OneOff);
    expect(open.mock.calls).toEqual([[PaymentPaidModalComponent, expect.anything()]]);
    expect(openBrowser).not.toHaveBeenCalled();
    expect(attempts.isBusy(123)).toBe(false);
  });

  it.each([
    [{ isPaid: true }, true],
    [{ errors: { isPaid: true } }, true],
    [{ errors: { unknown: true } }, false],
    [null, false],
  ])('tells of a refusal with %o whether the invoice is paid', (error, isPaid) => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    fatture.getCheckoutRedirect.mockReturnValue(
      throwError(() => new HttpErrorResponse({ status: 400, error })),
    );
    const attempts = start();
    attempts.pay(invoice(), PaymentType.OneOff);
    expect(dispatch.mock.calls).toEqual(
      isPaid ? [[new PaymentFailure('La fattura risulta già pagata')]] : [],
    );
    expect(warning).toHaveBeenCalledTimes(isPaid ? 0 : 1);
    expect(attempts.isBusy(123)).toBe(false);
  });

  it('leaves the page for it on the web; a step back from there is no dead end', () => {
    const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (
      this: HTMLFormElement,
    ) {
      assign(this.action, [...new FormData(this)]);
      this.remove();
    });
    const attempts = start(false);
    for (const postData of [null, { a: '1 & 2' }]) {
      checkout({ checkoutUrl: 'https://pay/', postData });
      attempts.pay(invoice(), PaymentType.OneOff, 'https://web/bollette');
    }
    expect(fatture.getCheckoutRedirect.mock.lastCall?.[1]).toBe('https://web/bollette');
    expect(assign.mock.calls).toEqual([['https://pay/'], ['https://pay/', [['a', '1 & 2']]]]);
    submit.mockRestore();

    expect(attempts.isBusy(123)).toBe(true);
    window.dispatchEvent(new Event('pageshow'));
    expect(attempts.isBusy(123)).toBe(false);
  });
});
