import { Injectable, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  catchError,
  concat,
  defer,
  filter,
  fromEvent,
  merge,
  repeat,
  switchMap,
  tap,
  timeout,
  timer,
} from 'rxjs';
import { isRefusal } from '@vesk-common/http/http-utils';
import { failsInPlace } from '@vesk-common/http/fails-in-place';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { PaymentAttempt, isPaidState, paymentStateOf } from '../models/payment-attempt';
import { PaymentFailure, PaymentSuccess } from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';
import { PaymentRecordsService } from './payment-records.service';

/** An answer that takes longer won't come. */
const LONGEST_WAIT = 30_000;
/** Gateways tell the server within this time: an invoice that is still unpaid then was not paid. */
const TIME_TO_BOOK = 60_000;
const [SOON, LATER] = [5_000, 30_000];

/**
 * Follows each payment until the server has said what came of it, and has heard what the gateway said, wherever the
 * customer goes meanwhile. All of it is worked out from the records: a new start goes on where the last one ended.
 */
@Injectable({ providedIn: 'root' })
export class PaymentAttemptsService {
  private readonly store = inject(Store);
  private readonly fatture = inject(FattureService);
  private readonly records = inject(PaymentRecordsService);
  private readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  private readonly followed = computed(() =>
    this.records.own().filter((attempt) => attempt.unheard || isOpen(attempt)),
  );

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
  }

  /** Until the outcome is known, one more payment might be one too many. */
  isBusy(idfattura: number): boolean {
    return this.records.own().some((attempt) => attempt.idfattura === idfattura && attempt.stage !== 'over');
  }

  /** The customer is here, and so no longer at a gateway. Whether they have paid there only the server knows. */
  endVisits(): void {
    this.records.own().forEach((attempt) => {
      if (attempt.stage === 'leaving') {
        this.records.drop(attempt);
      } else if (attempt.stage === 'at gateway') {
        this.records.change(attempt, { stage: 'unknown' });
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
    const isFresh = () => attempts.some(({ since }) => Math.abs(Date.now() - since) < TIME_TO_BOOK);
    // Told first: it makes the server ask the gateway.
    return defer(() =>
      merge(...attempts.map((attempt) => concat(this.tell(attempt), this.ask(attempt)))),
    ).pipe(repeat({ delay: () => timer(isFresh() ? SOON : LATER) }));
  }

  private tell(attempt: PaymentAttempt): Observable<unknown> {
    const { transactionCode, unheard } = attempt;
    if (!transactionCode || !unheard) {
      return EMPTY;
    }
    return this.fatture.saveCheckoutClientResult(transactionCode, unheard.isPaid, unheard.rawData).pipe(
      timeout(LONGEST_WAIT),
      // What the server refuses has reached it, unless it refused the session.
      catchError((failure) => (isRefusal(failure) && failure.status !== 401 ? [null] : EMPTY)),
      tap(() => this.records.change(attempt, { unheard: undefined })),
    );
  }

  private ask(attempt: PaymentAttempt): Observable<unknown> {
    if (!isOpen(attempt)) {
      return EMPTY;
    }
    return this.fatture.getDettaglio(attempt.idfattura, ['codiceStatoPagamento'], true, failsInPlace()).pipe(
      timeout(LONGEST_WAIT),
      catchError(() => EMPTY),
      tap((invoice) => invoice && this.decide(attempt, paymentStateOf(invoice))),
    );
  }

  /**
   * Only what the server says is claimed, and once for all tabs. That the invoice was paid says nothing of this
   * transaction: its code goes with a failure alone. On the web, the gateway may still be open in another tab.
   */
  private decide(attempt: PaymentAttempt, state: number): void {
    const isNews = state !== attempt.stateBefore;
    const isGivenUp =
      !isNews && attempt.stage === 'unknown' && Math.abs(Date.now() - attempt.since) >= TIME_TO_BOOK;
    if (!(isNews || isGivenUp) || !this.records.change(attempt, { stage: 'over', isAnswered: isNews })) {
      return;
    }
    void this.fatture.tellChange();
    if (isNews && attempt.stage === 'unknown' && isPaidState(state)) {
      this.store.dispatch(new PaymentSuccess());
    } else if (isGivenUp && !isPaidState(state) && this.isMobileApp) {
      this.store.dispatch(new PaymentFailure("Pagamento annullato dall'utente", attempt.transactionCode));
    }
  }
}

/** The server is still to say how it ended. */
function isOpen({ stage }: PaymentAttempt): boolean {
  return stage === 'unknown' || stage === 'settling';
}
