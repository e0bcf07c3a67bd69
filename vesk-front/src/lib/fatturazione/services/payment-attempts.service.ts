import { Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  catchError,
  defer,
  fromEvent,
  ignoreElements,
  merge,
  of,
  repeat,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { isRefusal } from '@vesk-common/http/http-utils';
import { oneTabAtATime } from '@vesk-common/session/one-tab-at-a-time';
import { getJwt } from '@vesk-common/session/store-keys';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { PaymentResultModalComponent } from '../components/modals/payment-result/payment-result-modal.component';
import { Fattura } from '../models/fattura';
import { InvoiceState, PaymentAttempt, followPayment, paymentStateOf } from '../models/payment-attempt';
import { PaymentFailure, PaymentSuccess } from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';
import { forgetPayment, readPayments, storePayment } from './stored-payments';

type Followed = PaymentAttempt & ReturnType<typeof followPayment>;

/** Gateways settle over a weekend at most: what the server has not said or heard by then, nobody waits for. */
const LONGEST_LIFE = 3 * 24 * 60 * 60_000;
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

  private readonly all = signal(readPayments(), {
    equal: (some, others) => JSON.stringify(some) === JSON.stringify(others),
  });
  /** Those of the customer who is signed in. */
  private readonly own = computed(() => this.all().filter(({ userId }) => userId === this.userId()));
  private readonly now = signal(Date.now());
  private readonly invoices = signal<Record<number, InvoiceState>>({});
  private readonly followed = computed<Followed[]>(() =>
    this.own().map((one) => ({ ...one, ...followPayment(one, this.now(), this.invoices()[one.idfattura]) })),
  );
  private readonly calls = new BusyItems<string | number>();
  /** What this page has told: invoices that are paid, and attempts that failed. */
  private readonly told = new Set<string | number>();

  constructor() {
    if (inject(APP_CONFIG).isMobileApp) {
      // A phone has one gateway, and who starts the app is not there.
      this.all().forEach(({ mark, back }) => back ?? this.change(mark, { back: Date.now() }));
    }
    const events = [
      merge(fromEvent(window, 'storage'), fromEvent(window, 'pageshow')).pipe(tap(() => this.refresh())),
      toObservable(this.userId).pipe(tap(() => this.tidy())),
      toObservable(this.own).pipe(
        switchMap(({ length }) => (length ? of(null).pipe(repeat({ delay: pause })) : EMPTY)),
        tap(() => this.look()),
      ),
    ];
    merge(...events)
      .pipe(takeUntilDestroyed())
      .subscribe();
  }

  /** The customer may have paid, and the invoice doesn't say so yet: one more payment might be one too many. */
  isUnderWay(idfattura: number): boolean {
    return this.followed().some((one) => one.isUnderWay && one.idfattura === idfattura);
  }

  begin(invoice: Fattura, mark: string, transactionCode: string | null): void {
    const { idfattura, numeroFattura } = invoice;
    const of = { userId: this.userId(), idfattura, numeroFattura, stateBefore: paymentStateOf(invoice) };
    storePayment({ ...of, mark, transactionCode, begun: Date.now() });
    this.refresh();
  }

  change(mark: string, changes: Partial<PaymentAttempt>): void {
    readPayments()
      .filter((one) => one.mark === mark)
      .forEach((one) => storePayment({ ...one, ...changes }));
    this.refresh();
  }

  drop(mark: string): void {
    forgetPayment(mark);
    this.refresh();
  }

  /** What the server says of an invoice. Gives whether the customer learns by it that they have paid. */
  hear(idfattura: number, state: InvoiceState): boolean {
    this.invoices.update((known) => ({ ...known, [idfattura]: state }));
    const isNews = this.followed().some((one) => one.idfattura === idfattura && one.isUntold && one.outcome);
    this.act();
    return isNews;
  }

  /** Tells the customer how a payment ended. Of what began elsewhere the server hears here, once. */
  show({ type, transactionCode, rawData, mark }: PaymentSuccess | PaymentFailure): Observable<unknown> {
    const paymentSuccess = type === PaymentSuccess.type;
    const { idfattura, numeroFattura } = this.own().find((one) => one.mark === mark) ?? {};
    if (!mark && transactionCode) {
      this.fatture
        .saveCheckoutClientResult(transactionCode, paymentSuccess, rawData)
        .subscribe({ error: () => {} });
    }
    const settings = { ...NOTICE_DIALOG, data: { paymentSuccess, numeroFattura } };
    return this.dialog
      .open(PaymentResultModalComponent, settings)
      .afterClosed()
      .pipe(
        tap(() => {
          // That an invoice is paid is told once, however often they have tried.
          this.own()
            .filter((one) => (paymentSuccess ? one.idfattura === idfattura : one.mark === mark))
            .forEach((one) => this.change(one.mark, { told: paymentSuccess }));
          this.fatture.tellChange();
        }),
      );
  }

  /** Of several tabs, the one in sight. A session that has run out ends before anything is told. */
  private look(): void {
    this.now.set(Date.now());
    if (!document.hidden) {
      const act = () => {
        this.act();
        this.followed().forEach((one) => one.isOpen && this.ask(one));
        return EMPTY;
      };
      this.authHttp.switchMapToken(act).subscribe({ error: () => {} });
    }
  }

  private act(): void {
    for (const one of this.followed()) {
      if (one.isUntold) {
        this.tell(one);
      }
      if (one.isUnheard) {
        this.report(one);
      }
      if (one.isBooked && one.isOver) {
        this.drop(one.mark);
      }
    }
  }

  private ask({ idfattura }: Followed): void {
    const asked = Date.now();
    const call = () => this.fatture.getDettaglio(idfattura, ['codiceStatoPagamento'], true);
    this.calls
      .run(idfattura, call)
      .pipe(catchError(() => EMPTY))
      .subscribe((invoice) => invoice && this.hear(idfattura, { code: paymentStateOf(invoice), asked }));
  }

  private tell({ answer, idfattura, mark, outcome, transactionCode }: Followed): void {
    const news = outcome ? idfattura : mark;
    if (!this.told.has(news)) {
      this.told.add(news);
      const reason = answer ? '' : "Pagamento annullato dall'utente";
      this.store.dispatch(
        outcome
          ? new PaymentSuccess(transactionCode, answer, mark)
          : new PaymentFailure(reason, transactionCode, answer, mark),
      );
    }
  }

  /** Until the server has heard it, and once for all tabs. */
  private report({ answer, mark, outcome, transactionCode }: Followed): void {
    // What the server refuses has reached it, unless it refused the session.
    const rest = (failure: { status?: number }) =>
      isRefusal(failure) && failure.status !== 401 ? of(null) : timer(SOON).pipe(ignoreElements());
    const report = defer(() =>
      readPayments().some((one) => one.mark === mark && !one.isHeard)
        ? this.fatture.saveCheckoutClientResult(transactionCode ?? '', Boolean(outcome), answer)
        : EMPTY,
    );
    this.calls
      .run(mark, () => oneTabAtATime(`vesk-payment-${mark}`, report).pipe(catchError(rest)))
      .subscribe(() => this.change(mark, { isHeard: true }));
  }

  /** With the start of a page, and each change of its session: a bill that is being booked stays closed to its customer. */
  private tidy(): void {
    for (const one of readPayments()) {
      const { isOver, isUnderWay } = followPayment(one, Date.now());
      const isAwaited = isUnderWay && one.userId === this.userId();
      if ((isOver && !isAwaited) || Math.abs(Date.now() - one.begun) > LONGEST_LIFE) {
        forgetPayment(one.mark);
      }
    }
    this.refresh();
  }

  private refresh(): void {
    const { length } = this.own();
    this.all.set(readPayments());
    // All know how one has ended, whichever tab has heard of it.
    if (this.own().length < length) {
      this.fatture.tellChange();
    }
  }
}

function pause(count: number): Observable<unknown> {
  return merge(timer(count > EAGERNESS ? LATER : SOON), fromEvent(document, 'visibilitychange'));
}
