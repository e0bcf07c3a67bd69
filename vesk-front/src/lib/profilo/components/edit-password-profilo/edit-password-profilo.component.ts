import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { map } from 'rxjs';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { staysOpen } from '@qor/dialog/stays-open';
import { getFingerprint } from '@vesk-common/utils/fingerprint';
import { PasswordChangeErrors, passwordErrorsHandler } from '../../models/password-errors';
import { UserService } from '../../services/user.service';
import { NewPasswordDialogComponent } from '../new-password-form/new-password-dialog.component';
import { NewPasswordFieldsComponent } from '../new-password-form/new-password-fields.component';
import { NewPasswordForm } from '../new-password-form/new-password-form';

/** Replaces the password of the signed-in user, who stays signed in. */
@Component({
  selector: 'zel-edit-password-profilo, [zel-edit-password-profilo]',
  imports: [
    DaloErrorMessageDirective,
    MatButton,
    MatFormFieldModule,
    MatInput,
    NewPasswordDialogComponent,
    NewPasswordFieldsComponent,
    ReactiveFormsModule,
  ],
  template: `
    @let controls = passwordProfiloForm.controls;
    <zel-new-password-dialog
      header="Modifica password"
      submitText="Modifica"
      busyText="…Sto modificando la password"
      [form]="this"
      (submitted)="submit()"
    >
      <mat-form-field hideRequiredMarker>
        <mat-label>Password attuale</mat-label>
        <input
          matInput
          type="password"
          placeholder="Password attuale"
          autocomplete="current-password"
          [formControl]="controls.current_password"
        />
        <mat-error
          daloErrorMessage
          [field]="controls.current_password"
          textRequired="Inserisci la tua attuale password"
          textGeneric="La password non è valida"
        />
      </mat-form-field>
      <zel-new-password-fields
        textRequired="Inserisci la nuova password"
        confirmationLabel="Conferma nuova password"
        [password]="controls.new_password"
        [confirmation]="controls.new_confermapassword"
      />
      <button matButton type="button" (click)="close()">Annulla</button>
    </zel-new-password-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditPasswordProfiloComponent extends NewPasswordForm {
  protected readonly passwordProfiloForm = new FormGroup({
    current_password: new FormControl<string | null>(null, Validators.required),
    new_password: this.password,
    new_confermapassword: this.confirmationOf('new_password'),
  });

  private readonly dialogRef = inject(MatDialogRef);
  private readonly user = inject(UserService);

  submit(): void {
    const { current_password, new_password } = this.passwordProfiloForm.controls;
    this.send(
      this.passwordProfiloForm,
      () =>
        this.user
          .updatePassword({
            username: null,
            fingerprint: getFingerprint(),
            password: current_password.value ?? '',
            password_new: new_password.value ?? '',
          })
          .pipe(
            staysOpen(this.dialogRef),
            map(() => true),
          ),
      (errors?: PasswordChangeErrors) =>
        passwordErrorsHandler(errors, new_password, this.maybeChanged() ? undefined : current_password),
    );
  }

  close(): void {
    this.dialogRef.close();
  }
}
