/*
 * Sends a new password together with the recovery token from the dialog data. The base class
 * supplies the password control, the confirmation and the sending state, and the template passes
 * the whole component to the shared dialog as its form. What remains here is the request, the test
 * for success and the choice of the error to show.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA } from '@angular/material/dialog';
import { Observable } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { RecoveryPasswordErrors, passwordErrorsHandler } from '../../models/password-errors';
import { UserService } from '../../services/user.service';
import { NewPasswordDialogComponent } from '../new-password-form/new-password-dialog.component';
import { NewPasswordFieldsComponent } from '../new-password-form/new-password-fields.component';
import { NewPasswordForm } from '../new-password-form/new-password-form';

/** Replaces a forgotten password with the token of a mailed link. The customer has to sign in afterwards. */
@Component({
  selector: 'zel-inserimento-nuova-password-modal, [zel-inserimento-nuova-password-modal]',
  imports: [NewPasswordDialogComponent, NewPasswordFieldsComponent],
  template: `
    <zel-new-password-dialog
      header="Nuova password"
      submitText="CAMBIA PASSWORD"
      busyText="…STO CAMBIANDO PASSWORD"
      unknown="la nuova password è già attiva: prova ad accedere con quella."
      [form]="this"
    >
      <zel-new-password-fields
        label="Password"
        confirmationLabel="Ripeti password"
        [password]="form.controls.password"
        [confirmation]="form.controls.confermapassword"
      />
    </zel-new-password-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoNuovaPasswordModalComponent extends NewPasswordForm {
  /**
   * The argument 'password' names the sibling control in this group that the confirmation has to
   * match, so renaming that key means changing both.
   */
  readonly form = new QorFormGroup({
    password: this.password,
    confermapassword: this.confirmationOf('password'),
  });

  private readonly token = inject<{ token: string }>(MAT_DIALOG_DATA).token;
  private readonly user = inject(UserService);

  protected change(): Observable<unknown> {
    // The control may hold null, while the request needs a string.
    const request = { token: this.token, password: this.password.value ?? '' };
    // A reply alone is not a success: without a truthy passwordChanged it is treated as refused.
    return this.sending.run(this.user.setNewPasswordUnauth(request), {
      accepts: (reply) => reply?.data?.passwordChanged,
      refused: this.refused,
    });
  }

  /** Shows one error at a time: a broken rule, else a repeated password, else a change that came too soon. */
  protected override showErrors({ passwordErrors, credentialErrors }: RecoveryPasswordErrors = {}): boolean {
    // A zero counts as absent below. With a distinct number of 5 and a wait of 60 minutes, only
    // the 5 is reported; with 0 and 60, the wait is.
    const { lastDistinctPasswordNumber, minutesBetweenPasswordChanges } = credentialErrors ?? {};
    if (passwordErrors) {
      return passwordErrorsHandler({ passwordValidatorErrors: passwordErrors }, this.password);
    }
    return passwordErrorsHandler(
      lastDistinctPasswordNumber ? { lastDistinctPasswordNumber } : { minutesBetweenPasswordChanges },
      this.password,
    );
  }
}
