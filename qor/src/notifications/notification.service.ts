import { signal } from '@angular/core';
import { Observable } from 'rxjs';
import { QorNotificationControl } from './notification-control';

/** Notifications in the server's order. Those that can't be shown are undefined. */
export type QorNotificationPage = readonly (QorNotificationControl | undefined)[];

class QorNotificationStore {
  private readonly list = signal<QorNotificationControl[]>([]);

  readonly items = this.list.asReadonly();

  /** `change` modifies a copy of the list. */
  next(change: (list: QorNotificationControl[]) => void): void {
    const list = [...this.list()];
    change(list);
    this.list.set(list);
  }
}

/** The source of the centre's notifications. The app provides a subclass. */
export abstract class QorNotificationService {
  readonly notificationStore = new QorNotificationStore();

  /** Which commands the centre offers, besides those that mark as read. */
  readonly canUnreadAll: boolean = true;
  readonly canRemoveAll: boolean = true;
  readonly canRemove: boolean = true;

  protected constructor(readonly pageSize: number) {}

  /** Adds the notifications that are known before the first page. */
  abstract initializeNotificationStore(): void;

  /** The page after the notification with this id, or the first. The centre takes the first answer of the stream. */
  abstract getNotificationsPage(from: { id?: string; take: number }): Observable<QorNotificationPage>;
  abstract markAsRead(id: string, markAsRead: boolean): void;
  abstract markAllAsRead(markAsRead: boolean): void;
  abstract remove(id: string): void;
  abstract removeAll(): void;

  /** The id after which the next page begins, also if that notification can't be shown. Undefined for the last page. */
  abstract endOf(page: QorNotificationPage): string | undefined;

  protected markAsReadCallback(
    list: readonly QorNotificationControl[],
    id: string,
    markAsRead: boolean,
  ): void {
    const found = list.find(({ _config }) => _config.id === id);
    if (found) {
      found._config.isRead = markAsRead;
    }
  }
}
