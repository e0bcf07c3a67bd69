import { Injectable, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  catchError,
  defer,
  filter,
  fromEvent,
  merge,
  of,
  repeat,
  skip,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { isRefusal } from '@vesk-common/http/http-utils';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { PaymentAttempt, PaymentStage, isPaidState, paymentStateOf } from '../models/payment-attempt';
import { PaymentFailure, PaymentSuccess } from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';
import { PaymentRecordsService } from './payment-records.service';

/** Gateways tell the server within this time: an invoice that is still unpaid then was not paid. */
const TIME_TO_BOOK = 60_000;
/** Who is at the gateway in another tab for longer has closed it. */
const LONGEST_VISIT = 15 * 60_000;
/** For how long the server is asked. It has the last word on what the gateway calls paid, whenever that comes. */
const PATIENCE: Record<PaymentStage, number> = {
  leaving: LONGEST_VISIT,
  'at gateway': LONGEST_VISIT,
  unknown: TIME_TO_BOOK,
  'given up': LONGEST_VISIT,
  settling: Infinity,
  over: 0,
};
const HAS_ENDED: readonly PaymentStage[] = ['given up', 'over'];
const [SOON, LATER] = [5_000, 30_000];

/**
 * Follows each payment until the server has said what came of it, and has heard what the gateway said, wherever the
 * customer goes meanwhile. All of it is worked out from the records: a new start goes on where the last one ended.
 */
@Injectable({ providedIn: 'root' })
export class PaymentAttemptsService {
  private readonly store = inject(Store);
  private readonly authHttp = inject(AuthHttpService);
  private readonly fatture = inject(FattureService);
  private readonly records = inject(PaymentRecordsService);
  private readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  private readonly reports = new BusyItems<string>();
  private readonly followed = computed(
    () => this.records.own().filter((one) => one.unheard || one.untold || this.isAskedAbout(one)),
    { equal: (some, others) => JSON.stringify(some) === JSON.stringify(others) },
  );
  private readonly ended = computed(() => this.records.own().filter(({ stage }) => stage === 'over').length);

  constructor() {
    this.endVisits();
    // A step back from the gateway can show the page that was left.
    fromEvent<PageTransitionEvent>(window, 'pageshow')
      .pipe(filter(({ persisted }) => persisted))
      .subscribe(() => this.endVisits());
    toObservable(this.followed)
      .pipe(
        switchMap((attempts) => (attempts.length ? this.follow(attempts) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe();
    // Whichever tab has heard of it.
    toObservable(this.ended)
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => this.fatture.tellChange());
  }

  /** Until the outcome is known, one more payment might be one too many. */
  isBusy(idfattura: number): boolean {
    return this.records.own().some((one) => one.idfattura === idfattura && !HAS_ENDED.includes(one.stage));
  }

  /** The customer may have paid, and the invoice doesn't say so yet. */
  isUnderWay(idfattura: number): boolean {
    const stages: PaymentStage[] = ['unknown', 'settling'];
    return this.records.own().some((one) => one.idfattura === idfattura && stages.includes(one.stage));
  }

  /** The customer is at the gateway there, or has closed it: nobody can tell from here. */
  isInOtherTab(idfattura: number): boolean {
    const stages: PaymentStage[] = ['leaving', 'at gateway'];
    return this.records
      .own()
      .some((one) => one.idfattura === idfattura && stages.includes(one.stage) && this.isElsewhere(one));
  }

  /**
   * The customer is back from the gateway. Whether they have paid there only the server knows. A new start of the app
   * doesn't show that the gateway was closed.
   */
  endVisits(isClosed = false): void {
    this.records.own().forEach((attempt) => {
      if (this.isElsewhere(attempt)) {
        return;
      }
      if (attempt.stage === 'leaving') {
        this.records.drop(attempt);
      } else if (attempt.stage === 'at gateway') {
        this.records.change(attempt, { stage: 'unknown', isClosed });
      }
    });
  }

  /** What the gateway said goes to the server until it has heard it; of a payment that began elsewhere, once. */
  report(transactionCode: string, isPaid: boolean, rawData?: string | null): void {
    const attempt = this.records.find((one) => one.transactionCode === transactionCode);
    if (attempt) {
      this.records.put({ ...attempt, unheard: { isPaid, rawData } });
    } else {
      this.fatture.saveCheckoutClientResult(transactionCode, isPaid, rawData).subscribe({ error: () => {} });
    }
  }

  private follow(attempts: readonly PaymentAttempt[]): Observable<unknown> {
    const isAwaited = () =>
      attempts.some(({ stage, since }) => stage === 'unknown' || elapsed(since) < TIME_TO_BOOK);
    // Of several tabs, the one in sight.
    return defer(() => {
      if (document.hidden) {
        return EMPTY;
      }
      attempts.forEach((attempt) => this.sendReport(attempt));
      return merge(...attempts.flatMap((attempt) => [this.tell(attempt), this.ask(attempt)]));
    }).pipe(repeat({ delay: () => timer(isAwaited() ? SOON : LATER) }));
  }

  /** Only who is still signed in: the way to the sign-in would take the notice along. */
  private tell(attempt: PaymentAttempt): Observable<unknown> {
    const { untold, isPaid, transactionCode, numeroFattura } = attempt;
    if (!untold || this.isElsewhere(attempt)) {
      return EMPTY;
    }
    return this.authHttp
      .switchMapToken(({ state }) => (state.access ? of(true) : EMPTY))
      .pipe(
        catchError(() => EMPTY),
        tap(() => {
          if (this.records.change(attempt, { untold: undefined })) {
            this.fatture.processPaymentResult({ isPaid, transactionCode }, untold, numeroFattura);
          }
        }),
      );
  }

  /** Whatever happens to other attempts meanwhile. */
  private sendReport({ mark, transactionCode, unheard }: PaymentAttempt): void {
    if (!transactionCode || !unheard) {
      return;
    }
    const report = () =>
      this.fatture.saveCheckoutClientResult(transactionCode, unheard.isPaid, unheard.rawData).pipe(
        // What the server refuses has reached it, unless it refused the session.
        catchError((failure) => (isRefusal(failure) && failure.status !== 401 ? [null] : EMPTY)),
      );
    this.reports.run(mark, report).subscribe(() => {
      const attempt = this.records.find((one) => one.mark === mark);
      if (attempt) {
        this.records.put({ ...attempt, unheard: undefined });
      }
    });
  }

  private ask(attempt: PaymentAttempt): Observable<unknown> {
    if (!this.isAskedAbout(attempt)) {
      return EMPTY;
    }
    const waited = elapsed(attempt.since);
    return this.fatture.getDettaglio(attempt.idfattura, ['codiceStatoPagamento'], true).pipe(
      catchError(() => EMPTY),
      tap((invoice) => invoice && this.decide(attempt, paymentStateOf(invoice), waited)),
    );
  }

  /** The server is to say how it ended. */
  private isAskedAbout(attempt: PaymentAttempt): boolean {
    const isHere = ['unknown', 'given up', 'settling'].includes(attempt.stage);
    return isHere || (attempt.stage !== 'over' && this.isElsewhere(attempt));
  }

  /** Begun in another tab, which may still be at the gateway. A phone has one. */
  private isElsewhere(attempt: PaymentAttempt): boolean {
    return !this.isMobileApp && !this.records.isFromHere(attempt);
  }

  /**
   * Only what the server says is claimed, and once for all tabs. That the invoice was paid says nothing of this
   * transaction: its code goes with a failure alone.
   */
  private decide(attempt: PaymentAttempt, state: number | null, waited: number): void {
    const { stage, stateBefore, transactionCode, numeroFattura, isClosed } = attempt;
    const isNews = stateBefore === null ? isPaidState(state) : state !== stateBefore;
    const isGivenUp = !isNews && waited >= PATIENCE[stage];
    const next = isNews || stage === 'given up' ? 'over' : 'given up';
    if (!(isNews || isGivenUp) || !this.records.change(attempt, { stage: next, isClosed: false })) {
      return;
    }
    if (isNews && isPaidState(state) && ['unknown', 'given up'].includes(stage)) {
      this.store.dispatch(new PaymentSuccess(undefined, undefined, numeroFattura));
    } else if (isGivenUp && isClosed && !isPaidState(state)) {
      this.store.dispatch(
        new PaymentFailure("Pagamento annullato dall'utente", transactionCode, undefined, numeroFattura),
      );
    }
  }
}

/** Also when the clock was set back. */
function elapsed(since: number): number {
  return Math.abs(Date.now() - since);
}
