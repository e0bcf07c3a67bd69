/*
 * Shows how far the sending of an email has got and lets the customer go on without waiting for
 * it. The parent passes the request in, and the template reads its state: the title claims success
 * only in the state "done", and the sentence about the instructions disappears after a failure,
 * when the state line explains what happened.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogModule } from '@angular/material/dialog';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';

/** Tells the customer that the link in an email can be opened later. */
@Component({
  selector: 'zelk-confirmation-email-sent',
  imports: [MatButton, MatDialogModule, SendStateComponent],
  template: `
    @let title =
      sent().state() === 'done' ? 'Ti abbiamo inviato una email!' : 'Conferma il tuo indirizzo email';
    <h2 mat-dialog-title>{{ title }}</h2>
    <mat-dialog-content>
      <zel-send-state
        line
        refusal="Non siamo riusciti a inviarti l'email con le istruzioni per confermare il tuo indirizzo."
        unknown="l'email con le istruzioni per confermare il tuo indirizzo è partita."
        [of]="sent()"
      />
      <p aria-live="polite">
        @if (!sent().hasFailed()) {
          Per confermare il tuo indirizzo email,
          {{ sent().isRunning() ? 'ti stiamo inviando' : 'ti abbiamo inviato' }} una email con le istruzioni.
        }
        Puoi farlo più tardi, ma sarà necessario per completare il tuo contratto.
      </p>
    </mat-dialog-content>
    <mat-dialog-actions align="end">
      <button matButton="filled" type="button" (click)="done.emit(true)">Continua</button>
    </mat-dialog-actions>
  `,
  styleUrl: '../phase.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmationEmailSentComponent {
  /** The request that sends the email. */
  readonly sent = input.required<Sending>();
  /**
   * Emits on a press in whatever state the request is, so true means that the customer goes on,
   * not that the email has left.
   */
  readonly done = output<true>();
}
