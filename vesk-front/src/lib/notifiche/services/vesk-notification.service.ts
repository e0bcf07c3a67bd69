import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, map, of, switchMap } from 'rxjs';
import { QorNotificationControl } from '@qor/notifications/notification-control';
import { QorNotificationPage, QorNotificationService } from '@qor/notifications/notification.service';
import { LoadConfig } from '@vesk-common/config/store/config.actions';
import { ConfigKeys } from '@vesk-common/config/store/config.models';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { NotificaWeb } from '@vesk-common/notifiche/models/notifiche.models';
import { NotificheService } from '@vesk-common/notifiche/services/notifiche.service';
import { ensureLoaded } from '@vesk-common/store/operators';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { LinkConfig, configIsValid, getNotificationAction } from './notification-link';

export const VESK_TEMPLATE = 'vesk';

/** Loads the notifications of the signed-in user for the notification centre. */
@Injectable({ providedIn: 'root' })
export class VeskNotificationService extends QorNotificationService {
  override readonly canUnreadAll = false;
  override readonly canRemoveAll = false;
  override readonly canRemove = false;

  private readonly store = inject(Store);
  private readonly notifiche = inject(NotificheService);
  /** The id of the last notification in each full page of the server, which may not be shown itself. */
  private readonly lastIds = new WeakMap<QorNotificationPage, string>();

  constructor() {
    super(10);
  }

  initializeNotificationStore(): void {}

  /** Emits again when session or settings change. After a sign-out the page is empty. */
  getNotificationsPage({ id }: { id?: string }): Observable<QorNotificationPage> {
    const config$ = this.store.select(getConfig);
    return ensureLoaded(config$, () => this.store.dispatch(new LoadConfig())).pipe(
      switchMap((isLoaded) => combineLatest([isLoaded ? config$ : of(null), this.store.select(getAuth)])),
      switchMap(([slice, { user }]) => {
        const config = slice?.config;
        if (!user || !configIsValid(config)) {
          return of([]);
        }
        return this.notifiche
          .getNotificheWeb(id, config.zelNotificationPageSize)
          .pipe(map((notifications) => this.toPage(notifications, config)));
      }),
    );
  }

  endOf(page: QorNotificationPage): string | undefined {
    return this.lastIds.get(page);
  }

  markAsRead(id: string, markAsRead: boolean): void {
    this.send(this.notifiche.updateNotificheWebReadStatus(id, markAsRead));
    this.notificationStore.next((list) => this.markAsReadCallback(list, id, markAsRead));
  }

  markAllAsRead(markAsRead: boolean): void {
    this.send(this.notifiche.bulkUpdateNotificheWebReadStatus(markAsRead));
    this.notificationStore.next((list) => list.forEach(({ _config }) => (_config.isRead = markAsRead)));
  }

  remove(): void {}

  removeAll(): void {}

  /** Returns undefined for a notification without a link. */
  createHistoricizedNotification(
    notification: NotificaWeb,
    config: ConfigKeys,
  ): QorNotificationControl | undefined {
    const action = configIsValid(config) && getNotificationAction(notification, config);
    if (!action || !notification.idNotificaMessage) {
      return undefined;
    }
    return new QorNotificationControl(
      {
        id: String(notification.idNotificaMessage),
        creationDate: notification.dataSchedulazione,
        body: notification.contenuto,
        action,
        icon: 'icon:notifications_active:gray',
        isRead: notification.letta,
        isHistoricized: true,
        templateType: VESK_TEMPLATE,
      },
      this,
    );
  }

  private toPage(notifications: NotificaWeb[], config: LinkConfig): QorNotificationPage {
    const page = notifications.map((one) => this.createHistoricizedNotification(one, config));
    const end = notifications.flatMap(({ idNotificaMessage }) => idNotificaMessage || []).at(-1);
    // A page with fewer notifications than the app has asked for is the last one.
    if (end && notifications.length >= config.zelNotificationPageSize) {
      this.lastIds.set(page, String(end));
    }
    return page;
  }

  /** The list already shows the change. If the call fails, the next page shows the old state again. */
  private send(call: Observable<unknown>): void {
    call.subscribe({ error: () => {} });
  }
}
