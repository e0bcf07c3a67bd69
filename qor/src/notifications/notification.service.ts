import { signal } from '@angular/core';
import { Observable } from 'rxjs';
import { QorNotificationControl } from './notification-control';

/** In the server's order. What can't be shown leaves an empty entry. */
export type QorNotificationPage = readonly (QorNotificationControl | undefined)[];

class QorNotificationStore {
  private readonly list = signal<QorNotificationControl[]>([]);

  readonly items = this.list.asReadonly();

  /** The function changes the list that it is given. */
  next(change: (list: QorNotificationControl[]) => void): void {
    const list = [...this.list()];
    change(list);
    this.list.set(list);
  }
}

/** Where the notification centre has its notifications from. The app provides its own in this one's place. */
export abstract class QorNotificationService {
  readonly notificationStore = new QorNotificationStore();

  /** Which commands the centre offers, besides those that mark as read. */
  readonly canUnreadAll: boolean = true;
  readonly canRemoveAll: boolean = true;
  readonly canRemove: boolean = true;

  protected constructor(readonly pageSize: number) {}

  /** Puts into the empty list what is there before the first page. */
  abstract initializeNotificationStore(): void;

  /** The page after the notification with this id, or the first. The centre takes the first answer of the stream. */
  abstract getNotificationsPage(from: { id?: string; take: number }): Observable<QorNotificationPage>;
  abstract markAsRead(id: string, markAsRead: boolean): void;
  abstract markAllAsRead(markAsRead: boolean): void;
  abstract remove(id: string): void;
  abstract removeAll(): void;

  /** The id after which the next page begins, whether or not that one can be shown; none after an empty page. */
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
