/*
 * Shows the store's list and offers commands that act on all of it. It keeps no notifications or
 * paging state of its own: both come from injected objects that outlive it, and the commands go
 * straight to the service.
 */
import { A11yModule } from '@angular/cdk/a11y';
import { AsyncPipe, NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, ViewEncapsulation, inject, output } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { QorNotificationPages } from './notification-pages';
import { QorNotificationTemplateService } from './notification-template.service';
import { QorNotificationService } from './notification.service';

/** The content of an open notification centre. Its styles also apply to the components that draw the notifications. */
@Component({
  selector: 'qor-notification-panel',
  imports: [A11yModule, AsyncPipe, MatButton, MatIcon, MatIconButton, NgComponentOutlet],
  templateUrl: './notification-panel.component.html',
  styleUrl: './notification-panel.component.scss',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorNotificationPanelComponent {
  /**
   * The panel can't close itself. The centre listens to this and resets its open flag.
   */
  readonly closed = output<void>();

  /**
   * Must stay above `items` and `commands`, whose initializers read it.
   */
  protected readonly service = inject(QorNotificationService);
  protected readonly templates = inject(QorNotificationTemplateService);
  /**
   * The centre's instance, so loaded pages are still there when the panel is opened again, and
   * closing it doesn't cancel a request.
   */
  protected readonly pages = inject(QorNotificationPages);
  protected readonly items = this.service.notificationStore.items;

  /** For all notifications at once. */
  protected readonly commands = [
    {
      label: 'Segna tutte come lette',
      icon: 'done_all',
      isOffered: true,
      run: () => this.service.markAllAsRead(true),
    },
    {
      label: 'Segna tutte come da leggere',
      icon: 'remove_done',
      isOffered: this.service.canUnreadAll,
      run: () => this.service.markAllAsRead(false),
    },
    {
      label: 'Elimina tutte',
      icon: 'delete_sweep',
      isOffered: this.service.canRemoveAll,
      run: () => this.service.removeAll(),
    },
  ].filter(({ isOffered }) => isOffered);
}
