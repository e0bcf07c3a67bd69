/*
 * Runs the payment flow of an invoice from the tap to the last message, with the two payment
 * services real and everything around them replaced. A test calls start for a page, pays, moves
 * the fake clock with wait, and checks what was dispatched, shown in a dialog and sent to the
 * server. Calling start again stands for a reload, another tab or another customer: the services
 * are built anew, while localStorage and the mocks carry over. What passes from one page to the
 * next therefore goes through the stored payments, which some tests also change directly with
 * checkPaymentResults or storePayment.
 */
import { signal } from '@angular/core';
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { NEVER, Observable, Subject, defer, merge, of, switchMap, take, tap, throwError } from 'rxjs';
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
import { checkPaymentResults, readPayments, storePayment } from './stored-payments';

const REDIRECT_PAGE = `${ROOT_API_URL}get-to-post-redirect.html`;
/**
 * The transaction code is taken from codTrans in this address, so payments begun with it carry T1.
 * An address without that parameter gives null, as the first table shows.
 */
const GATEWAY = { checkoutUrl: 'https://pay/?codTrans=T1' };
const MINUTE = 60_000;

/**
 * The state is unknown because the tests pass numbers, a string and null as the server's code.
 * State 0 stands for an unpaid invoice here.
 */
const invoice = (codiceStatoPagamento: unknown = 0, idfattura = 123) =>
  ({ idfattura, cardToken: 'card', codiceStatoPagamento }) as Fattura;
/**
 * A success that only the server told of carries neither a transaction code nor an answer of the
 * gateway, though the attempt began with T1. The last argument is the mark of the attempt, which
 * differs each time.
 */
const succeeded = new PaymentSuccess(undefined, undefined, expect.any(String));
const givenUp = (code: string | null = 'T1') =>
  new PaymentFailure("Pagamento annullato dall'utente", code, undefined, expect.any(String));

