import { HttpErrorResponse } from '@angular/common/http';
import { Directive, inject } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { Observable } from 'rxjs';
import { FormActions, whenValid } from '@qor/forms/form-context';
import { QorFormGroup } from '@qor/forms/form-group';
import { acceptUnchecked } from '@qor/forms/unchecked';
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
      this.skipPasswordCheck(form);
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
      this.form.showFirstError();
    }
    // After a lost answer the refusal may mean that the first try has already set the new password.
    return isShown && !this.sending.isOutcomeUnknown();
  };

  protected abstract change(): Observable<unknown>;

  /** Shows the server's errors at their fields. Returns false when none belongs to a field. */
  protected showErrors(errors?: object): boolean {
    return passwordErrorsHandler(errors, this.password);
  }

  protected confirmationOf(passwordControlName: string): FormControl<string | null> {
    return new FormControl<string | null>(null, [Validators.required, equalsValidator(passwordControlName)]);
  }

  /**
   * Ends a check of the password that is still running, and allows sending a password whose last try came too soon if the
   * form has no other errors. The server checks the password again, so the field doesn't show it as checked.
   */
  private skipPasswordCheck(form: QorFormGroup): void {
    const { pending, invalid } = this.password;
    const errors = getFormGroupErrors(form);
    if (pending || (invalid && errors.every((error) => error.endsWith('_minutesBetweenPasswordChanges')))) {
      acceptUnchecked(this.password).subscribe();
      endRunningCheck(this.password);
    }
  }
}
