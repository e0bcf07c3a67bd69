import { HttpErrorResponse } from '@angular/common/http';
import { Directive, inject } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { Observable } from 'rxjs';
import { FormActions, whenValid } from '@qor/forms/form-context';
import { QorFormGroup } from '@qor/forms/form-group';
import { passUnchecked } from '@qor/forms/unchecked';
import { Sending } from '@vesk-common/sending/sending';
import { equalsValidator } from '@vesk-common/validators/equals-validator';
import { endRunningCheck, getFormGroupErrors, passwordErrorsHandler } from '../../models/password-errors';
import { passwordPolicyValidator } from '../../services/password-policy.validator';
import { RegistrazioneService } from '../../services/registrazione.service';

/** Base of the forms that replace a password. */
@Directive()
export abstract class NewPasswordForm {
  readonly sending = new Sending();
  readonly actions: FormActions = {
    save: (form) => {
      this.leaveToServer(form);
      return whenValid(() => this.change())(form);
    },
  };
  abstract readonly form: QorFormGroup;

  protected readonly password = new FormControl<string | null>(
    null,
    Validators.required,
    passwordPolicyValidator(inject(RegistrazioneService)),
  );

  protected readonly refused = ({ error }: HttpErrorResponse): boolean => {
    const isShown = this.showErrors(error?.errors ?? undefined);
    if (isShown) {
      this.form.leadToError();
    }
    // After a try without an answer the server may speak of the new password already.
    return isShown && !this.sending.isUnsure();
  };

  /** Sends the new password. */
  protected abstract change(): Observable<unknown>;

  /** Shows why the server refused the change. False when that speaks of no field. */
  protected showErrors(errors?: object): boolean {
    return passwordErrorsHandler(errors, this.password);
  }

  /** The confirmation of the password, by the name that this has in the form. */
  protected confirmationOf(password: string): FormControl<string | null> {
    return new FormControl<string | null>(null, [Validators.required, equalsValidator(password)]);
  }

  /**
   * Where nothing else is wrong, the change is sent though the password is still being checked, or the last try came too
   * soon: the server looks again. The field then doesn't say that the password was checked.
   */
  private leaveToServer(form: QorFormGroup): void {
    const errors = getFormGroupErrors(form);
    if (!this.password.valid && errors.every((error) => error.endsWith('_minutesBetweenPasswordChanges'))) {
      passUnchecked(this.password).subscribe();
      endRunningCheck(this.password);
    }
  }
}
