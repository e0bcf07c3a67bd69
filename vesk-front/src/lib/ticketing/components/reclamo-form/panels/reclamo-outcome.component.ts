/*
 * Shows how a try to send a request ended and offers the ways on that suit this end. The component
 * keeps no state and carries nothing out: its buttons only emit events, and the parent acts on
 * them.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { OutcomeMarkComponent } from '@vesk-common/feedback/components/outcome-mark/outcome-mark.component';
import { TicketLinks } from '@vesk-front/requests/models/reclamo-form.models';
import { RequestOutcome } from '@vesk-front/requests/request-outcome';

/** The outcome of a try to send a request, with links and buttons to go on. */
@Component({
  selector: 'zel-reclamo-outcome',
  imports: [MatButton, OutcomeMarkComponent],
  template: `
    <zel-outcome-mark [of]="outcome()" />
    @switch (outcome().end) {
      @case ('sent') {
        @if (links().baseSingoloReclamo; as link) {
          <a matButton="filled" [href]="link">VISUALIZZA</a>
        }
        @if (links().storicoReclami; as link) {
          <a matButton [href]="link" (click)="leave.emit()">VAI ALLO STORICO</a>
        }
        @if (asModal()) {
          <button matButton type="button" (click)="leave.emit()">CHIUDI</button>
        }
      }
      @case ('alreadySent')
      @case ('gone') {
        <button matButton="filled" type="button" (click)="beginAnew.emit()">NUOVA RICHIESTA</button>
        <button matButton type="button" (click)="discard.emit()">ELIMINA</button>
      }
      @default {
        <button matButton="filled" type="button" (click)="retry.emit()">RIPROVA</button>
      }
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
  /**
   * Its end picks the buttons: 'alreadySent' and 'gone' share theirs, and an end without a case of
   * its own gets "RIPROVA".
   */
  readonly outcome = input.required<RequestOutcome>();
  /**
   * Read only after a successful sending. A link without an address is left out.
   */
  readonly links = input.required<TicketLinks>();
  /**
   * Adds "CHIUDI" after a successful sending; on a page there is nothing to close.
   */
  readonly asModal = input.required<boolean>();
  /**
   * Comes from "CHIUDI" and from the link to the history, which the browser follows as well.
   * "VISUALIZZA" is a plain link and emits nothing.
   */
  readonly leave = output();
  /** Shows the form again. */
  readonly retry = output();
  /** Begins a new request with the same content. */
  readonly beginAnew = output();
  /**
   * Offered only beside "NUOVA RICHIESTA", when the request was already sent or is gone.
   */
  readonly discard = output();
}
