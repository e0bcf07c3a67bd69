import { HttpErrorResponse } from '@angular/common/http';
import { Directive, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Observable } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { isRefusal } from '@vesk-common/http/http-utils';
import { BaseComponentEnum } from '@vesk-common/utils/state-component';
import { equalsValidator } from '@vesk-common/validators/equals-validator';
import { markAllAsDirtyAndTouched } from '@vesk-common-root/extensions/operators/mark-all-as-dirty-and-touched';
import { getFormGroupErrors } from '../../models/password-errors';
import { passwordPolicyValidator } from '../../services/password-policy.validator';
import { RegistrazioneService } from '../../services/registrazione.service';

/** What the forms have in common that replace a password. */
@Directive()
export abstract class NewPasswordForm extends ReactiveComponent {
  readonly stato = signal(BaseComponentEnum.insert);
  readonly isLoading = signal(false);
  /** The last attempt got no answer. */
  readonly connectionFailed = signal(false);
  /** An attempt got no answer: the password may be the new one already, whatever the server says of later ones. */
  readonly maybeChanged = signal(false);

  protected readonly password = new FormControl<string | null>(
    null,
    Validators.required,
    passwordPolicyValidator(inject(RegistrazioneService)),
  );

  /** What is true of a refusal that names no field. */
  failureText(text: string): string {
    return this.maybeChanged() ? 'La nuova password potrebbe essere già attiva' : text;
  }

  /** Back to the form, as it was left. */
  onRetryClick(): void {
    this.stato.set(BaseComponentEnum.insert);
  }

  /** The confirmation of the password, by the name that this has in the form. */
  protected confirmationOf(password: string): FormControl<string | null> {
    return new FormControl<string | null>(null, [Validators.required, equalsValidator(password)]);
  }

  /**
   * Sends the form unless something is wrong with it. `change` answers whether there is a new password now,
   * `showErrors` whether the refusal speaks of a field.
   */
  protected send<E>(
    form: FormGroup,
    change: () => Observable<boolean>,
    showErrors: (errors: E | undefined) => boolean,
  ): void {
    markAllAsDirtyAndTouched(form);
    // Not the form's own status: that one is neither valid nor invalid while the server checks the password.
    const errors = getFormGroupErrors(form);
    // Who only had to wait may send the same password again.
    if (this.isLoading() || !errors.every((error) => error.endsWith('_minutesBetweenPasswordChanges'))) {
      return;
    }
    this.isLoading.set(true);
    this.connectionFailed.set(false);
    this.subscribe(
      change(),
      (changed) => {
        this.isLoading.set(false);
        this.stato.set(changed ? BaseComponentEnum.success : BaseComponentEnum.error);
      },
      (failure) => {
        this.isLoading.set(false);
        if (!isRefusal(failure)) {
          this.connectionFailed.set(true);
          this.maybeChanged.set(true);
        } else if (!showErrors((failure as HttpErrorResponse).error?.errors ?? undefined)) {
          this.stato.set(BaseComponentEnum.error);
        }
      },
    );
  }
}
