import { Injectable, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { fromEvent, merge } from 'rxjs';
import { SLICE_PREFIX, readStoredSlice } from '@vesk-common/storage/stored-slices';
import { getJwt } from '@vesk-common/utils/store-keys';
import { uuidv4 } from '@vesk-common/utils/uuidv4';
import { PaymentAttempt } from '../models/payment-attempt';

/** Begins as all that outlives a sign-out. */
const NAME = 'payment-attempts';
/** Gateways settle over a weekend at most. What the server has not said or heard by then, nobody waits for. */
const LONGEST_LIFE = 3 * 24 * 60 * 60_000;
/** Names the attempt that this tab has begun last. */
const HERE = `${SLICE_PREFIX}payment`;

/** Keeps the attempts to pay: the way to the gateway and back ends the page, and all tabs share one truth. */
@Injectable({ providedIn: 'root' })
export class PaymentRecordsService {
  private readonly jwt = inject(Store).selectSignal(getJwt);
  private readonly all = signal<readonly PaymentAttempt[]>([]);

  /** Those of the customer who is signed in. */
  readonly own = computed(() => this.all().filter(({ userId }) => userId === this.jwt()?.userId));

  constructor() {
    this.read();
    merge(fromEvent(window, 'storage'), fromEvent(window, 'pageshow')).subscribe(() => this.read());
  }

  /** The mark is random: whoever comes back with it has been at this attempt's gateway. */
  begin(of: Pick<PaymentAttempt, 'idfattura' | 'stateBefore'>): PaymentAttempt {
    const [userId, mark] = [this.jwt()?.userId, uuidv4()];
    sessionStorage.setItem(HERE, mark);
    return this.put({ ...of, userId, mark, transactionCode: null, stage: 'leaving', since: 0 });
  }

  /** Another tab may be at a gateway of its own. */
  isFromHere({ mark }: PaymentAttempt): boolean {
    return sessionStorage.getItem(HERE) === mark;
  }

  find(isWanted: (attempt: PaymentAttempt) => boolean): PaymentAttempt | undefined {
    return this.read().find(isWanted);
  }

  put(attempt: PaymentAttempt): PaymentAttempt {
    const changed = { ...attempt, since: Date.now() };
    this.write([...this.read().filter(({ mark }) => mark !== attempt.mark), changed]);
    return changed;
  }

  /** False where the attempt has gone on meanwhile, in another tab for instance. */
  change({ mark, stage }: PaymentAttempt, changes: Partial<PaymentAttempt>): boolean {
    const current = this.find((one) => one.mark === mark && one.stage === stage);
    return Boolean(current && this.put({ ...current, ...changes }));
  }

  drop({ mark }: PaymentAttempt): void {
    this.write(this.read().filter((one) => one.mark !== mark));
  }

  private read(): readonly PaymentAttempt[] {
    const stored = readStoredSlice<PaymentAttempt[]>(NAME);
    const alive = stored?.filter(({ since }) => Math.abs(Date.now() - since) < LONGEST_LIFE);
    if (alive && JSON.stringify(alive) !== JSON.stringify(this.all())) {
      this.all.set(alive);
    }
    return this.all();
  }

  private write(attempts: readonly PaymentAttempt[]): void {
    this.all.set(attempts);
    try {
      localStorage.setItem(SLICE_PREFIX + NAME, JSON.stringify(attempts));
    } catch {
      // Full or switched off: the next page won't know of them, nor this one of what was there before.
      localStorage?.removeItem(SLICE_PREFIX + NAME);
    }
  }
}
