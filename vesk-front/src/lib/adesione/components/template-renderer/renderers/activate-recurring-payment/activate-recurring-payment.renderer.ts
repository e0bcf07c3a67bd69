/*
 * Draws a button that starts the registration of a card at the payment gateway and turns the
 * outcome into the control's value. A press asks the server for the gateway's address, and
 * `opening` tracks that call for the disabled state and the caption. The reply becomes an address
 * that a dialog opens, and the dialog's result comes back when it closes. From there it goes to
 * the store as a success or failure action and to the control as true or false, which the base
 * class reads for the check mark.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { Store } from '@ngrx/store';
import { map, merge } from 'rxjs';
import { $rootApi } from '@vesk-common-root/api';
import { Sending } from '@vesk-common/sending/sending';
import { RegisterCreditCardGatewayModalComponent } from '@vesk-front/fatturazione/components/modals/register-credit-card/register-credit-card-gateway-modal.component';
import { GatewayResult } from '@vesk-front/fatturazione/models/gateway-result';
import { postRedirectUrl } from '@vesk-front/fatturazione/models/redirect-page';
import { FattureService } from '@vesk-front/fatturazione/services/fatture.service';
import {
  RegisterCreditCardFailure,
  RegisterCreditCardSuccess,
} from '../../../../stores/adesione-store/adesione.actions';
import { ButtonRendererBase, ButtonRendererConfig } from '../button-renderer-base';

/** Registers a credit card at the payment gateway, for all future bills. */
@Component({
  selector: 'zelk-activate-recurring-payment-renderer',
  imports: [MatButton, MatIcon],
  template: `
    @let isOpening = opening.isRunning();
    <div class="zelk-activate-recurring-payment">
      <button
        matButton="tonal"
        type="button"
        [color]="isError() ? 'warn' : 'primary'"
        [disabled]="$disabled() || isOpening"
        [disabledInteractive]="isOpening"
        [attr.aria-describedby]="id"
        (click)="registerCreditCard()"
      >
        @if (isConfirmed()) {
          <mat-icon fontSet="material-icons-round">check</mat-icon>
        }
        {{ label }}
      </button>
      <p
        class="zelk-activate-recurring-payment-caption-container"
        aria-live="polite"
        [class.error]="!isOpening && (opening.hasFailed() || isError())"
        [id]="id"
      >
        @if (isOpening) {
          Sto aprendo la pagina per registrare la carta…
        } @else if (opening.hasFailed()) {
          La pagina per registrare la carta non si è aperta, riprova
        } @else if (isError()) {
          {{ error() }}
        } @else if (isConfirmed()) {
          La carta è registrata
        }
      </p>
    </div>
  `,
  styleUrl: '../button-renderer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ActivateRecurringPaymentRenderer extends ButtonRendererBase<ButtonRendererConfig> {
  private readonly dialog = inject(MatDialog);
  private readonly fatture = inject(FattureService);
  private readonly store = inject(Store);

  /** True after any change of the control, also one that another part of the form made. */
  private readonly hasChanged = toSignal(
    merge(this._control.valueChanges, this._control.statusChanges).pipe(map(() => true)),
    { initialValue: false },
  );

  /** The call for the address of the gateway's page. */
  protected readonly opening = new Sending({ blocksLeaving: false });
  /**
   * A required control is invalid from the start, so invalidity alone would show an error before
   * the customer did anything. `useResult` sets the value without marking the control as touched,
   * so `hasChanged` is what makes the error appear after a refused card.
   */
  protected readonly isError = computed(() => {
    const { invalid, touched } = this._control.state();
    return invalid && (this.hasChanged() || touched);
  });

  registerCreditCard(): void {
    // While this call runs, the template disables the button, so a second press does not ask for
    // another address.
    this.opening.run(this.fatture.registerCreditCard($rootApi`message-to-parent.html`), {
      // The non-null assertions in `done` rest on this check: a null reply, or one without `data`
      // or `postData`, gives false here.
      accepts: (reply) => Boolean(reply?.data?.postData),
      done: (reply) => {
        const { creditCardRegistrationUrl, postData } = reply!.data!;
        this.openGateway(postRedirectUrl(creditCardRegistrationUrl, postData!));
      },
    });
  }

  /** The result also counts if the customer has left the step meanwhile. */
  private openGateway(data: string): void {
    // The subscription is not tied to this component, so it survives the renderer. It needs no
    // teardown, because `afterClosed` completes once the dialog has closed.
    this.dialog
      .open<RegisterCreditCardGatewayModalComponent, string, GatewayResult>(
        RegisterCreditCardGatewayModalComponent,
        { data, panelClass: 'dalo-dialog', autoFocus: false },
      )
      .afterClosed()
      .subscribe((result) => this.useResult(result));
  }

  /** Without a result, the customer has closed the gateway's page and nothing changes. */
  private useResult(result?: GatewayResult): void {
    // One empty field is enough to stop here. With '0' and a null `esito` nothing is dispatched
    // and the control keeps its value, also a true from an earlier registration.
    if (!result?.esitoPagamento || !result.esito) {
      return;
    }
    // Both fields must agree: '1' with 'KO' gives false and counts as a refusal.
    const isRegistered = result.esitoPagamento === '1' && result.esito === 'OK';
    this.store.dispatch(
      isRegistered ? new RegisterCreditCardSuccess(result) : new RegisterCreditCardFailure(result),
    );
    // A refusal writes false instead of leaving null. That change sets `hasChanged`, and a control
    // that requires true then shows its error.
    this._control.setValue(isRegistered);
  }
}
