/*
 * Ties a bell button and an overlay to one open flag. The pages object provided here belongs to
 * this component, and the panel in the overlay injects the same one, so both see the same paging
 * state. The notifications themselves are in the service's store, and the bell counts them from
 * there.
 */
import { CdkConnectedOverlay, CdkOverlayOrigin, ConnectedPosition } from '@angular/cdk/overlay';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { QorNotificationPages } from './notification-pages';
import { QorNotificationPanelComponent } from './notification-panel.component';
import { QorNotificationService } from './notification.service';

/** A bell for the header of a page. It counts what is unread, and opens the list of notifications. */
@Component({
  selector: 'qor-notification-center',
  imports: [CdkConnectedOverlay, CdkOverlayOrigin, MatIcon, MatIconButton, QorNotificationPanelComponent],
  template: `
    <button
      #bell="cdkOverlayOrigin"
      matIconButton
      cdkOverlayOrigin
      type="button"
      aria-haspopup="dialog"
      [attr.aria-expanded]="isOpen()"
      [attr.aria-label]="unread() ? 'Notifiche, ' + unread() + ' da leggere' : 'Notifiche'"
      (click)="isOpen.set(true)"
    >
      <mat-icon fontSet="material-icons-round">notifications</mat-icon>
      @if (unread()) {
        <span class="unread">{{ unread() }}</span>
      }
    </button>
    <ng-template
      cdkConnectedOverlay
      cdkConnectedOverlayHasBackdrop
      cdkConnectedOverlayBackdropClass="cdk-overlay-transparent-backdrop"
      cdkConnectedOverlayPush
      [cdkConnectedOverlayOrigin]="bell"
      [cdkConnectedOverlayOpen]="isOpen()"
      [cdkConnectedOverlayPositions]="positions"
      [cdkConnectedOverlayViewportMargin]="8"
      (backdropClick)="isOpen.set(false)"
      (detach)="isOpen.set(false)"
    >
      <qor-notification-panel (closed)="isOpen.set(false)" />
    </ng-template>
  `,
  styleUrl: './notification-center.component.scss',
  providers: [QorNotificationPages],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorNotificationCenterComponent {
  /**
   * Injecting it creates it, which empties the store and asks for the first page. So the bell can
   * show a count before the panel has ever been opened.
   */
  private readonly pages = inject(QorNotificationPages);
  private readonly service = inject(QorNotificationService);
  private readonly items = this.service.notificationStore.items;

  /**
   * Detaching must reset this too: if it stayed true, the next click on the bell would change
   * nothing and the panel wouldn't open again.
   */
  protected readonly isOpen = signal(false);
  /**
   * Tried in order: right edges aligned, then left edges, 4 pixels below the bell.
   */
  protected readonly positions: ConnectedPosition[] = [
    { originX: 'end', originY: 'bottom', overlayX: 'end', overlayY: 'top', offsetY: 4 },
    { originX: 'start', originY: 'bottom', overlayX: 'start', overlayY: 'top', offsetY: 4 },
  ];

  /** Counts the loaded notifications. "+" means that further pages may have more. */
  protected readonly unread = computed(() => {
    // Zero stays the number 0, which hides the badge even if more pages may follow. Two unread
    // ones with more to come give "2+".
    const unread = this.items().filter(({ _config }) => !_config.isRead).length;
    return unread && `${unread}${this.pages.hasMore() ? '+' : ''}`;
  });
}
