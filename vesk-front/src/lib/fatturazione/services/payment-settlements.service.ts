import { Injectable, inject, signal } from '@angular/core';
import { first, repeat, retry, take } from 'rxjs';
import { Fattura } from '../models/fattura';
import { FattureService } from './fatture.service';

/** The one state that says that an invoice was paid, and not a part of it, or in another way. */
export const PAID = 'Pagata';

/** The invoice whose gateway was opened last: the way back starts the app anew, and need not name it. */
const LEFT_FOR = 'vesk-app-payment-left-for';
const PERIOD = 10_000;

type PaidInvoice = Pick<Fattura, 'idfattura' | 'statoPagamento'>;

/**
 * Gateways settle some time after they have sent the customer back. Until the server knows, an invoice that was paid
 * still looks unpaid, and must not be paid twice.
 */
@Injectable({ providedIn: 'root' })
export class PaymentSettlementsService {
  private readonly fatture = inject(FattureService);
  private readonly waiting = signal<readonly number[]>([]);

  isWaiting(idfattura: number): boolean {
    return this.waiting().includes(idfattura);
  }

  leaveFor({ idfattura, statoPagamento }: PaidInvoice): void {
    localStorage.setItem(LEFT_FOR, JSON.stringify({ idfattura, statoPagamento }));
  }

  /** The payment under way has ended. One that went through is followed until the server tells of it. */
  end(isPaid: boolean): void {
    const left = JSON.parse(localStorage.getItem(LEFT_FOR) ?? 'null') as PaidInvoice | null;
    localStorage.removeItem(LEFT_FOR);
    if (isPaid && left) {
      this.follow(left);
    }
  }

  private follow({ idfattura, statoPagamento }: PaidInvoice): void {
    this.waiting.update((ids) => [...ids, idfattura]);
    this.fatture
      .getDettaglio(idfattura, [], true)
      .pipe(
        retry({ delay: () => this.fatture.reachable$.pipe(take(1)) }),
        repeat({ delay: PERIOD }),
        first((now) => !now || now.statoPagamento === PAID || now.statoPagamento !== statoPagamento),
      )
      .subscribe(() => {
        this.waiting.update((ids) => ids.filter((id) => id !== idfattura));
        void this.fatture.tellChange();
      });
  }
}
