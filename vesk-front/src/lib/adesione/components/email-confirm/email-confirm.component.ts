import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { finalize } from 'rxjs';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { getStore } from '../../stores/adesione-store/adesione.selectors';

/** Waits until the customer has opened the link that was sent to the address in the contract. */
@Component({
  selector: 'zelk-email-confirm',
  imports: [MatButton, MatDialogModule],
  template: `
    <h2 mat-dialog-title>Verifica il tuo indirizzo email</h2>
    <mat-dialog-content>
      <p aria-live="polite">
        @if (isUnsure()) {
          Non sappiamo se l'email con le istruzioni è partita. Se non la ricevi, torna indietro e prosegui di
          nuovo.
        } @else {
          Per confermare il tuo indirizzo email, ti abbiamo inviato una email con le istruzioni.
        }
      </p>
    </mat-dialog-content>
    <mat-dialog-actions>
      <button matButton type="button" (click)="closeDialog()">Torna indietro</button>
      <button
        matButton="filled"
        type="button"
        disabledInteractive
        [disabled]="isCheckingEmail()"
        (click)="afterValidation()"
      >
        {{ isCheckingEmail() ? 'Sto verificando…' : 'Ho seguito le istruzioni' }}
      </button>
    </mat-dialog-actions>
  `,
  styleUrl: '../phase.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailConfirmComponent {
  /** Nobody knows whether the email has left. */
  readonly isUnsure = input(false);
  readonly done = output<true>();

  protected readonly isCheckingEmail = signal(false);

  private readonly dialogRef = inject(MatDialogRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly repository = inject(AdesioneRepository);
  private readonly state = inject(Store).selectSignal(getStore);

  /** Asks the server whether it knows the address as confirmed now. */
  afterValidation(): void {
    if (this.isCheckingEmail()) {
      return;
    }
    const { config, extraModel } = this.state();
    this.isCheckingEmail.set(true);
    this.repository
      .getValidationActions(extraModel.IdStage, config!.adesione.idAdesione)
      .pipe(
        takeUntilDestroyed(this.destroyRef),
        finalize(() => this.isCheckingEmail.set(false)),
      )
      .subscribe({
        next: ({ toContinue }) => toContinue.confirmEmail || this.done.emit(true),
        // The button is there again.
        error: () => {},
      });
  }

  closeDialog(): void {
    this.dialogRef.close();
  }
}
