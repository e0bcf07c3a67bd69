/*
 * Lets the customer report that the link was opened and asks the server whether that is so. Two
 * requests are shown side by side: the parent's sending of the email and this component's own
 * check. The phase ends through done when the server no longer asks for the confirmation, or with
 * the whole dialog when the customer goes back.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { getStore } from '../../stores/adesione-store/adesione.selectors';

/** Waits until the customer has opened the link in the email. */
@Component({
  selector: 'zelk-email-confirm',
  imports: [MatButton, MatDialogModule, SendStateComponent],
  template: `
    <h2 mat-dialog-title>Verifica il tuo indirizzo email</h2>
    <mat-dialog-content>
      @if (!sent().hasFailed()) {
        <p aria-live="polite">
          Per confermare il tuo indirizzo email,
          {{ sent().isRunning() ? 'ti stiamo inviando' : 'ti abbiamo inviato' }} una email con le istruzioni.
        </p>
      }
      <zel-send-state
        line
        refusal="Non siamo riusciti a inviarti l'email con le istruzioni. Torna indietro e prosegui di nuovo."
        unknown="l'email con le istruzioni è partita. Se non la ricevi, torna indietro e prosegui di nuovo."
        [of]="sent()"
      />
      <zel-send-state
        line
        refusal="Non siamo riusciti a verificare il tuo indirizzo. Riprova."
        unknown="il tuo indirizzo è confermato. Riprova."
        [of]="sending"
      />
    </mat-dialog-content>
    <mat-dialog-actions>
      <button matButton type="button" (click)="closeDialog()">Torna indietro</button>
      <button
        matButton="filled"
        type="button"
        disabledInteractive
        [disabled]="sending.isRunning()"
        (click)="afterValidation()"
      >
        {{ sending.isRunning() ? 'Sto verificando…' : 'Ho seguito le istruzioni' }}
      </button>
    </mat-dialog-actions>
  `,
  styleUrl: '../phase.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailConfirmComponent {
  /** The request that sends the email. It stays idle if the customer already has one. */
  readonly sent = input.required<Sending>();
  /**
   * Emits when the server has reported the address as confirmed, not on the press itself.
   */
  readonly done = output<true>();

  /**
   * Kept apart from sent because either request can fail without the other, and each has its own
   * line of text.
   */
  protected readonly sending = new Sending();

  private readonly dialogRef = inject(MatDialogRef);
  private readonly repository = inject(AdesioneRepository);
  private readonly state = inject(Store).selectSignal(getStore);

  /** Asks the server whether the address is confirmed now. */
  afterValidation(): void {
    // Needs a loaded offer: config is null-asserted below, so opening this phase without one would
    // throw on the press.
    const { config, extraModel } = this.state();
    this.sending.run(this.repository.getValidationActions(extraModel.IdStage, config!.adesione.idAdesione), {
      // A true confirmEmail means still to be confirmed: nothing is emitted, and the button can be
      // pressed again. With false, done fires.
      done: ({ toContinue }) => toContinue.confirmEmail || this.done.emit(true),
    });
  }

  closeDialog(): void {
    // Cancels the check first, so that a late answer cannot emit done after the customer has left.
    // The request for the email belongs to the parent and is left alone.
    this.sending.cancel();
    this.dialogRef.close();
  }
}
