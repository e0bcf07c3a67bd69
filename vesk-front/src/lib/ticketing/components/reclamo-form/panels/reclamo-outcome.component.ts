import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ErrorFeebackIconComponent } from '@vesk-common/feedback/components/error-feedback-icon/error-feedback-icon.component';
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { TicketLinks } from '../../../models/reclamo-form.models';
import { SAVE_SUCCESS } from '../reclamo-submission';

/** How a request ended that was sent from a dialog, and the ways on. */
@Component({
  selector: 'zel-reclamo-outcome',
  imports: [ErrorFeebackIconComponent, MatButton, SuccessFeebackIconComponent],
  template: `
    @if (failure(); as failure) {
      <zel-error-feedback-icon [header]="failure.header" [message]="failure.message" />
      <button matButton="filled" type="button" (click)="retry.emit()">RIPROVA</button>
    } @else {
      <zel-success-feedback-icon [header]="success.header" [message]="success.message" />
      @if (links().baseSingoloReclamo; as link) {
        <a matButton="filled" [href]="link">VISUALIZZA</a>
      }
      @if (links().storicoReclami; as link) {
        <a matButton [href]="link" (click)="leave.emit()">VAI ALLO STORICO</a>
      }
      <button matButton type="button" (click)="leave.emit()">CHIUDI</button>
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: 12px;
      margin-block: auto;
    }
  `,
  host: { role: 'alert' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoOutcomeComponent {
  /** None once it was sent. */
  readonly failure = input.required<FeedbackDialogData | null>();
  readonly links = input.required<TicketLinks>();
  readonly leave = output();
  readonly retry = output();

  protected readonly success = SAVE_SUCCESS;
}
