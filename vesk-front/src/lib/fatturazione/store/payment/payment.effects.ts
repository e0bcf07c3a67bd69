import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Observable, from, mergeMap, switchMap, tap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { FattureService } from '../../services/fatture.service';
import { PaymentAttemptsService } from '../../services/payment-attempts.service';
import { PaymentFailure, PaymentSuccess } from './payment.actions';

@Injectable()
export class PaymentEffects {
  private readonly actions = inject(Actions);
  private readonly fatture = inject(FattureService);
  private readonly attempts = inject(PaymentAttemptsService);
  private readonly tell = lazyNotice(() =>
    import('../../components/modals/payment-result/payment-result-modal.component').then(
      (m) => m.PaymentResultModalComponent,
    ),
  );

  /**
   * The server is told of a transaction by its code. The customer is told whether the server can be or not, and sees
   * then what the invoices say.
   */
  readonly paymentResult$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction<PaymentSuccess | PaymentFailure>(PaymentSuccess, PaymentFailure),
        tap(({ type, transactionCode, rawData }) => {
          if (transactionCode) {
            this.attempts.report(transactionCode, type === PaymentSuccess.type, rawData);
          }
        }),
        mergeMap((outcome) => this.show(outcome)),
        tap(() => this.fatture.tellChange()),
      ),
    { dispatch: false },
  );

  /** Two outcomes may come at once: each has a dialog of its own. */
  private show({ type, numeroFattura }: PaymentSuccess | PaymentFailure): Observable<unknown> {
    return from(this.tell({ paymentSuccess: type === PaymentSuccess.type, numeroFattura })).pipe(
      switchMap((opened) => opened.afterClosed()),
    );
  }
}
