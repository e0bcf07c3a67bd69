import { Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { MatDialog, MatDialogConfig } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, defer, fromEvent, merge, of, repeat, switchMap, timer } from 'rxjs';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { isRefusal } from '@vesk-common/http/http-utils';
import { oneTabAtATime } from '@vesk-common/auth/one-tab-at-a-time';
import { getJwt } from '@vesk-common/auth/store-keys';
import { howLoaded, pageRestored$ } from '@vesk-common/page/page-restored';
import { GATEWAY_VISIT } from '@vesk-common/storage/storage-utils';
import { tabStorage } from '@vesk-common/storage/browser-storage';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { PaymentResultModalComponent } from '../components/modals/payment-result/payment-result-modal.component';
import { Fattura } from '../models/fattura';
import { InvoiceState, PaymentAttempt, followPayment, paymentStateOf } from '../models/payment-attempt';
import { getPaymentResultFromUrl } from '../models/payment-return';
import { PaymentFailure, PaymentSuccess } from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';
import { forgetPayment, readPayment, readPayments, storePayment } from './stored-payments';

type Followed = PaymentAttempt & ReturnType<typeof followPayment>;

const NOTICE = 'payment-result-';
const [SOON, LATER] = [5_000, 30_000];
/** How often the page looks again soon, after something has happened. */
const EAGERNESS = 24;

/**
 * Follows each payment until the server has said what came of it and has heard what the gateway said, and the customer
 * has been told, wherever they go meanwhile. What is left to do is worked out anew each time.
 */
@Injectable({ providedIn: 'root' })
export class PaymentAttemptsService {
  private readonly store = inject(Store);
  private readonly authHttp = inject(AuthHttpService);
  private readonly dialog = inject(MatDialog);
  private readonly fatture = inject(FattureService);
  private readonly jwt = this.store.selectSignal(getJwt);
  private readonly userId = computed(() => this.jwt()?.userId);
  /** Who signs in or out starts the app anew: nothing is told on a page that is about to go. */
  private readonly userAtStart = this.userId();

  private readonly invoices: Record<number, InvoiceState> = {};
  private readonly all = signal(this.read());
  /** Those of the customer who is signed in. */
  private readonly own = computed(() => this.all().filter(({ userId }) => userId === this.userId()));
  /** What the customer is to be told, once for each invoice. That one is paid is all there is to say of it. */
  private readonly news = computed(() => {
    const untold = this.own().filter(({ isUntold }) => isUntold);
    const paidLast = untold.sort((one, other) => Number(one.outcome) - Number(other.outcome));
    return [...new Map(paidLast.map((one) => [one.idfattura, one])).values()];
  });
  private readonly calls = new BusyItems<string | number>();

  constructor() {
    if (inject(APP_CONFIG).isMobileApp) {
      // A phone has one gateway, and who starts the app is not there.
      readPayments().forEach(({ mark, back }) => back ?? this.change(mark, { back: Date.now() }));
    } else {
      merge(howLoaded() === 'back_forward' ? of(null) : EMPTY, pageRestored$)
        .pipe(takeUntilDestroyed())
        .subscribe(() => this.endVisit());
    }
    const looks = of(null).pipe(repeat({ delay: (count) => timer(count > EAGERNESS ? LATER : SOON) }));
    merge(
      fromEvent(window, 'storage'),
      fromEvent(window, 'pageshow'),
      fromEvent(document, 'visibilitychange'),
      toObservable(computed(() => JSON.stringify(this.all()))).pipe(
        switchMap(() => (this.all().length ? looks : EMPTY)),
      ),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.look());
  }

  /** A payment that the invoice doesn't show yet: one more might be one too many. */
  underWay(idfattura: number): Followed | undefined {
    return this.own().find((one) => one.isUnderWay && one.idfattura === idfattura);
  }

  begin(invoice: Fattura, mark: string, transactionCode: string | null): void {
    const { idfattura, numeroFattura } = invoice;
    const { code: stateBefore, due: dueBefore } = paymentStateOf(invoice);
    const payment = { userId: this.userId(), idfattura, numeroFattura, stateBefore, dueBefore };
    storePayment({ ...payment, mark, transactionCode, begun: Date.now() });
    tabStorage.setItem(GATEWAY_VISIT, mark);
    this.refresh();
  }

  change(mark: string, changes: Partial<PaymentAttempt>): void {
    const attempt = readPayment(mark);
    if (attempt) {
      storePayment({ ...attempt, ...changes });
      this.refresh();
    }
  }

  /**
   * The customer is here again. Whether they have paid only the server knows. A step of the browser may come from the
   * gateway at any time, also from one that had refused them before.
   */
  endVisit(hasClosed = false): void {
    const last = readPayment(tabStorage.getItem(GATEWAY_VISIT) ?? '');
    if (last) {
      const { isPaid } = getPaymentResultFromUrl(last.answer ?? '');
      const answer = hasClosed || isPaid ? last.answer : undefined;
      this.change(last.mark, { answer, back: Date.now(), hasClosed });
    }
    if (hasClosed) {
      tabStorage.removeItem(GATEWAY_VISIT);
    }
  }

