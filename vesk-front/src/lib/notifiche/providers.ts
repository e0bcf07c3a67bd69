import { QorNotificationService } from '@qor/notifications/notification.service';
import { VeskNotificationService } from './services/vesk-notification.service';

/** Separate from the widgets, because the app needs these at its start. */
export const providers = [{ provide: QorNotificationService, useExisting: VeskNotificationService }];
