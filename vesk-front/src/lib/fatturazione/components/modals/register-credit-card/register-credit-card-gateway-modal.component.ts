/*
 * Runs the gateway frame inside a Material dialog and turns both ways of ending into one typed
 * dialog result. A complete message posted by the gateway closes the dialog with that message,
 * while the frame's own closed event closes it with `CLOSED_BY_CUSTOMER`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialogRef } from '@angular/material/dialog';
import { fromEvent, startWith, take } from 'rxjs';
import { QorGridSettings } from '@qor/grid/grid-settings';
import { CLOSED_BY_CUSTOMER, GatewayResult, gatewayResults } from '../../../models/gateway-result';
import { GatewayFrameComponent } from '../payment-gateway/gateway-frame.component';

/** Shows the gateway that registers a card. The dialog closes with the gateway's result. */
@Component({
  selector: 'zel-register-credit-card-modal',
  imports: [GatewayFrameComponent],
  template: '<zel-gateway-frame header="Registrazione Carta di Credito" (closed)="close()" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegisterCreditCardGatewayModalComponent {
  private readonly dialogRef =
    inject<MatDialogRef<RegisterCreditCardGatewayModalComponent, GatewayResult>>(MatDialogRef);

  private readonly widePage = inject(QorGridSettings).breakpointsMap.md.minWidth;

  constructor() {
    // `takeUntilDestroyed()` without an argument needs an injection context, so both subscriptions
    // have to stay in the constructor. Only the first complete result counts.
    gatewayResults()
      .pipe(take(1), takeUntilDestroyed())
      .subscribe((result) => this.dialogRef.close(result));
    // `startWith(null)` sizes the dialog immediately, without waiting for a first resize event.
    fromEvent(window, 'resize')
      .pipe(startWith(null), takeUntilDestroyed())
      .subscribe(() => this.resizeDialog(window.innerWidth));
  }

  resizeDialog(innerWidth: number): void {
    // Narrower than the `md` breakpoint, the dialog fills the whole height.
    this.dialogRef.updateSize('min(500px, 100vw)', innerWidth < this.widePage ? '100vh' : '90vh');
  }

  close(): void {
    this.dialogRef.close(CLOSED_BY_CUSTOMER);
  }
}
