import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { Subscription, take } from 'rxjs';
import { QorNotificationPage, QorNotificationService } from './notification.service';

/** How many pages are asked for without the customer: there may be thousands with nothing to show. */
const AT_ONCE = 5;

/** Fills the list of a notification centre page by page, for as long as the centre stands. */
@Injectable()
export class QorNotificationPages {
  private readonly service = inject(QorNotificationService);

  readonly isLoading = signal(false);
  readonly hasFailed = signal(false);
  readonly hasMore = signal(true);
  /** There are more pages, but only the customer can say whether they are wanted. */
  readonly isPaused = computed(
    () => this.hasMore() && !this.isLoading() && !this.hasFailed() && !this.remaining(),
  );

  private readonly remaining = signal(AT_ONCE);
  /** Where the last page ended. */
  private last?: string;
  private first?: Subscription;
  private further?: Subscription;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.first?.unsubscribe();
      this.further?.unsubscribe();
    });
    this.clear();
    this.service.initializeNotificationStore();
    this.ask();
  }

  /** The customer wants more: asks for the next page, or once more for the one that failed. */
  load(): void {
    this.resume();
    this.ask();
  }

  /** Goes on by itself where a page brought too little, for a while. */
  goOn(): void {
    if (!this.hasFailed() && this.remaining()) {
      this.ask();
    }
  }

  resume(): void {
    this.remaining.set(AT_ONCE);
  }

  private ask(): void {
    if (this.isLoading() || !this.hasMore()) {
      return;
    }
    this.remaining.update((count) => count - 1);
    this.isLoading.set(true);
    this.hasFailed.set(false);
    const page$ = this.service.getNotificationsPage({ id: this.last, take: this.service.pageSize });
    if (this.last) {
      this.further = page$.pipe(take(1)).subscribe({
        next: (page) => this.add(page),
        error: () => this.fail(),
      });
      return;
    }
    this.first = page$.subscribe({
      next: (page) => {
        this.further?.unsubscribe();
        this.clear();
        this.add(page);
      },
      error: () => {
        this.further?.unsubscribe();
        this.clear();
        this.fail();
      },
    });
  }

  private add(page: QorNotificationPage): void {
    const end = this.service.endOf(page);
    this.hasMore.set(end !== undefined && end !== this.last);
    this.last = end;
    this.service.notificationStore.next((list) => {
      const known = new Set(list.map(({ _config }) => _config.id));
      list.push(...page.filter((item) => item !== undefined).filter(({ _config }) => !known.has(_config.id)));
    });
    this.hasFailed.set(false);
    this.isLoading.set(false);
  }

  private fail(): void {
    this.hasMore.set(true);
    this.hasFailed.set(true);
    this.isLoading.set(false);
  }

  /** What was there may be somebody else's. */
  private clear(): void {
    this.last = undefined;
    this.resume();
    this.service.notificationStore.next((list) => list.splice(0));
  }
}
