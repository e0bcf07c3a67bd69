/*
 * Exports the notification centre as the one widget here.
 */
import { NotificheComponent } from './components/notifiche/notifiche.component';

export const widgets = [NotificheComponent];
