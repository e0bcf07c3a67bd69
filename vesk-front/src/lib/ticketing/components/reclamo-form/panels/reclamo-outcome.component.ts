import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { OutcomeMarkComponent } from '@vesk-common/feedback/components/outcome-mark/outcome-mark.component';
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { TicketLinks } from '@vesk-front/requests/models/reclamo-form.models';

/** How a request ended that was sent from a dialog, and the ways on. */
@Component({
  selector: 'zel-reclamo-outcome',
  imports: [MatButton, OutcomeMarkComponent],
  template: `
    <zel-outcome-mark [of]="outcome()" />
    @if (outcome().mark !== 'success') {
      <button matButton="filled" type="button" (click)="retry.emit()">
        {{ canRetry() ? 'RIPROVA' : 'MOSTRA LA RICHIESTA' }}
      </button>
    } @else {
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
  readonly outcome = input.required<FeedbackDialogData>();
  readonly links = input.required<TicketLinks>();
  /** Otherwise it can only be read. */
  readonly canRetry = input.required<boolean>();
  readonly leave = output();
  readonly retry = output();
}
