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

/** What the template of both forms draws. */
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
  /** Name of the identifying control. */
  control: string;
  label: string;
  hint?: string;
  required: string;
  notFound: string;
  emailHint: string;
}

/** What the two recovery forms share: an identifying field, a mail address, and a mail as the result. */
@Directive()
export abstract class RecoveryForm {
  readonly canceled = output<void>();

  protected readonly sending = new Sending();
  protected readonly actions: FormActions = { send: whenValid(() => this.send()) };

  protected readonly refused = ({ error }: HttpErrorResponse): boolean => {
    const refusal = Object.entries(this.readRefusal(error?.errors ?? {}));
    const marks = refusal.map(([name, flags]) => [name, presentErrors(flags)]);
    return this.forgot.refuse(Object.fromEntries(marks.filter(([, errors]) => errors)));
  };

  protected abstract readonly forgot: QorFormGroup;
  protected abstract readonly texts: RecoveryTexts;

  protected abstract send(): Observable<unknown>;

  /** The errors of each control that a refusal speaks of. */
  protected abstract readRefusal(errors: RefusalFlags): Record<string, ValidationErrors>;

  cancel(): void {
    this.canceled.emit();
  }
}
