import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { QorCountryPicker } from '@qor/phone/country-picker.component';
import { QorPhoneDirective } from '@qor/phone/phone.directive';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { UserService } from '@vesk-front/profilo/services/user.service';

/** Stores a mobile number for the account behind the credentials, which has none or a wrong one. */
@Component({
  selector: 'zel-login-phone-form',
  imports: [
    DaloErrorMessageDirective,
    FormRefusalComponent,
    MatButton,
    MatFormFieldModule,
    MatInput,
    QorCountryPicker,
    QorPhoneDirective,
    ReactiveFormsModule,
  ],
  template: `
    <form [formGroup]="cellulareForm" (ngSubmit)="cellulareFormSubmit()">
      <h2>Inserisci il tuo numero di cellulare</h2>
      <mat-form-field hideRequiredMarker floatLabel="always">
        <mat-label>Cellulare</mat-label>
        <qor-country-picker matPrefix #country />
        <input matInput type="tel" formControlName="cellulare" placeholder="Cellulare" [qorPhone]="country" />
        <mat-error daloErrorMessage [field]="cellulareForm.controls.cellulare" />
      </mat-form-field>
      @if (failed()) {
        <zel-form-refusal>Si è verificato un errore inaspettato.</zel-form-refusal>
      }
      <div class="actions">
        <button matButton type="button" (click)="canceled.emit()">Annulla</button>
        <button matButton="filled" type="submit" [disabled]="cellulareForm.invalid || isLoading()">
          Modifica
        </button>
      </div>
    </form>
  `,
  styleUrl: '../login-screen.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginPhoneFormComponent extends ReactiveComponent {
  readonly credentials = input.required<{ username: string; password: string }>();
  readonly changed = output<void>();
  readonly canceled = output<void>();

  protected readonly isLoading = signal(false);
  protected readonly failed = signal(false);
  protected readonly cellulareForm = new FormGroup({
    cellulare: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });

  private readonly userService = inject(UserService);

  protected cellulareFormSubmit(): void {
    if (this.cellulareForm.invalid || this.isLoading()) {
      return;
    }
    this.isLoading.set(true);
    this.failed.set(false);
    const { username, password } = this.credentials();
    const { cellulare } = this.cellulareForm.getRawValue();
    this.subscribe(
      this.userService.changePhoneNumber(username, password, cellulare),
      () => this.changed.emit(),
      // The number stays as typed, to be sent again.
      () => {
        this.isLoading.set(false);
        this.failed.set(true);
      },
    );
  }
}
