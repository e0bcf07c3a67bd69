/*
 * Turns one `LinkOutcome` into a notice with its buttons. The mark 'success' or 'info' sets the
 * matching flag of the notice, and an outcome without a mark sets neither. "Riprova" appears when
 * `canRetry` is set and just emits `retry`, so the parent must close the dialog and repeat the
 * check. "CHIUDI" closes the dialog from here.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { LinkOutcome } from './link-failure';

/** The content of dialogs that tell the outcome of a mailed link. */
@Component({
  selector: 'zel-link-outcome',
  imports: [MatButton, NoticeComponent],
  template: `
    @let outcome = of();
    <zel-notice
      [succeeded]="outcome.mark === 'success'"
      [unsure]="outcome.mark === 'info'"
      [header]="outcome.header"
      [message]="outcome.message"
    >
      @if (outcome.canRetry) {
        <button matButton="tonal" type="button" (click)="retry.emit()">Riprova</button>
      }
      <button matButton type="button" (click)="dialogRef.close()">CHIUDI</button>
    </zel-notice>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LinkOutcomeComponent {
  readonly of = input.required<LinkOutcome>();
  readonly retry = output();

  /**
   * The injection is not optional, so this component can be created only inside a Material dialog.
   */
  protected readonly dialogRef = inject(MatDialogRef);
}
