import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { map } from 'rxjs';
import { staysOpen } from '@qor/dialog/stays-open';
import { RecoveryPasswordErrors, passwordErrorsHandler } from '../../models/password-errors';
import { UserService } from '../../services/user.service';
import { NewPasswordDialogComponent } from '../new-password-form/new-password-dialog.component';
import { NewPasswordFieldsComponent } from '../new-password-form/new-password-fields.component';
import { NewPasswordForm } from '../new-password-form/new-password-form';

/** Replaces a forgotten password, with the token of the link that came by mail. It signs nobody in. */
@Component({
  selector: 'zel-inserimento-nuova-password-modal, [zel-inserimento-nuova-password-modal]',
  imports: [NewPasswordDialogComponent, NewPasswordFieldsComponent],
  template: `
    <zel-new-password-dialog
      header="Nuova password"
      submitText="CAMBIA PASSWORD"
      busyText="…STO CAMBIANDO PASSWORD"
      [form]="this"
      (submitted)="onSubmit()"
    >
      <zel-new-password-fields
        label="Password"
        confirmationLabel="Ripeti password"
        [password]="newPasswordForm.controls.password"
        [confirmation]="newPasswordForm.controls.confermapassword"
      />
    </zel-new-password-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoNuovaPasswordModalComponent extends NewPasswordForm {
  protected readonly newPasswordForm = new FormGroup({
    password: this.password,
    confermapassword: this.confirmationOf('password'),
  });

  private readonly token = inject<{ token: string }>(MAT_DIALOG_DATA).token;
  private readonly dialogRef = inject(MatDialogRef);
  private readonly user = inject(UserService);

  onSubmit(): void {
    this.send(
      this.newPasswordForm,
      () =>
        this.user.setNewPasswordUnauth({ token: this.token, password: this.password.value ?? '' }).pipe(
          staysOpen(this.dialogRef),
          map((reply) => Boolean(reply?.data?.passwordChanged)),
        ),
      (errors?: RecoveryPasswordErrors) => this.showRefusal(errors),
    );
  }

  /** The server says one thing at a time, the worst first. */
  private showRefusal({ passwordErrors, credentialErrors }: RecoveryPasswordErrors = {}): boolean {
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
