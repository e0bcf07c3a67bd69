import { ChangeDetectionStrategy, Component, ViewEncapsulation, inject, input } from '@angular/core';
import { withCallContext } from '@qor/http/call-context';
import { QorIconComponent } from '@qor/icon/icon.component';
import { QorNotificationControl } from '@qor/notifications/notification-control';
import { outlivesPage } from '@vesk-common/http/outlives-page';
import { NotificheService } from '@vesk-common/notifiche/services/notifiche.service';
import { VeskTimeAgoPipe } from '@vesk-common/pipes/vesk-time-ago.pipe';
import { PageLocation } from '@vesk-common/utils/page-location.service';

/** A notification in the centre: a link to what it speaks of. */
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
   * The link opens by itself, and may end this page at once. Where it doesn't, since only the part after "#" is new,
   * the page starts anew: it reads that part at its start.
   */
  performAction(click: MouseEvent): void {
    const { href } = click.currentTarget as HTMLAnchorElement;
    const opensHere = isFollowedHere(click);
    const read$ = this.notifiche.updateNotificheWebReadStatus(this.notice()!._config.id, true);
    withCallContext(outlivesPage(), read$).subscribe({
      next: () => opensHere && this.page.assign(href),
      error: () => {},
    });
  }
}

/** Not in another tab or window, and not by a link inside the text. */
function isFollowedHere({ ctrlKey, metaKey, shiftKey, target, currentTarget }: MouseEvent): boolean {
  return !ctrlKey && !metaKey && !shiftKey && (target as Element).closest('a') === currentTarget;
}
