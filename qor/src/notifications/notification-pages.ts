import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { take } from 'rxjs';
import { QorNotificationPage, QorNotificationService } from './notification.service';

/** The list of a notification centre: its first page, and a further one each time the customer asks for it. */
@Injectable()
export class QorNotificationPages {
  private readonly service = inject(QorNotificationService);
  private readonly destroyRef = inject(DestroyRef);

  readonly isLoading = signal(false);
  readonly hasFailed = signal(false);
  readonly hasMore = signal(true);

  /** The id after which the next page begins. */
  private last?: string;

  constructor() {
    this.service.notificationStore.next((list) => list.splice(0));
    this.service.initializeNotificationStore();
    this.load();
  }

  /** Asks for the next page, or again for the one that failed. */
  load(): void {
    if (this.isLoading()) {
      return;
    }
    this.isLoading.set(true);
    this.hasFailed.set(false);
    this.service
      .getNotificationsPage({ id: this.last, take: this.service.pageSize })
      .pipe(take(1), takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (page) => this.add(page),
        error: () => {
          this.isLoading.set(false);
          this.hasFailed.set(true);
        },
      });
  }

  private add(page: QorNotificationPage): void {
    const end = this.service.endOf(page);
    this.hasMore.set(end !== undefined && end !== this.last);
    this.last = end;
    let hasNew = false;
    this.service.notificationStore.next((list) => {
      const known = new Set(list.map(({ _config }) => _config.id));
      const added = page.filter((item) => item !== undefined).filter(({ _config }) => !known.has(_config.id));
      hasNew = added.length > 0;
      list.push(...added);
    });
    this.isLoading.set(false);
    // A page may hold only notifications that the centre doesn't show.
    if (!hasNew && this.hasMore()) {
      this.load();
    }
  }
}
