import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { catchError, map, of, switchMap, take } from 'rxjs';
import { CLOSED_BY_CUSTOMER, GatewayResult, gatewayResults } from '../../../models/gateway-result';
import { isPaymentPaid } from '../../../models/payment-return';
import { FattureService } from '../../../services/fatture.service';
import { PaymentFailure } from '../../../store/payment/payment.actions';
import { GatewayFrameComponent } from './gateway-frame.component';

/** Pays at a gateway inside the page. Closes with what the gateway said, once the server has been told. */
@Component({
  selector: 'zel-payment-modal',
  imports: [GatewayFrameComponent],
  template: '<zel-gateway-frame header="Gateway di pagamento" (closed)="close()" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentGatewayModalComponent {
  private readonly dialogRef =
    inject<MatDialogRef<PaymentGatewayModalComponent, GatewayResult>>(MatDialogRef);
  private readonly store = inject(Store);
  private readonly fatture = inject(FattureService);

  constructor() {
    gatewayResults()
      .pipe(
        take(1),
        switchMap((result) =>
          // What the gateway said stands, whether the server could be told or not.
          this.report(result).pipe(
            catchError(() => of(null)),
            map(() => result),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((result) => this.dialogRef.close(result));
  }

  close(): void {
    this.store.dispatch(new PaymentFailure(''));
    this.dialogRef.close(CLOSED_BY_CUSTOMER);
  }

  private report(result: GatewayResult) {
    const isPaid = isPaymentPaid(result.esitoPagamento, result.esito);
    return this.fatture
      .saveCheckoutClientResult(result.codTrans ?? '', isPaid, JSON.stringify(result))
      .pipe(take(1));
  }
}
