import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { EMPTY, defer, filter, mergeMap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { keepAsking } from '@vesk-common/http/keep-asking';
import { lazyService } from '@vesk-common/lazy/lazy-service';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { checkPaymentResults } from '../../services/stored-payments';
import { PaymentFailure, PaymentSuccess } from './payment.actions';

@Injectable()
export class PaymentEffects {
  private readonly actions = inject(Actions);
  private readonly attempts = lazyService(() =>
    import('../../services/payment-attempts.service').then((m) => m.PaymentAttemptsService),
  );

  /** What an earlier page has begun goes on. */
  readonly earlierPayments$ = createEffect(
    (page = inject(PageLocation)) =>
      defer(() => (checkPaymentResults(page.search) ? keepAsking(this.attempts(() => EMPTY)) : EMPTY)),
    { dispatch: false },
  );

  /** What began elsewhere: attempts tell their own. Two outcomes may come at once, and each has a dialog. */
  readonly paymentResult$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction<PaymentSuccess | PaymentFailure>(PaymentSuccess, PaymentFailure),
        filter(({ mark }) => !mark),
        mergeMap((outcome) => keepAsking(this.attempts((attempts) => attempts.show(outcome)))),
      ),
    { dispatch: false },
  );
}
