/*
 * Holds the part that the recovery forms share: sending, cancelling, and showing a refusal on the
 * controls it concerns. A subclass supplies the form, its texts, the request, and the mapping of
 * the server's errors. The `send` action calls the subclass's request, and `refused` turns an
 * error response into marks on the form.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Directive, output } from '@angular/core';
import { ReactiveFormsModule, ValidationErrors } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { Observable } from 'rxjs';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { FormActions, QorFormContext, whenValid } from '@qor/forms/form-context';
import { QorFormFields } from '@qor/forms/form-fields.directive';
import { QorFormGroup } from '@qor/forms/form-group';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { presentErrors } from '@vesk-common/validators/present-errors';

/** The imports that `recovery-form.html` needs. */
export const RECOVERY_FORM_IMPORTS = [
  DaloErrorMessageDirective,
  MatButton,
  MatFormFieldModule,
  MatInput,
  QorFormContext,
  QorFormFields,
  ReactiveFormsModule,
  SendStateComponent,
  SuccessFeebackIconComponent,
];

export type RefusalFlags = Record<string, unknown>;

export interface RecoveryTexts {
  title: string;
  /** Name of the control for the user name or the customer code. */
  control: string;
  label: string;
  autocomplete?: string;
  hint?: string;
  required: string;
  notFound: string;
  emailHint: string;
}

/** Base of the forms for a forgotten password and for a forgotten user name. The server answers by mail. */
@Directive()
export abstract class RecoveryForm {
  readonly canceled = output<void>();

  protected readonly sending = new Sending();
  /**
   * The arrow function matters: fields of a subclass are assigned only after those of this class,
   * so `send()` must not run yet.
   */
  protected readonly actions: FormActions = { send: whenValid(() => this.send()) };

  /**
   * An arrow function keeps `this` when it is passed on as a callback. A response without a body
   * or without `errors` counts as an empty set of errors. If `readRefusal()` names two controls
   * and `presentErrors()` gives nothing for one, only the other is marked. The result is whatever
   * `forgot.refuse()` returns.
   */
  protected readonly refused = ({ error }: HttpErrorResponse): boolean => {
    const refusal = Object.entries(this.readRefusal(error?.errors ?? {}));
    const marks = refusal.map(([name, flags]) => [name, presentErrors(flags)]);
    return this.forgot.refuse(Object.fromEntries(marks.filter(([, errors]) => errors)));
  };

  protected abstract readonly forgot: QorFormGroup;
  protected abstract readonly texts: RecoveryTexts;

  protected abstract send(): Observable<unknown>;

  /** Converts the server's errors to the errors of each control. */
  protected abstract readRefusal(errors: RefusalFlags): Record<string, ValidationErrors>;

  cancel(): void {
    this.canceled.emit();
  }
}
