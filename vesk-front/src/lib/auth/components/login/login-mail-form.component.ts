import { ChangeDetectionStrategy, Component, OnInit, input, output } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';

/** Asks for the address of a verification mail. */
@Component({
  selector: 'zel-login-mail-form',
  imports: [
    DaloErrorMessageDirective,
    FormRefusalComponent,
    MatButton,
    MatFormFieldModule,
    MatInput,
    ReactiveFormsModule,
  ],
  template: `
    <form [formGroup]="emailForm" (ngSubmit)="onMailFormSubmit()">
      <h2>INSERISCI IL TUO INDIRIZZO EMAIL</h2>
      <p>Per continuare è necessario inserire e confermare il tuo indirizzo email.</p>
      <mat-form-field hideRequiredMarker>
        <mat-label>Indirizzo email</mat-label>
        <input
          matInput
          type="email"
          formControlName="email"
          placeholder="Indirizzo email"
          autocomplete="email"
          [readonly]="isLoading()"
        />
        <mat-error
          daloErrorMessage
          [field]="emailForm.controls.email"
          textRequired="Inserisci il tuo indirizzo email"
        />
      </mat-form-field>
      @if (message(); as text) {
        <zel-form-refusal>{{ text }}</zel-form-refusal>
      }
      <div class="actions">
        @if (!isLoading()) {
          <button matButton type="button" (click)="canceled.emit()">ANNULLA</button>
        }
        <button matButton="filled" type="submit" disabledInteractive [disabled]="isLoading()">
          {{ isLoading() ? '…INVIO EMAIL' : 'CONTINUA' }}
        </button>
      </div>
    </form>
  `,
  styleUrl: '../login-screen.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginMailFormComponent implements OnInit {
  readonly address = input<string | null>(null);
  readonly isLoading = input(false);
  readonly message = input<string>();
  readonly submitted = output<string>();
  readonly canceled = output<void>();

  protected readonly emailForm = new FormGroup({
    email: new FormControl<string | null>(null, [Validators.email, Validators.required]),
  });

  ngOnInit(): void {
    this.emailForm.setValue({ email: this.address() });
  }

  protected onMailFormSubmit(): void {
    const { email } = this.emailForm.value;
    if (email && this.emailForm.valid && !this.isLoading()) {
      this.submitted.emit(email);
    }
  }
}
