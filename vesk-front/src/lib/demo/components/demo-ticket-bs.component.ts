/*
 * Shows a button that opens the sample dialog and ignores how it was closed.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { DemoTicketBSDialogComponent } from './demo-ticket-bs-dialog.component';

/** A sample request. Nothing is sent. */
@Component({
  selector: 'zel-demo-ticket-bs, [zel-demo-ticket-bs]',
  imports: [MatButton],
  template: `
    <button matButton="filled" type="button" (click)="openTicketDialog()">
      {{ buttonText() || 'Modifica modalità invio fatture' }}
    </button>
  `,
  styles: ':host { display: block; text-align: center }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DemoTicketBSComponent {
  /**
   * An empty text also gives the default label, because the template uses || and not ??.
   */
  readonly buttonText = input<string>();

  private readonly dialog = inject(MatDialog);

  /**
   * Each call opens a new dialog, which gets its own MatDialogRef to close itself.
   */
  openTicketDialog(): void {
    this.dialog.open(DemoTicketBSDialogComponent, { width: '500px' });
  }
}
