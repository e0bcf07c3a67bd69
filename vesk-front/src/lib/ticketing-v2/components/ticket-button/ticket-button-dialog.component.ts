import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { closeOnStepBack } from '@qor/dialog/dialog-location';
import { TicketRemoteData } from '../../models/ticket-remote-data';
import { TicketSettings } from '../../models/ticket-settings';
import { TicketFormWorkflowComponent } from '../ticket-form-workflow/ticket-form-workflow.component';

export interface TicketButtonDialogData extends TicketSettings {
  ticketRemoteData: TicketRemoteData;
}

/** The dialog for a new request in the app. */
@Component({
  selector: 'zel-ticket-button-dialog',
  imports: [MatIcon, MatIconButton, TicketFormWorkflowComponent],
  template: `
    @if (!workflow()?.isSaving()) {
      <button
        class="vesk-dialog-close"
        matIconButton
        type="button"
        aria-label="Chiudi"
        (click)="dialogRef.close()"
      >
        <mat-icon fontSet="material-icons-round">close</mat-icon>
      </button>
    }
    <zel-ticket-form-workflow [settings]="data" [ticketRemoteData]="data.ticketRemoteData" />
  `,
  styles: `
    :host {
      display: contents;
    }

    // Above the title, which would cover it.
    .vesk-dialog-close {
      z-index: 1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketButtonDialogComponent {
  protected readonly data = inject<TicketButtonDialogData>(MAT_DIALOG_DATA);
  protected readonly dialogRef = inject<MatDialogRef<TicketButtonDialogComponent>>(MatDialogRef);
  protected readonly workflow = viewChild(TicketFormWorkflowComponent);

  constructor() {
    closeOnStepBack(this.dialogRef);
  }
}
