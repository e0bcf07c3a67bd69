/*
 * Opens a CDK dialog that is placed like a dropdown instead of in the middle of the screen. The
 * service passes the text as the dialog's data, and the component injects it from there.
 */
import { DIALOG_DATA, Dialog } from '@angular/cdk/dialog';
import { Overlay } from '@angular/cdk/overlay';
import { ChangeDetectionStrategy, Component, Injectable, inject } from '@angular/core';

@Component({
  selector: 'qor-popup',
  template: '{{ text }}',
  styles: `
    :host {
      display: block;
      max-width: min(320px, 100vw - 48px);
      padding: 16px;
      border-radius: 16px;
      background: var(--mat-sys-inverse-surface);
      color: var(--mat-sys-inverse-on-surface);
      font: var(--mat-sys-body-medium);
      overflow-wrap: anywhere;
      white-space: pre-line;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class QorPopup {
  protected readonly text = inject<string>(DIALOG_DATA);
}

/** Shows a text beside the button that was pressed. A tap anywhere closes it. */
@Injectable({ providedIn: 'root' })
export class QorPopupService {
  private readonly dialog = inject(Dialog);
  private readonly overlay = inject(Overlay);

  /**
   * Call this directly in the event's handler: the browser clears currentTarget once the event has
   * been dispatched, for example after an await.
   */
  open(text: string, { currentTarget }: Event): void {
    const beside = this.overlay
      .position()
      .flexibleConnectedTo(currentTarget as HTMLElement)
      .withPositions([
        { originX: 'start', originY: 'bottom', overlayX: 'start', overlayY: 'top' },
        { originX: 'start', originY: 'top', overlayX: 'start', overlayY: 'bottom' },
      ])
      .withViewportMargin(8)
      .withPush();
    // The backdrop catches the outside tap without dimming the page. The focus goes to the dialog
    // itself, because the popup has no control to take it.
    this.dialog.open(QorPopup, {
      data: text,
      ariaLabel: text,
      autoFocus: 'dialog',
      backdropClass: 'cdk-overlay-transparent-backdrop',
      positionStrategy: beside,
    });
  }
}
