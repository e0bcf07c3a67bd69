import { Injectable, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { fromEvent, merge } from 'rxjs';
import { SLICE_PREFIX, readStoredSlice, storedNames } from '@vesk-common/storage/stored-slices';
import { getJwt } from '@vesk-common/session/store-keys';
import { uuidv4 } from '@vesk-common/utils/uuidv4';
import { PaymentAttempt } from '../models/payment-attempt';

/** Before the mark of each attempt. What begins like this outlives a sign-out. */
const NAME = 'payment-attempt-';
/** Names the attempt that this tab has begun last. */
const HERE = `${SLICE_PREFIX}payment`;
/** Gateways settle over a weekend at most. What the server has not said or heard by then, nobody waits for. */
const LONGEST_LIFE = 3 * 24 * 60 * 60_000;

/** Keeps the attempts to pay: the way to the gateway and back ends the page, and all tabs share one truth. */
@Injectable({ providedIn: 'root' })
export class PaymentRecordsService {
  private readonly jwt = inject(Store).selectSignal(getJwt);
  /** Where storage is full or switched off. */
  private readonly unkept = new Map<string, PaymentAttempt>();
  private readonly all = signal(this.read());

  /** Those of the customer who is signed in. */
  readonly own = computed(() => this.all().filter(({ userId }) => userId === this.jwt()?.userId));

  constructor() {
    merge(fromEvent(window, 'storage'), fromEvent(window, 'pageshow')).subscribe(() => this.refresh());
  }

  /** The mark is random: whoever comes back with it has been at this attempt's gateway. */
  begin(of: Pick<PaymentAttempt, 'idfattura' | 'numeroFattura' | 'stateBefore'>): PaymentAttempt {
    const [userId, mark] = [this.jwt()?.userId, uuidv4()];
    // From now on, a payment of the invoice is this one.
    const earlier = this.own().filter(
      ({ idfattura, stage }) => idfattura === of.idfattura && stage === 'given up',
    );
    earlier.forEach((one) => this.change(one, { stage: 'over' }));
    const attempt = this.put({ ...of, userId, mark, transactionCode: null, stage: 'leaving', since: 0 });
    if (!this.unkept.has(mark)) {
      sessionStorage.setItem(HERE, mark);
    }
    return attempt;
  }

  /** Another tab may be at a gateway of its own. */
  isFromHere({ mark }: PaymentAttempt): boolean {
    return this.unkept.has(mark) || sessionStorage.getItem(HERE) === mark;
  }

  find(isWanted: (attempt: PaymentAttempt) => boolean): PaymentAttempt | undefined {
    return this.read().find(isWanted);
  }

  put(attempt: PaymentAttempt): PaymentAttempt {
    const changed = { ...attempt, since: Date.now() };
    try {
      localStorage.setItem(SLICE_PREFIX + NAME + attempt.mark, JSON.stringify(changed));
    } catch {
      this.unkept.set(attempt.mark, changed);
    }
    this.refresh();
    return changed;
  }

  /** False where the attempt has gone on meanwhile, in another tab for instance. */
  change({ mark, stage }: PaymentAttempt, changes: Partial<PaymentAttempt>): boolean {
    const current = this.find((one) => one.mark === mark && one.stage === stage);
    return Boolean(current && this.put({ ...current, ...changes }));
  }

  drop({ mark }: PaymentAttempt): void {
    if (!this.unkept.delete(mark)) {
      localStorage.removeItem(SLICE_PREFIX + NAME + mark);
    }
    this.refresh();
  }

  private refresh(): void {
    this.all.set(this.read());
  }

  private read(): PaymentAttempt[] {
    return storedNames(NAME)
      .map((name) => readStoredSlice<PaymentAttempt>(name))
      .filter((attempt) => attempt !== undefined)
      .filter(({ mark }) => !this.unkept.has(mark))
      .concat(...this.unkept.values())
      .filter(({ since }) => Math.abs(Date.now() - since) < LONGEST_LIFE);
  }
}
