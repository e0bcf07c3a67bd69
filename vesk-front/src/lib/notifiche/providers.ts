import { QorNotificationService } from '@qor/notifications/notification.service';
import { VeskNotificationService } from './services/vesk-notification.service';

/** Apart from the widgets: these belong to the app's start. */
export const providers = [{ provide: QorNotificationService, useExisting: VeskNotificationService }];
