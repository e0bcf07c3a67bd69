import { ChangeDetectionStrategy, Component, ViewEncapsulation } from '@angular/core';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { QorNotificationCenterComponent } from '@qor/notifications/notification-center.component';

/** The notification centre for the header of a web page. */
@Component({
  selector: 'zel-notifiche, [zel-notifiche]',
  imports: [QorNotificationCenterComponent],
  template: `<qor-notification-center mat-icon-button qorHeaderUtil />`,
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificheComponent extends ReactiveComponent {}
