import { ChangeDetectionStrategy, Component, ViewEncapsulation, inject, input } from '@angular/core';
import { RequestOptions } from '@qor/http/http-client-base';
import { QorIconComponent } from '@qor/icon/icon.component';
import { QorNotificationControl } from '@qor/notifications/notification-control';
import { outlivesPage } from '@vesk-common/http/outlives-page';
import { NotificheService } from '@vesk-common/notifiche/services/notifiche.service';
import { VeskTimeAgoPipe } from '@vesk-common/pipes/vesk-time-ago.pipe';
import { PageLocation } from '@vesk-common/page/page-location.service';

/** A notification in the notification centre, with its link. */
@Component({
  selector: 'zel-notification-item',
  imports: [QorIconComponent, VeskTimeAgoPipe],
  template: `
    @if (notice()?._config; as config) {
      <a class="qor-notice" [href]="config.action" (click)="performAction($event)">
        <qor-icon [icon]="config.icon" />
        <div>
          <div [innerHTML]="config.body"></div>
          <small>{{ config.creationDate | veskTimeAgo }}</small>
        </div>
      </a>
    }
  `,
  host: { class: 'zel-notification-item' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VeskNotificationItemComponent {
  readonly notice = input<QorNotificationControl>();

  private readonly notifiche = inject(NotificheService);
  private readonly page = inject(PageLocation);

  /**
   * Tells the server that the notification was read, then opens the link, also after a failure. The page waits for a
   * new access token, because an interrupted renewal would end the session.
   */
  performAction(click: MouseEvent): void {
    // The clicked link may also be one in the text of the notification.
    const { href, target } = (click.target as Element).closest('a')!;
    const tellRead = (options?: Pick<RequestOptions, 'context'>) =>
      this.notifiche.updateNotificheWebReadStatus(this.notice()!._config.id, true, options);
    if (click.ctrlKey || click.metaKey || click.shiftKey || target === '_blank') {
      tellRead().subscribe({ error: () => {} });
      return;
    }
    click.preventDefault();
    const open = () => this.page.assign(href);
    tellRead({ context: outlivesPage() }).subscribe({ complete: open, error: open });
  }
}
