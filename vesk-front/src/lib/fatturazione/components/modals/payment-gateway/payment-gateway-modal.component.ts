import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialogRef, MatDialogState } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { take } from 'rxjs';
import { CLOSED_BY_CUSTOMER, GatewayResult, gatewayResults } from '../../../models/gateway-result';
import { isPaymentPaid } from '../../../models/payment-return';
import { FattureService } from '../../../services/fatture.service';
import { GATEWAY_CLOSED, PaymentFailure } from '../../../store/payment/payment.actions';
import { GatewayFrameComponent } from './gateway-frame.component';

/** Shows the payment gateway. The dialog closes with the gateway's result once the server has received it. */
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
  /** The gateway's result. It stays valid if the server can't be reached. */
  private result?: GatewayResult;

  constructor() {
    gatewayResults()
      .pipe(take(1), takeUntilDestroyed())
      .subscribe((result) => this.report(result));
  }

  close(): void {
    if (!this.result) {
      this.store.dispatch(new PaymentFailure(GATEWAY_CLOSED));
    }
    this.dialogRef.close(this.result ?? CLOSED_BY_CUSTOMER);
  }

  private report(result: GatewayResult): void {
    this.result = result;
    const isPaid = isPaymentPaid(result.esitoPagamento, result.esito);
    this.fatture.saveCheckoutClientResult(result.codTrans ?? '', isPaid, JSON.stringify(result)).subscribe({
      next: () => {
        if (this.dialogRef.getState() === MatDialogState.OPEN) {
          this.dialogRef.close(result);
        }
      },
      error: (failure) => console.error('The server could not be told of the payment:', failure),
    });
  }
}
