import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Observable, from, merge, mergeMap, of, switchMap, tap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { LazyDialog } from '@vesk-common/utils/lazy-dialog.service';
import { FattureService } from '../../services/fatture.service';
import { PaymentSettlementsService } from '../../services/payment-settlements.service';
import { PaymentReportsService } from '../../services/payment-reports.service';
import { PaymentFailure, PaymentSuccess } from './payment.actions';

@Injectable()
export class PaymentEffects {
  private readonly actions = inject(Actions);
  private readonly fatture = inject(FattureService);
  private readonly reports = inject(PaymentReportsService);
  private readonly settlements = inject(PaymentSettlementsService);
  private readonly dialog = inject(LazyDialog);

  /**
   * The customer is told whether the server can be or not. Only the invoices tell what was paid: they are
   * asked for again once the server knows and, since gateways may settle a moment later, once the customer
   * has seen.
   */
  readonly paymentResult$ = createEffect(
    () =>
      this.actions.pipe(
        ofAction<PaymentSuccess | PaymentFailure>(PaymentSuccess, PaymentFailure),
        tap(({ type }) => this.settlements.end(type === PaymentSuccess.type)),
        mergeMap((outcome) => merge(this.report(outcome), this.show(outcome))),
        mergeMap(() => this.fatture.tellChange()),
      ),
    { dispatch: false },
  );

  /** Without the gateway's code the server could not tell which payment is meant. */
  private report({ type, transactionCode, rawData }: PaymentSuccess | PaymentFailure): Observable<unknown> {
    return transactionCode
      ? this.reports.send(transactionCode, type === PaymentSuccess.type, rawData)
      : of(null);
  }

  /** Two outcomes may come at once: each has a dialog of its own. */
  private show({ type }: PaymentSuccess | PaymentFailure): Observable<unknown> {
    const dialog = this.dialog.open(
      () =>
        import('../../components/modals/payment-result/payment-result-modal.component').then(
          (m) => m.PaymentResultModalComponent,
        ),
      { ...NOTICE_DIALOG, data: { paymentSuccess: type === PaymentSuccess.type } },
    );
    return from(dialog).pipe(switchMap((opened) => opened.afterClosed()));
  }
}
