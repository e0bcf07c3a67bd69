import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { Store } from '@ngrx/store';
import { Subscription, map, merge } from 'rxjs';
import { $rootApi } from '@vesk-common-root/api';
import { RegisterCreditCardGatewayModalComponent } from '@vesk-front/fatturazione/components/modals/register-credit-card/register-credit-card-gateway-modal.component';
import { GatewayResult } from '@vesk-front/fatturazione/models/gateway-result';
import { postRedirectUrl } from '@vesk-front/fatturazione/models/redirect-page';
import { FattureService } from '@vesk-front/fatturazione/services/fatture.service';
import {
  RegisterCreditCardFailure,
  RegisterCreditCardSuccess,
} from '../../../../stores/adesione-store/adesione.actions';
import { ButtonRendererBase, ButtonRendererConfig } from '../button-renderer-base';

/** Registers a card at the payment gateway, from which each bill is paid. */
@Component({
  selector: 'zelk-activate-recurring-payment-renderer',
  imports: [MatButton, MatIcon],
  template: `
    <div class="zelk-activate-recurring-payment">
      <button
        matButton="tonal"
        type="button"
        [color]="isError() ? 'warn' : 'primary'"
        [disabled]="$disabled()"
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
        [class.error]="hasFailed() || isError()"
        [id]="id"
      >
        @if (hasFailed()) {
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

  /** Also by what happened elsewhere in the form. */
  private readonly hasChanged = toSignal(
    merge(this._control.valueChanges, this._control.statusChanges).pipe(map(() => true)),
    { initialValue: false },
  );
  private request?: Subscription;

  /** No page to register a card came. */
  protected readonly hasFailed = signal(false);
  protected readonly isError = computed(() => {
    const { invalid, touched } = this._control.state();
    return invalid && (this.hasChanged() || touched);
  });

  registerCreditCard(): void {
    this.hasFailed.set(false);
    // The latest press counts: no second page opens, and none for a step that was left.
    this.request?.unsubscribe();
    this.request = this.subscribe(
      this.fatture.registerCreditCard($rootApi`message-to-parent.html`),
      ({ data }) => {
        if (data?.postData) {
          this.openGateway(postRedirectUrl(data.creditCardRegistrationUrl, data.postData));
        } else {
          this.hasFailed.set(true);
        }
      },
      () => this.hasFailed.set(true),
    );
  }

  /** What the gateway says counts also for a step that was left meanwhile. */
  private openGateway(data: string): void {
    this.dialog
      .open<RegisterCreditCardGatewayModalComponent, string, GatewayResult>(
        RegisterCreditCardGatewayModalComponent,
        { data, panelClass: 'dalo-dialog', autoFocus: false },
      )
      .afterClosed()
      .subscribe((result) => this.take(result));
  }

  /** Who closes the gateway's page has neither registered a card nor lost one. */
  private take(result?: GatewayResult): void {
    if (!result?.esitoPagamento || !result.esito) {
      return;
    }
    const isRegistered = result.esitoPagamento === '1' && result.esito === 'OK';
    this.store.dispatch(
      isRegistered ? new RegisterCreditCardSuccess(result) : new RegisterCreditCardFailure(result),
    );
    this._control.setValue(isRegistered);
  }
}