  /** What the server says of an invoice. Gives whether the customer learns by it that they have paid. */
  hear(idfattura: number, state: InvoiceState): boolean {
    this.invoices[idfattura] = state;
    this.refresh();
    const isNews = this.news().some((one) => one.outcome && one.idfattura === idfattura);
    this.act();
    return isNews;
  }

  /** Tells the customer, and the server once, how a payment ended that began elsewhere. */
  show({ type, transactionCode, rawData }: PaymentSuccess | PaymentFailure): Observable<unknown> {
    const paymentSuccess = type === PaymentSuccess.type;
    if (transactionCode) {
      this.fatture
        .saveCheckoutClientResult(transactionCode, paymentSuccess, rawData)
        .subscribe({ error: () => {} });
    }
    return this.open({ data: { paymentSuccess } });
  }

  /** Of several tabs, the one in sight. A session that has run out ends before anything is told. */
  private look(): void {
    this.refresh();
    if (this.own().length && !document.hidden && this.userId() === this.userAtStart) {
      const act = () => {
        this.act();
        this.own().forEach((one) => one.isOpen && this.ask(one));
        return EMPTY;
      };
      this.authHttp.switchMapToken(act).subscribe({ error: () => {} });
    }
  }

  private act(): void {
    this.news().forEach((one) => this.dialog.getDialogById(noticeOf(one)) ?? this.tell(one));
    this.own().forEach((one) => one.isUnheard && this.report(one));
  }

  private ask({ idfattura }: Followed): void {
    const asked = Date.now();
    const call = () => this.fatture.getDettaglio(idfattura, ['codiceStatoPagamento', 'totaleApagare'], true);
    this.calls
      .run(idfattura, call)
      .pipe(catchError(() => EMPTY))
      .subscribe((invoice) => invoice && this.hear(idfattura, { ...paymentStateOf(invoice), asked }));
  }

  private tell(one: Followed): void {
    const { answer, idfattura, mark, numeroFattura, outcome, transactionCode } = one;
    const reason = answer ? '' : "Pagamento annullato dall'utente";
    const paymentSuccess = Boolean(outcome);
    this.store.dispatch(
      paymentSuccess
        ? new PaymentSuccess(transactionCode, answer, mark)
        : new PaymentFailure(reason, transactionCode, answer, mark),
    );
    // That an invoice is paid is told once, however often they have tried.
    this.open({ id: noticeOf(one), data: { paymentSuccess, numeroFattura } }).subscribe(() =>
      this.own()
        .filter((other) => other.idfattura === idfattura && (paymentSuccess || other.isUntold))
        .forEach((other) => this.change(other.mark, { told: paymentSuccess })),
    );
  }

  private open(notice: MatDialogConfig): Observable<unknown> {
    this.fatture.tellChange();
    return this.dialog.open(PaymentResultModalComponent, { ...NOTICE_DIALOG, ...notice }).afterClosed();
  }

  /** Until the server has heard it, and once for all tabs. */
  private report({ answer, mark, outcome, transactionCode }: Followed): void {
    // What the server refuses has reached it, unless it refused the session.
    const rest = (failure: { status?: number }) =>
      isRefusal(failure) && failure.status !== 401 ? of(null) : timer(SOON).pipe(switchMap(() => EMPTY));
    // The gateway may say something else meanwhile.
    const isNews = () =>
      readPayments().some((one) => one.mark === mark && one.answer === answer && !one.isHeard);
    const report = defer(() =>
      isNews()
        ? this.fatture.saveCheckoutClientResult(transactionCode ?? '', Boolean(outcome), answer)
        : EMPTY,
    );
    this.calls
      .run(mark, () => oneTabAtATime(`vesk-payment-${mark}`, report).pipe(catchError(rest)))
      .subscribe(() => isNews() && this.change(mark, { isHeard: true }));
  }

  /** What all tabs have written, and what follows from it by now. */
  private read(): Followed[] {
    return readPayments().map((one) => ({
      ...one,
      ...followPayment(one, Date.now(), this.invoices[one.idfattura]),
    }));
  }

  /** Reads it again, and forgets what is over. */
  private refresh(): void {
    const { length } = this.own();
    // A bill that is being booked stays closed to its customer.
    const isKept = (one: Followed) => !one.isOver || (one.isUnderWay && one.userId === this.userId());
    const all = this.read();
    all.filter((one) => !isKept(one)).forEach(({ mark }) => forgetPayment(mark));
    this.all.set(all.filter(isKept));
    // What was read in another tab, or is no longer so.
    this.dialog.openDialogs
      .filter(({ id }) => id.startsWith(NOTICE) && !this.news().some((one) => noticeOf(one) === id))
      .forEach((notice) => notice.close());
    // All know how one has ended, whichever tab has heard of it.
    if (this.own().length < length) {
      this.fatture.tellChange();
    }
  }
}

function noticeOf({ idfattura, outcome }: Followed): string {
  return `${NOTICE}${idfattura}-${outcome}`;
}
