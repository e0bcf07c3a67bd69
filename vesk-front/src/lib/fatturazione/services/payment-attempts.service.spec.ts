import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { EMPTY, NEVER, Observable, Subject, defer, of, switchMap, throwError } from 'rxjs';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { clearLocalStorage } from '@vesk-common/storage/storage-utils';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { ROOT_API_URL } from '@vesk-common-root/api';
import { PaymentPaidModalComponent } from '../components/modals/payment-paid/payment-paid-modal.component';
import { Fattura } from '../models/fattura';
import { PaymentType } from '../models/payment-type';
import { PaymentFailure, PaymentSuccess } from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';
import { PaymentAttemptsService } from './payment-attempts.service';
import { PaymentGatewayService } from './payment-gateway.service';
import { PaymentRecordsService } from './payment-records.service';

const REDIRECT_PAGE = `${ROOT_API_URL}get-to-post-redirect.html`;
const GATEWAY = { checkoutUrl: 'https://pay/?codTrans=T1' };
const GIVEN_UP = "Pagamento annullato dall'utente";
const MINUTE = 60_000;

const invoice = (codiceStatoPagamento: unknown = 0, idfattura = 123) =>
  ({ idfattura, cardToken: 'card', codiceStatoPagamento }) as Fattura;

describe('a payment, from the tap to its outcome', () => {
  const [openBrowser, assign, dispatch, warning, open] = Array.from({ length: 5 }, () => vi.fn());
  const fatture = {
    getCheckoutRedirect: vi.fn(),
    getStripePublicKey: () => of({ publicKey: 'pk' }),
    getDettaglio: vi.fn(),
    saveCheckoutClientResult: vi.fn(),
    processPaymentResult: vi.fn(),
    tellChange: vi.fn(),
  };
  /** The tokens of the session, once they can be used. */
  let session: Observable<{ access?: string }>;
  let closed: Subject<void>;
  const checkout = (data: object) => fatture.getCheckoutRedirect.mockReturnValue(of({ data }));
  /** What the server says of an invoice, each time that it is asked. */
  const answer = (reply: (id: number) => Observable<unknown>) =>
    fatture.getDettaglio.mockImplementation((id: number) => defer(() => reply(id)));

  /** A page of its own each time, as after a reload. */
  function start({ isMobileApp = true, userId = '7' } = {}) {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: FattureService, useValue: fatture },
        {
          provide: AuthHttpService,
          useValue: {
            switchMapToken: (use: (context: object) => Observable<unknown>) =>
              session.pipe(switchMap((state) => use({ state }))),
          },
        },
        { provide: PhoneShell, useValue: { browserClosed$: (closed = new Subject()), openBrowser } },
        { provide: PageLocation, useValue: { host: 'localhost', assign } },
        { provide: APP_CONFIG, useValue: { isMobileApp, appId: 'it.Zanfor.App' } },
        { provide: Store, useValue: { dispatch, selectSignal: () => () => ({ userId }) } },
        { provide: QorFlagMessage, useValue: { warning } },
        { provide: MatDialog, useValue: { open } },
      ],
    });
    const attempts = TestBed.inject(PaymentAttemptsService);
    const gateway = TestBed.inject(PaymentGatewayService);
    return {
      attempts,
      pay: (of = invoice(), returnUrl?: string) => gateway.pay(of, PaymentType.OneOff, returnUrl),
      busy: (...ids: number[]) => ids.map((id) => attempts.isBusy(id)),
    };
  }

  async function wait(time = 0): Promise<void> {
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(time);
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(0);
  }

  beforeEach(() => {
    vi.useFakeTimers();
    vi.resetAllMocks();
    localStorage.clear();
    sessionStorage.clear();
    session = of({ access: 'token' });
    openBrowser.mockResolvedValue(undefined);
    fatture.saveCheckoutClientResult.mockReturnValue(of({}));
    checkout(GATEWAY);
    answer(() => of(invoice()));
  });
  afterEach(() => vi.useRealTimers());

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
  ])(
    'opens %s on top of the app; closing it there is a failure, told once',
    async (_what, data, url, code) => {
      checkout(data);
      const { pay, busy } = start();
      pay();
      await wait();
      expect(fatture.getCheckoutRedirect.mock.lastCall).toEqual([
        123,
        'it.zanfor.app://localhost/18?idfattura=123',
        PaymentType.OneOff,
        'card',
        expect.any(String),
      ]);
      expect(openBrowser.mock.calls).toEqual([[url]]);
      closed.next();
      closed.next();
      await wait(MINUTE - 10_000);
      expect(busy(123, 124)).toEqual([true, false]);
      expect(dispatch).not.toHaveBeenCalled();

      await wait(10_000);
      await wait(MINUTE);
      expect(dispatch.mock.calls).toEqual([[new PaymentFailure(GIVEN_UP, code)]]);
      expect(busy(123)).toEqual([false]);
    },
  );

  it.each<[unknown, unknown, unknown, number]>([
    [0, 1, new PaymentSuccess(), 1],
    [0, '3', new PaymentSuccess(), 1],
    [2, 2, new PaymentFailure(GIVEN_UP, 'T1'), 0],
    [0, 2, undefined, 1],
    [1, 1, undefined, 0],
    [null, 1, new PaymentSuccess(), 1],
    [null, 2, new PaymentFailure(GIVEN_UP, 'T1'), 0],
  ])('believes the server: state %s before and %s after', async (before, after, outcome, changes) => {
    const { pay, busy } = start();
    answer(() => of(invoice(before)));
    pay(invoice(before));
    await wait();
    closed.next();
    await wait(10_000);
    answer(() => of(invoice(after)));
    await wait(MINUTE);
    expect(dispatch.mock.calls).toEqual(outcome ? [[outcome]] : []);
    expect(fatture.tellChange).toHaveBeenCalledTimes(changes);
    expect(busy(123)).toEqual([false]);
  });

  it('claims nothing and opens no second gateway while the server does not tell, and asks again', async () => {
    const { pay, busy } = start();
    answer(() => throwError(() => new Error('cut off')));
    pay();
    await wait();
    closed.next();
    await wait(MINUTE);
    answer(() => of(undefined));
    await wait(MINUTE);
    pay();
    expect(open.mock.calls).toEqual([[PaymentPaidModalComponent, expect.anything()]]);
    expect(fatture.getCheckoutRedirect).toHaveBeenCalledOnce();
    expect(dispatch).not.toHaveBeenCalled();
    expect(busy(123)).toEqual([true]);

    answer(() => of(invoice(1)));
    await wait(MINUTE);
    expect(dispatch.mock.calls).toEqual([[new PaymentSuccess()]]);
    expect(busy(123)).toEqual([false]);
  });

  it('keeps two payments apart of which one was given up', async () => {
    const { pay, busy } = start();
    const first = new Subject<Fattura>();
    answer((id) => (id === 123 ? first : of(invoice(0, 124))));
    pay();
    await wait();
    closed.next();
    await wait();
    pay(invoice(0, 124));
    await wait();
    closed.next();
    await wait(10_000);
    first.next(invoice(1));
    await wait();
    expect(busy(123, 124)).toEqual([false, true]);
    await wait(MINUTE);
    expect(busy(123, 124)).toEqual([false, false]);
    expect(dispatch.mock.calls).toEqual([[new PaymentSuccess()], [new PaymentFailure(GIVEN_UP, 'T1')]]);
  });

  it('opens one gateway: that of the payment chosen last', async () => {
    const replies = [new Subject(), new Subject()];
    const { pay, busy } = start();
    replies.forEach((reply, index) => {
      fatture.getCheckoutRedirect.mockReturnValue(reply);
      pay(invoice(0, 123 + index));
    });
    expect(busy(123, 124)).toEqual([false, true]);
    replies.forEach((reply, index) => reply.next({ data: { checkoutUrl: `https://pay/${index}` } }));
    await wait();
    expect(openBrowser.mock.calls).toEqual([['https://pay/1']]);
  });

  it.each([true, false])(
    'opens nothing for an invoice that is being paid (phone app: %s)',
    async (isMobileApp) => {
      checkout({});
      const { pay, busy } = start({ isMobileApp });
      pay();
      await wait();
      expect(open.mock.calls).toEqual([[PaymentPaidModalComponent, expect.anything()]]);
      expect(openBrowser).not.toHaveBeenCalled();
      expect(busy(123)).toEqual([false]);
    },
  );

  it.each([
    ['a refusal', { isPaid: true }, true],
    ['a refusal', { errors: { isPaid: true } }, true],
    ['a refusal', { errors: { unknown: true } }, false],
    ['a refusal', null, false],
    ['no answer', undefined, false],
  ])('ends with a word after %s with %o, and can begin again', async (_what, error, isPaid) => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    fatture.getCheckoutRedirect.mockReturnValue(
      throwError(() => new HttpErrorResponse({ status: error === undefined ? 0 : 400, error })),
    );
    const { pay, busy } = start();
    pay();
    await wait();
    expect(dispatch.mock.calls).toEqual(
      isPaid ? [[new PaymentFailure('La fattura risulta già pagata')]] : [],
    );
    expect(warning).toHaveBeenCalledTimes(isPaid ? 0 : 1);
    expect(busy(123)).toEqual([false]);
    checkout(GATEWAY);
    pay();
    await wait();
    expect(openBrowser).toHaveBeenCalledOnce();
  });

  it('leaves the page for it on the web; a step back from there is no dead end, and claims nothing', async () => {
    const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (
      this: HTMLFormElement,
    ) {
      assign(this.action, [...new FormData(this)]);
      this.remove();
    });
    const { pay, busy } = start({ isMobileApp: false });
    for (const [index, postData] of [null, { a: '1 & 2' }].entries()) {
      checkout({ checkoutUrl: 'https://pay/', postData });
      pay(invoice(0, 123 + index), 'https://web/bollette');
      await wait();
    }
    expect(fatture.getCheckoutRedirect.mock.lastCall?.[1]).toBe('https://web/bollette');
    expect(assign.mock.calls).toEqual([['https://pay/'], ['https://pay/', [['a', '1 & 2']]]]);
    submit.mockRestore();

    window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));
    await wait(MINUTE - 10_000);
    expect(busy(123, 124)).toEqual([true, true]);
    await wait(20_000);
    expect(busy(123, 124)).toEqual([false, false]);
    expect(dispatch).not.toHaveBeenCalled();
  });

  it('is known to the next start of the app, and to the customer who began it', async () => {
    start().pay();
    await wait();
    clearLocalStorage();
    expect(start({ userId: '8' }).busy(123)).toEqual([false]);

    const { busy } = start();
    await wait(10_000);
    expect(busy(123)).toEqual([true]);
    answer(() => of(invoice(1)));
    await wait(10_000);
    expect(busy(123)).toEqual([false]);
    expect(dispatch.mock.calls).toEqual([[new PaymentSuccess()]]);
  });

  it.each([
    [200, 1],
    [400, 1],
    [0, 2],
    [401, 2],
    [500, 2],
  ])('tells the server what the gateway said until it has heard it: status %i', async (status, calls) => {
    const send = fatture.saveCheckoutClientResult;
    start().pay();
    await wait();
    send.mockReturnValue(status === 200 ? of({}) : throwError(() => new HttpErrorResponse({ status })));
    start().attempts.report('T1', true, '?codTrans=T1');
    await wait();
    expect(send.mock.calls).toEqual([['T1', true, '?codTrans=T1']]);
    start({ userId: '8' });
    await wait(MINUTE);
    send.mockReturnValue(of({}));
    start();
    await wait(MINUTE);
    expect(send).toHaveBeenCalledTimes(calls);
  });

  it('tells once of a transaction that began elsewhere', async () => {
    const { attempts } = start();
    fatture.saveCheckoutClientResult.mockReturnValue(throwError(() => new Error('cut off')));
    attempts.report('T9', false);
    await wait(MINUTE);
    expect(fatture.saveCheckoutClientResult.mock.calls).toEqual([['T9', false, undefined]]);
  });

  it('is told of when the server books it after all', async () => {
    const { pay, busy } = start();
    pay({ ...invoice(), numeroFattura: '2026/5' });
    await wait();
    closed.next();
    await wait(MINUTE);
    expect(busy(123)).toEqual([false]);
    answer(() => of(invoice(1)));
    await wait(MINUTE);
    expect(dispatch.mock.calls).toEqual([
      [new PaymentFailure(GIVEN_UP, 'T1', undefined, '2026/5')],
      [new PaymentSuccess(undefined, undefined, '2026/5')],
    ]);
    expect(fatture.tellChange).toHaveBeenCalledOnce();
  });

  it('says nothing more once another try has begun', async () => {
    const { pay } = start();
    for (const state of [0, 1]) {
      pay();
      await wait();
      answer(() => of(invoice(state)));
      closed.next();
      await wait(MINUTE);
    }
    await wait(MINUTE);
    expect(dispatch.mock.calls).toEqual([[new PaymentFailure(GIVEN_UP, 'T1')], [new PaymentSuccess()]]);
  });

  it('ends without a word where the app was started anew: the gateway may still be open', async () => {
    start().pay();
    await wait();
    const { busy } = start();
    await wait(2 * MINUTE);
    expect(busy(123)).toEqual([false]);
    expect(dispatch).not.toHaveBeenCalled();
  });

  it('tells what the gateway said to the customer who is signed in, and no sooner', async () => {
    const tell = fatture.processPaymentResult;
    start().pay();
    await wait();
    const records = TestBed.inject(PaymentRecordsService);
    records.put({ ...records.own()[0], stage: 'settling', isPaid: true, untold: '?codTrans=T1' });
    start({ userId: '8' });
    await wait(MINUTE);
    session = of({});
    start();
    await wait(MINUTE);
    expect(tell).not.toHaveBeenCalled();
    session = of({ access: 'token' });
    await wait(MINUTE);
    expect(tell.mock.calls).toEqual([[{ isPaid: true, transactionCode: 'T1' }, '?codTrans=T1', undefined]]);
  });

  it('is not called unpaid by an answer that was asked for before the server could know', async () => {
    const { pay, busy } = start();
    pay();
    await wait();
    closed.next();
    await wait(MINUTE - 7_000);
    const slow = new Subject<Fattura>();
    answer(() => slow);
    await wait(20_000);
    slow.next(invoice());
    await wait();
    expect(dispatch).not.toHaveBeenCalled();
    expect(busy(123)).toEqual([true]);
  });

  it('goes on being reported while another one begins', async () => {
    const { attempts, pay } = start();
    pay();
    await wait();
    fatture.saveCheckoutClientResult.mockReturnValue(NEVER);
    attempts.report('T1', true);
    await wait();
    pay(invoice(0, 124));
    await wait(10_000);
    expect(fatture.saveCheckoutClientResult).toHaveBeenCalledOnce();
  });

  describe('in several tabs', () => {
    const elsewhere = (changes: object) => {
      const key = Object.keys(localStorage).find((name) => name.startsWith('vesk-app-payment-')) ?? '';
      const stored = JSON.parse(localStorage.getItem(key) ?? '');
      localStorage.setItem(key, JSON.stringify({ ...stored, ...changes }));
      window.dispatchEvent(new Event('storage'));
    };

    it('is told by one, and the others ask for the invoice again', async () => {
      const { pay } = start();
      answer(() => EMPTY);
      pay();
      await wait();
      closed.next();
      await wait();
      elsewhere({ stage: 'over' });
      answer(() => of(invoice(1)));
      await wait(10_000);
      expect(dispatch).not.toHaveBeenCalled();
      expect(fatture.tellChange).toHaveBeenCalledOnce();
    });

    it('keeps the invoice closed while the customer is at the gateway in another one', async () => {
      start({ isMobileApp: false }).pay();
      await wait();
      sessionStorage.clear();
      const { busy, pay } = start({ isMobileApp: false });
      pay(invoice(0, 124));
      await wait(10 * MINUTE);
      expect(busy(123)).toEqual([true]);
      await wait(6 * MINUTE);
      expect(busy(123)).toEqual([false]);
      expect(dispatch).not.toHaveBeenCalled();
    });
  });
});
