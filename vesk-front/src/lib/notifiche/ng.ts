import { VeskNotificationItemComponent } from './components/notification-item/notification-item.component';
import { NotificheComponent } from './components/notifiche/notifiche.component';

export const widgets = [NotificheComponent];
export const declarations = [VeskNotificationItemComponent];
export { providers } from './providers';