describe('a payment, from the tap to its outcome', () => {
  // One set of mocks serves all pages of a test, so a count such as toHaveBeenCalledTimes(2) runs
  // over every start in it.
  const [openBrowser, assign, dispatch, open] = Array.from({ length: 4 }, () => vi.fn());
  const fatture = {
    getCheckoutRedirect: vi.fn(),
    // A plain function, not a mock: resetAllMocks in beforeEach would otherwise take its answer
    // away.
    getStripePublicKey: () => of({ publicKey: 'pk' }),
    getDettaglio: vi.fn(),
    saveCheckoutClientResult: vi.fn(),
    tellChange: vi.fn(),
  };
  /** Once the tokens of the session can be used. */
  let session: Observable<unknown>;
  // Emits when the browser on top of the phone app is closed. Each start makes a new one, so a
  // test reaches only the page it started last.
  let closed: Subject<void>;
  /** When the customer closes the dialog that tells the outcome. */
  let read: Observable<unknown>;
  // Shared by all pages, and set in start before the service is created, because the service
  // remembers at its creation who was signed in.
  const jwt = signal({ userId: '' });
  /** The dialogs on the screen. */
  let openDialogs: { id: string; close(): void }[];
  const checkout = (data: object) => fatture.getCheckoutRedirect.mockReturnValue(of({ data }));
  /** What the server says of an invoice, each time that it is asked. */
  const answer = (reply: (id: number) => Observable<unknown>) =>
    fatture.getDettaglio.mockImplementation((id: number) => defer(() => reply(id)));

  /** A page of its own each time, as after a reload. */
  function start({ isMobileApp = true, userId = '7' } = {}) {
    // The mocked dialog service and the open mock must work on this same array, so dialogs are
    // pushed and spliced in place. Assigning a new array later would leave the service looking at
    // an old one.
    openDialogs = [];
    jwt.set({ userId });
    // Resetting destroys the services of the page before, which ends their timers and window
    // listeners through takeUntilDestroyed. Without it, old pages would go on looking and telling.
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: FattureService, useValue: fatture },
        {
          provide: AuthHttpService,
          useValue: { switchMapToken: (use: () => Observable<unknown>) => session.pipe(switchMap(use)) },
        },
        { provide: PhoneShell, useValue: { browserClosed$: (closed = new Subject()), openBrowser } },
        { provide: PageLocation, useValue: { host: 'localhost', assign } },
        { provide: APP_CONFIG, useValue: { isMobileApp, appId: 'it.Zanfor.App' } },
        { provide: Store, useValue: { dispatch, selectSignal: () => jwt } },
        {
          provide: MatDialog,
          useValue: {
            open,
            openDialogs,
            getDialogById: (id: string) => openDialogs.find((one) => one.id === id),
          },
        },
      ],
    });
    // Injecting is what starts the service: its constructor reads the stored payments and begins
    // to listen, even if the test never pays.
    const attempts = TestBed.inject(PaymentAttemptsService);
    const gateway = TestBed.inject(PaymentGatewayService);
    return {
      attempts,
      pay: (of = invoice(), returnUrl?: string) => gateway.pay(of, PaymentType.OneOff, returnUrl),
      busy: (...ids: number[]) => ids.map((id) => gateway.isBusy(id)),
    };
  }

  // The service turns its signal into a stream, which emits only when effects run, hence the tick
  // before the clock moves. Timers may change the signal again, so a second tick and a step of 0
  // ms let the work that follows from it finish. A plain wait() is thus enough for a first look at
  // the server.
  async function wait(time = 0): Promise<void> {
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(time);
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(0);
  }

  /** The gateway leads back to a new page with what it says of the attempt, which gives the whole query. */
  async function payAndReturn(settings?: Parameters<typeof start>[0]): Promise<string> {
    start(settings).pay();
    await wait();
    // The mark is made during pay and can only be read back from storage. In the query,
    // esitoPagamento=1 says paid.
    const search = `?tentativo=${readPayments()[0].mark}&esitoPagamento=1&codTrans=T1`;
    // This writes the answer to storage only. The caller then starts a page, which finds it there
    // and has to tell and report it.
    checkPaymentResults(search);
    return search;
  }

  beforeEach(() => {
    vi.useFakeTimers();
    // Removes the implementations as well as the calls, so all the defaults below have to be given
    // again before each test.
    vi.resetAllMocks();
    localStorage.clear();
    session = of({});
    read = of(undefined);
    // Imitates a dialog that closes when the customer has read it or when the service closes it.
    // With read = of(undefined) it is read as soon as afterClosed is subscribed to; with NEVER it
    // stays until close() is called. Either way it leaves the list before the subscriber hears of
    // it, so getDialogById no longer finds it.
    open.mockImplementation((_component, { id = '' }) => {
      const closes = new Subject<void>();
      const notice = { id, close: () => closes.next(), afterClosed: () => closed$ };
      const closed$ = merge(read, closes).pipe(
        take(1),
        tap(() => openDialogs.splice(openDialogs.indexOf(notice), 1)),
      );
      openDialogs.push(notice);
      return notice;
    });
    openBrowser.mockResolvedValue(undefined);
    fatture.saveCheckoutClientResult.mockReturnValue(of({}));
    checkout(GATEWAY);
    // Unpaid unless a test says otherwise, so a payment doesn't succeed by itself.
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
      // A second closing must add nothing: endVisit(true) has already removed the mark of the
      // visit from the storage of the tab.
      closed.next();
      // The failure is due a full minute after the closing, since the server may book a payment
      // late. At 50 seconds the invoice is still busy and nothing is told; the next 10 seconds
      // bring the failure.
      await wait(MINUTE - 10_000);
      expect(busy(123, 124)).toEqual([true, false]);
      expect(dispatch).not.toHaveBeenCalled();

      await wait(10_000);
      await wait(MINUTE);
      expect(dispatch.mock.calls).toEqual([[givenUp(code)]]);
      // Without a transaction code there is nothing to report to the server, though the customer
      // is told all the same.
      expect(fatture.saveCheckoutClientResult.mock.calls).toEqual(code ? [[code, false, undefined]] : []);
      expect(busy(123)).toEqual([false]);
    },
  );

  it.each<[unknown, unknown, unknown]>([
    [0, 1, succeeded],
    [0, '3', succeeded],
    [2, 2, givenUp()],
    [0, 2, undefined],
    [1, 1, undefined],
    [null, 1, succeeded],
    [null, 2, givenUp()],
  ])('believes the server: state %s before and %s after', async (before, after, outcome) => {
    const { pay, busy } = start();
    answer(() => of(invoice(before)));
    pay(invoice(before));
    await wait();
    closed.next();
    // The server repeats the old state for ten seconds after the closing and only then gives the
    // new one, so a change that comes late is tried too.
    await wait(10_000);
    answer(() => of(invoice(after)));
    await wait(MINUTE);
    expect(dispatch.mock.calls).toEqual(outcome ? [[outcome]] : []);
    // A move from 0 to 2 tells the customer nothing, yet the rest of the app must hear that the
    // invoice has changed. With 1 before and after, neither happens.
    expect(fatture.tellChange.mock.calls.length > 0).toBe(outcome !== undefined || after !== before);
    expect(busy(123)).toEqual([false]);
  });

  it('claims nothing while the server does not tell, and keeps the invoice closed for a minute', async () => {
    const { pay, busy } = start();
    answer(() => throwError(() => new Error('cut off')));
    pay();
    await wait();
    closed.next();
    await wait(MINUTE - 10_000);
    // A second try within the minute must not reach the checkout, as the first may have been paid:
    // it opens the notice instead, and getCheckoutRedirect keeps its single call.
    pay();
    expect(open.mock.calls).toEqual([[PaymentPaidModalComponent, expect.anything()]]);
    expect(fatture.getCheckoutRedirect).toHaveBeenCalledOnce();
    await wait(10_000);
    expect(busy(123)).toEqual([false]);
    // An empty answer counts as no answer. After 24 looks at five seconds the service goes over to
    // one every 30 seconds, so the 20 minutes also show that it still looks at the slow pace, and
    // the minute after them is long enough for another look.
    answer(() => of(undefined));
    await wait(20 * MINUTE);
    expect(dispatch).not.toHaveBeenCalled();

    answer(() => of(invoice(1)));
    await wait(MINUTE);
    expect(dispatch.mock.calls).toEqual([[succeeded]]);
  });

  it('keeps two payments apart of which one was given up', async () => {
    const { pay, busy } = start();
    // Holds back the answer for invoice 123, so that it comes after the second payment has begun
    // and been closed.
    const first = new Subject<Fattura>();
    answer((id) => (id === 123 ? first : of(invoice(0, 124))));
    pay();
    await wait(1);
    closed.next();
    await wait(1);
    pay(invoice(0, 124));
    await wait();
    closed.next();
    await wait(10_000);
    first.next(invoice(1));
    await wait();
    // The answer for 123 settles that invoice alone; 124 still has most of its minute to go.
    expect(busy(123, 124)).toEqual([false, true]);
    await wait(MINUTE);
    expect(busy(123, 124)).toEqual([false, false]);
    expect(dispatch.mock.calls).toEqual([[succeeded], [givenUp()]]);
  });

  it('opens one gateway: that of the payment chosen last', async () => {
    const replies = [new Subject(), new Subject()];
    const { pay, busy } = start();
    // Both checkouts are asked for before either replies. The replies then come in order, and that
    // for 123 must be dropped though it arrives first.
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
      // A checkout with neither an address nor data to post means that the invoice is being paid
      // already.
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
    // Status 0 stands for a request that got no answer, 400 for a refusal by the server. Only a
    // refusal with isPaid, at the top or within errors, counts as paid.
    fatture.getCheckoutRedirect.mockReturnValue(
      throwError(() => new HttpErrorResponse({ status: error === undefined ? 0 : 400, error })),
    );
    const { pay, busy } = start();
    pay();
    await wait();
    const told = isPaid ? { isPaid } : { header: 'Pagamento non avviato', message: expect.any(String) };
    expect(open.mock.calls.map(([, { data }]) => data)).toEqual([told]);
    expect(fatture.tellChange).toHaveBeenCalledTimes(isPaid ? 1 : 0);
    expect(dispatch).not.toHaveBeenCalled();
    expect(busy(123)).toEqual([false]);
    // The failed try must leave nothing that blocks the invoice: the same page pays again at once
    // and reaches the gateway.
    checkout(GATEWAY);
    pay();
    await wait();
    expect(openBrowser).toHaveBeenCalledOnce();
  });

  it('leaves the page for it on the web; a step back from there is no dead end, and claims nothing', async () => {
    // The form is not really sent. Its address and fields go to the assign mock, so both ways of
    // leaving the page end up in one list, in order. The value '1 & 2' must arrive unchanged.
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
      await wait(1);
    }
    expect(fatture.getCheckoutRedirect.mock.lastCall?.[1]).toBe('https://web/bollette');
    expect(assign.mock.calls).toEqual([['https://pay/'], ['https://pay/', [['a', '1 & 2']]]]);
    submit.mockRestore();

    // persisted marks a page that the browser brings back from its cache instead of loading it.
    // The service then notes the time of return, but not that the gateway was closed, so no
    // failure may follow: the customer may have paid there.
    window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));
    await wait(MINUTE - 10_000);
    // The first one was on its way when the second took its place.
    expect(busy(123, 124)).toEqual([false, true]);
    await wait(20_000);
    expect(busy(123, 124)).toEqual([false, false]);
    expect(dispatch).not.toHaveBeenCalled();
  });

  it.each([
    ['the page stays', GATEWAY, 0],
    // Tests load none.
    ['the script of the gateway does not load', { postData: { sessionId: 'S1' } }, 1],
  ])('can begin again after a minute where %s', async (_what, data, notices) => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    checkout(data);
    const { pay, busy } = start({ isMobileApp: false });
    pay();
    // The script is loaded by a dynamic import, which the fake clock doesn't drive, so it has to
    // be awaited apart.
    await vi.dynamicImportSettled();
    // The page never goes away, as assign is a mock. The invoice opens again at exactly one
    // minute: busy at 59,999 ms, free at 60,000.
    await wait(MINUTE - 1);
    expect(busy(123)).toEqual([true]);
    await wait(1);
    expect(busy(123)).toEqual([false]);
    expect(open).toHaveBeenCalledTimes(notices);
  });

  it('is known to the next start of the app, and to the customer who began it', async () => {
    start().pay();
    await wait();
    // The app's own clearing leaves the payments in place, unlike localStorage.clear(). The
    // invoice is busy again below for customer 7, while customer 8 sees nothing of it.
    clearLocalStorage();
    expect(start({ userId: '8' }).busy(123)).toEqual([false]);

    const { busy } = start();
    await wait(10_000);
    expect(busy(123)).toEqual([true]);
    answer(() => of(invoice(1)));
    await wait(10_000);
    expect(busy(123)).toEqual([false]);
    expect(dispatch.mock.calls).toEqual([[succeeded]]);
  });

  it.each([
    [200, 1],
    [400, 1],
    [0, 2],
    [401, 2],
    [500, 2],
  ])('tells the server what the gateway said until it has heard it: status %i', async (status, calls) => {
    const send = fatture.saveCheckoutClientResult;
    const search = await payAndReturn();
    send.mockReturnValue(status === 200 ? of({}) : throwError(() => new HttpErrorResponse({ status })));
    start();
    // Just long enough for one report. The service waits five seconds after a failed one, so a
    // second call can only come from the last start.
    await wait();
    expect(send.mock.calls).toEqual([['T1', true, search]]);
    // The page of another customer must not send this report, even in a whole minute.
    start({ userId: '8' });
    await wait(MINUTE);
    send.mockReturnValue(of({}));
    start();
    await wait(MINUTE);
    // A 400 has reached the server and ends the matter. With 401 only the session was refused, so
    // that one is sent again like 0 and 500.
    expect(send).toHaveBeenCalledTimes(calls);
  });

  it('tells once of a transaction that began elsewhere', async () => {
    const { attempts } = start();
    fatture.saveCheckoutClientResult.mockReturnValue(throwError(() => new Error('cut off')));
    // This payment isn't in storage, so nothing could repeat the report: it is sent once, and its
    // failure must not surface as an error.
    attempts.show(new PaymentFailure('', 'T9')).subscribe();
    await wait(MINUTE);
    expect(fatture.saveCheckoutClientResult.mock.calls).toEqual([['T9', false, undefined]]);
  });

  it('is told of when the server books it after all', async () => {
    const { pay, busy } = start();
    // The number of the invoice is stored when the payment begins, so both dialogs can name it.
    pay({ ...invoice(), numeroFattura: '2026/5' });
    await wait();
    closed.next();
    await wait(MINUTE);
    expect(busy(123)).toEqual([false]);
    answer(() => of(invoice(1)));
    await wait(MINUTE);
    expect(open.mock.calls.map(([, { data }]) => data)).toEqual([
      { paymentSuccess: false, numeroFattura: '2026/5' },
      { paymentSuccess: true, numeroFattura: '2026/5' },
    ]);
  });

  it('is no longer called a failure once the server has booked it', async () => {
    read = NEVER;
    const { pay } = start();
    pay();
    await wait();
    closed.next();
    await wait(MINUTE);
    expect(openDialogs.map(({ id }) => id)).toEqual(['payment-result-123-false']);
    // The id of a dialog holds the invoice and the outcome. When the outcome turns from false to
    // true, the old id no longer matches any news: that dialog is closed and one with the new id
    // is opened.
    answer(() => of(invoice(1)));
    await wait(MINUTE);
    expect(openDialogs.map(({ id }) => id)).toEqual(['payment-result-123-true']);
    // The customer reads it in another tab.
    readPayments().forEach((one) => storePayment({ ...one, told: true }));
    // Browsers send this event only to other tabs, so the test sends it by hand. The service
    // reacts at once, which is why no wait is needed.
    window.dispatchEvent(new Event('storage'));
    expect(openDialogs).toEqual([]);
  });

  it('is all that is told of its invoice, whichever other one failed', async () => {
    // On the web, a new page doesn't treat the first payment as under way, so the second can
    // begin. A phone app would keep the invoice closed for a minute.
    for (let tabs = 0; tabs < 2; tabs++) {
      start({ isMobileApp: false }).pay();
      await wait();
    }
    // The first attempt failed with T0, the second was paid with T1. The customer hears only of
    // the success, but the server must get both answers.
    readPayments().forEach(({ mark }, index) =>
      checkPaymentResults(`?tentativo=${mark}&esitoPagamento=${index}&codTrans=T${index}`),
    );
    for (let starts = 0; starts < 2; starts++) {
      start();
      await wait(MINUTE);
    }
    expect(dispatch.mock.calls.map(([{ type }]) => type)).toEqual([PaymentSuccess.type]);
    expect(fatture.saveCheckoutClientResult).toHaveBeenCalledTimes(2);
  });

  it('is told and reported at each return from the gateway, however often it was refused', async () => {
    start().pay();
    await wait();
    const paid = `?tentativo=${readPayments()[0].mark}&esitoPagamento=1&codTrans=T1`;
    // esito=KO makes it a refusal in spite of esitoPagamento=1. The first two queries are equal,
    // so a return must count as new even if its text is not.
    const answers = [`${paid}&esito=KO`, `${paid}&esito=KO`, paid];
    for (const search of answers) {
      checkPaymentResults(search);
      start();
      await wait(MINUTE);
      // A second page for each answer shows that nothing is told or reported twice.
      start();
      await wait(MINUTE);
    }
    expect(dispatch.mock.calls.map(([{ rawData }]) => rawData)).toEqual(answers);
    expect(fatture.saveCheckoutClientResult.mock.calls.map(([, isPaid]) => isPaid)).toEqual([
      false,
      false,
      true,
    ]);
  });

  it('is reported though the server is still hearing of a refusal before it', async () => {
    start({ isMobileApp: false }).pay();
    await wait();
    const paid = `?tentativo=${readPayments()[0].mark}&esitoPagamento=1&codTrans=T1`;
    const slow = new Subject();
    fatture.saveCheckoutClientResult.mockReturnValueOnce(slow);
    checkPaymentResults(`${paid}&esito=KO`);
    start({ isMobileApp: false });
    await wait();
    // The answer changes while the first report is still running. When that one ends, the service
    // compares the answers and must not mark the new one as heard, or the success would never be
    // sent.
    checkPaymentResults(paid);
    slow.next({});
    slow.complete();
    await wait(MINUTE);
    expect(fatture.saveCheckoutClientResult.mock.calls.map(([, isPaid]) => isPaid)).toEqual([false, true]);
  });

  it('is told of when the server refuses another one, as it has booked it', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const { pay } = start();
    pay();
    await wait();
    closed.next();
    await wait(MINUTE);
    const refusal = new HttpErrorResponse({ status: 400, error: { isPaid: true } });
    fatture.getCheckoutRedirect.mockReturnValue(throwError(() => refusal));
    // getDettaglio goes on saying unpaid; only the refusal tells that the invoice is booked. The
    // first time this is news about the customer's own payment, so the result dialog opens, which
    // has no isPaid. The second time it is known, and the ordinary notice with isPaid: true
    // appears.
    for (const isPaid of [undefined, true]) {
      pay();
      await wait();
      expect(open.mock.lastCall?.[1].data.isPaid).toBe(isPaid);
    }
    expect(dispatch.mock.calls).toEqual([[givenUp()], [succeeded]]);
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
    // Both attempts belong to invoice 123, which is now paid. One more minute gives a second
    // success, for the first attempt, the time to show up if it were told.
    await wait(MINUTE);
    expect(dispatch.mock.calls).toEqual([[givenUp()], [succeeded]]);
  });

  it('ends without a word where the app was started anew: the gateway may still be open', async () => {
    start().pay();
    await wait();
    // On a phone, a new start notes that the customer is back but not that the gateway was closed.
    // The invoice is freed in time, but no failure may be claimed.
    const { busy } = start();
    await wait(2 * MINUTE);
    expect(busy(123)).toEqual([false]);
    expect(dispatch).not.toHaveBeenCalled();
  });

  it('is told to the customer who is signed in, until they have closed the dialog', async () => {
    const search = await payAndReturn();
    const outcome = new PaymentSuccess('T1', search, expect.any(String));
    start({ userId: '8' });
    await wait(MINUTE);
    // A session whose tokens never become usable must hold back the telling, since the service
    // acts only within switchMapToken.
    session = NEVER;
    start();
    await wait(MINUTE);
    expect(dispatch).not.toHaveBeenCalled();

    session = of({});
    read = NEVER;
    // In the first round the dialog stays open for the whole minute and is not repeated. As it was
    // never closed, the next page tells the outcome again; there it is read, and the start after
    // the loop adds nothing.
    for (const told of [[[outcome]], [[outcome], [outcome]]]) {
      start();
      await wait(MINUTE);
      expect(dispatch.mock.calls).toEqual(told);
      read = of(undefined);
    }
    start();
    await wait(MINUTE);
    expect(dispatch).toHaveBeenCalledTimes(2);
  });

  it('is told on the page after the sign-in, not on the one that ends with it', async () => {
    await payAndReturn();
    start({ userId: '' });
    await wait();
    // The payment now belongs to the customer signed in, but the page was started by nobody, and
    // the service compares the two before it tells anything.
    jwt.set({ userId: '7' });
    await wait(MINUTE);
    expect(dispatch).not.toHaveBeenCalled();
    start();
    await wait();
    expect(dispatch).toHaveBeenCalledOnce();
  });

  it('is not called unpaid by an answer that was asked for before the server could know', async () => {
    const { pay } = start();
    pay();
    await wait();
    closed.next();
    // At 53 seconds the next look is at most five away, so the question goes out before the minute
    // is over. Its answer comes at 73 seconds, but what counts is when it was asked.
    await wait(MINUTE - 7_000);
    const slow = new Subject<Fattura>();
    answer(() => slow);
    await wait(20_000);
    slow.next(invoice());
    await wait();
    expect(dispatch).not.toHaveBeenCalled();
  });

  it('goes on being reported while another one begins', async () => {
    await payAndReturn();
    fatture.saveCheckoutClientResult.mockReturnValue(NEVER);
    const { pay } = start();
    await wait();
    pay(invoice(0, 124));
    await wait(10_000);
    // Had the new payment cut off the pending report, a later look would have sent it again,
    // making two calls.
    expect(fatture.saveCheckoutClientResult).toHaveBeenCalledOnce();
  });

  it('leaves nothing behind once all know of it, or a customer who knows of it has signed out', async () => {
    await payAndReturn();
    const { busy } = start();
    await wait(MINUTE);
    // Told and reported, yet still busy after a minute: the gateway said paid and the server
    // doesn't show it, so the invoice stays closed to this customer.
    expect(busy(123)).toEqual([true]);
    expect(start().busy(123)).toEqual([true]);
    const kept = { ...localStorage };
    answer(() => of(invoice(1)));
    await wait();
    expect(localStorage).toHaveLength(0);

    Object.assign(localStorage, kept);
    // The same stored payment, told and heard but not booked, is kept only for its own customer.
    // With nobody signed in it is removed.
    start({ userId: '' });
    await wait();
    expect(localStorage).toHaveLength(0);
  });

  it('is forgotten after three days, whatever the server has heard', async () => {
    await payAndReturn();
    fatture.saveCheckoutClientResult.mockReturnValue(throwError(() => new Error('cut off')));
    // 71 hours, then two more: the payment is still stored at 71 and gone at 73. The page belongs
    // to customer 8, so forgetting doesn't depend on who is signed in.
    vi.setSystemTime(Date.now() + 71 * 60 * MINUTE);
    start({ userId: '8' });
    await wait();
    expect(localStorage).toHaveLength(1);
    vi.setSystemTime(Date.now() + 2 * 60 * MINUTE);
    start({ userId: '8' });
    await wait();
    expect(localStorage).toHaveLength(0);
  });

  it('closes nothing in other tabs, which ask for the invoice again when one knows how it ended', async () => {
    start({ isMobileApp: false }).pay();
    await wait();
    const { busy } = start({ isMobileApp: false });
    await wait();
    expect(busy(123)).toEqual([false]);
    // Stands for another tab that has learned the outcome and forgotten the payment. This page
    // notices that its customer has one payment fewer and has the invoices asked for again.
    localStorage.clear();
    window.dispatchEvent(new Event('storage'));
    expect(fatture.tellChange).toHaveBeenCalledOnce();
  });
});
