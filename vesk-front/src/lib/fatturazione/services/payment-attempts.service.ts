import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject, signal } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { Subscription, map, retry, take, timeout } from 'rxjs';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { PaymentPaidModalComponent } from '../components/modals/payment-paid/payment-paid-modal.component';
import { Fattura } from '../models/fattura';
import { PaymentType } from '../models/payment-type';
import { PaymentFailure, PaymentSuccess } from '../store/payment/payment.actions';
import { FattureService } from './fatture.service';
import { PaymentGatewayService } from './payment-gateway.service';
import { PAID, PaymentSettlementsService } from './payment-settlements.service';

/** An answer that takes longer won't come. */
const LONGEST_WAIT = 30_000;

/**
 * Follows each payment from the tap to its outcome, wherever the customer goes meanwhile. Who is sent back by
 * the gateway starts the app anew, with the outcome in the address: here it ends for those who closed it.
 */
@Injectable({ providedIn: 'root' })
export class PaymentAttemptsService {
  private readonly store = inject(Store);
  private readonly dialog = inject(MatDialog);
  private readonly notices = inject(QorFlagMessage);
  private readonly fatture = inject(FattureService);
  private readonly gateway = inject(PaymentGatewayService);
  private readonly settlements = inject(PaymentSettlementsService);

  /** The invoice whose gateway is open, or about to be: there is one at a time. */
  private readonly atGateway = signal<number | undefined>(undefined);
  /** Invoices whose gateway was closed, and of which the server has not told yet whether they were paid. */
  private readonly unknown = signal<readonly number[]>([]);
  private visit?: Subscription;

  /** Until the outcome is known, one more payment might be one too many. */
  isBusy(idfattura: number): boolean {
    return this.atGateway() === idfattura || this.isUnderWay(idfattura);
  }

  /** Of several payments that are still on their way to the gateway, the one chosen last opens. */
  pay(invoice: Fattura, paymentType: PaymentType, returnUrl?: string | null): void {
    if (this.isUnderWay(invoice.idfattura)) {
      this.tellUnderWay();
      return;
    }
    // Who can tap here has closed the gateway before: that payment still gets its outcome.
    if (!this.gateway.isOpen) {
      this.visit?.unsubscribe();
    }
    const { idfattura } = invoice;
    const leave = () => this.atGateway.update((current) => (current === idfattura ? undefined : current));
    this.atGateway.set(idfattura);
    this.settlements.leaveFor(invoice);
    this.visit = this.gateway.visit(invoice, paymentType, returnUrl).subscribe({
      next: (visit) => {
        leave();
        if (visit.closed) {
          this.findOut(invoice, visit.transactionCode);
        } else {
          this.tellUnderWay();
        }
      },
      error: (failure: unknown) => {
        leave();
        this.tellFailure(failure);
      },
    });
  }

  /** Who closes the gateway gives the payment up, or has paid and didn't wait. Only the server knows. */
  private findOut(invoice: Fattura, transactionCode: string | null): void {
    const { idfattura } = invoice;
    this.unknown.update((ids) => [...ids, idfattura]);
    this.fatture
      .getDettaglio(idfattura, [], true)
      .pipe(
        map((now) => {
          if (!now) {
            throw new Error('The server did not name the invoice.');
          }
          return outcomeOf(invoice.statoPagamento, now.statoPagamento, transactionCode);
        }),
        timeout({ first: LONGEST_WAIT }),
        retry({ delay: () => this.fatture.reachable$.pipe(take(1)) }),
      )
      .subscribe((outcome) => {
        this.unknown.update((ids) => ids.filter((id) => id !== idfattura));
        if (outcome) {
          this.store.dispatch(outcome);
        } else {
          void this.fatture.tellChange();
        }
      });
  }

  private isUnderWay(idfattura: number): boolean {
    return this.unknown().includes(idfattura) || this.settlements.isWaiting(idfattura);
  }

  private tellUnderWay(): void {
    this.dialog.open(PaymentPaidModalComponent, NOTICE_DIALOG);
  }

  private tellFailure(failure: unknown): void {
    console.error('The payment could not start:', failure);
    const body = failure instanceof HttpErrorResponse && failure.error;
    if (body?.isPaid || body?.errors?.isPaid) {
      this.store.dispatch(new PaymentFailure('La fattura risulta già pagata'));
    } else {
      this.notices.warning('Si è verificato un errore inatteso');
    }
  }
}

/**
 * What the states before and after tell; nothing where they leave it open. That the invoice was paid says
 * nothing of this transaction: its code goes with a failure alone.
 */
function outcomeOf(
  before: string,
  now: string,
  transactionCode: string | null,
): PaymentSuccess | PaymentFailure | undefined {
  if (now === before) {
    return now === PAID ? undefined : new PaymentFailure("Pagamento annullato dall'utente", transactionCode);
  }
  return now === PAID ? new PaymentSuccess() : undefined;
}
