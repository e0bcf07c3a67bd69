import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogModule } from '@angular/material/dialog';

/** Tells of a mailed link that may be opened later. */
@Component({
  selector: 'zelk-confirmation-email-sent',
  imports: [MatButton, MatDialogModule],
  template: `
    @let title = isUnsure() ? 'Conferma il tuo indirizzo email' : 'Ti abbiamo inviato una email!';
    <h2 mat-dialog-title>{{ title }}</h2>
    <mat-dialog-content>
      <p aria-live="polite">
        @if (isUnsure()) {
          Non sappiamo se l'email con le istruzioni per confermare il tuo indirizzo è partita.
        } @else {
          Per confermare il tuo indirizzo email, ti abbiamo inviato una email con le istruzioni.
        }
        Puoi farlo più tardi, ma sarà necessario per completare il tuo contratto.
      </p>
    </mat-dialog-content>
    <mat-dialog-actions align="end">
      <button matButton="filled" type="button" (click)="done.emit(true)">Continua</button>
    </mat-dialog-actions>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmationEmailSentComponent {
  /** Nobody knows whether the email has left. */
  readonly isUnsure = input(false);
  readonly done = output<true>();
}
