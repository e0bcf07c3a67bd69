/*
 * Reacts to each payment outcome in two independent ways: the result dialog opens, and a report
 * goes to the server through a service that loads on demand. The actions end here, as the effect
 * dispatches nothing in turn.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { EMPTY, catchError, finalize, mergeMap, retry } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { lazyService } from '@vesk-common/lazy/lazy-service';
import { PaymentFailure, PaymentSuccess } from './payment.actions';

/** A report that fails is sent up to two more times, 3 seconds apart. */
const REPORT_RETRIES = { count: 2, delay: 3000 };

@Injectable()
export class PaymentEffects {
  private readonly actions = inject(Actions);
  private readonly authHttp = inject(AuthHttpService);
  private readonly fatture = lazyService(() =>
    import('../../services/fatture.service').then((m) => m.FattureService),
  );
  private readonly openResult = lazyNotice(() =>
    import('../../components/modals/payment-result/payment-result-modal.component').then(
      (m) => m.PaymentResultModalComponent,
    ),
  );

  /** Shows the outcome of a payment to the customer, and reports it to the server if the transaction code is known. */
  readonly paymentResult$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction<PaymentSuccess | PaymentFailure>(PaymentSuccess, PaymentFailure),
        mergeMap(({ type, transactionCode, rawData }) => {
          // Not awaited, so the dialog doesn't wait for the report or its retries.
          void this.openResult();
          return this.fatture((fatture) => {
            // Without a code `EMPTY` completes at once, yet `finalize` still runs.
            const report = transactionCode
              ? fatture.saveCheckoutClientResult(transactionCode, type === PaymentSuccess.type, rawData)
              : EMPTY;
            // `finalize` comes after `retry`, so `forget()` runs once, when a try completes or the
            // third one fails. An error then ends in the inner stream, and later payments are
            // still handled.
            return report.pipe(
              retry(REPORT_RETRIES),
              finalize(() => this.authHttp.apollo.forget()),
            );
          }).pipe(catchError(() => EMPTY));
        }),
      ),
    { dispatch: false },
  );
}
