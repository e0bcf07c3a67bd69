/*
 * Asks for the current password and, twice, for a new one, and sends the change to the server. The
 * inherited `NewPasswordForm` provides the control for the new password, its confirmation and the
 * sending state; this class adds the current password, the request and the assignment of server
 * errors to fields. The component passes itself to the shared dialog component, which wraps the
 * fields declared here.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { QorFormGroup } from '@qor/forms/form-group';
import { getFingerprint } from '@vesk-common/auth/fingerprint';
import { getAuth } from '@vesk-common/auth/session-selectors';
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
    @let controls = form.controls;
    <zel-new-password-dialog
      header="Modifica password"
      submitText="Modifica"
      busyText="…Sto modificando la password"
      [form]="this"
    >
      <!-- Tells the browser's password manager whose password it is. Styles of some sites override "hidden". -->
      <input
        style="display: none"
        type="text"
        autocomplete="username"
        [value]="auth().user?.username ?? ''"
      />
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
  /**
   * The inherited members can be used here because the fields of a base class are initialised
   * before those of its subclass. `confirmationOf` is given the key of a control in this group, so
   * the key and that text must be renamed together.
   */
  readonly form = new QorFormGroup({
    current_password: new FormControl<string | null>(null, Validators.required),
    new_password: this.password,
    new_confermapassword: this.confirmationOf('new_password'),
  });

  /**
   * A signal, so the hidden user name in the template follows the session. Without a user that
   * input is empty.
   */
  protected readonly auth = inject(Store).selectSignal(getAuth);
  private readonly dialogRef = inject(MatDialogRef);
  private readonly user = inject(UserService);

  /**
   * Serves the cancel button and gives the opener no result.
   */
  close(): void {
    this.dialogRef.close();
  }

  /**
   * The confirmation is not part of the request; it matters only within the form. The fallback to
   * '' satisfies the string type: with a null current password the form is invalid, because that
   * control is required.
   */
  protected change(): Observable<unknown> {
    const { current_password, new_password } = this.form.controls;
    const request = {
      username: null,
      fingerprint: getFingerprint(),
      password: current_password.value ?? '',
      password_new: new_password.value ?? '',
    };
    // `refused` is handed over as a plain function value, so it must not depend on being called as
    // a method of this object.
    return this.sending.run(this.user.updatePassword(request), { refused: this.refused });
  }

  /**
   * The order of the controls matters: the new password comes first, then the current one.
   * Swapping them would put the messages under the wrong fields. The boolean result goes back to
   * the inherited code, and `errors` may be missing.
   */
  protected override showErrors(errors?: PasswordChangeErrors): boolean {
    return passwordErrorsHandler(errors, this.password, this.form.controls.current_password);
  }
}
