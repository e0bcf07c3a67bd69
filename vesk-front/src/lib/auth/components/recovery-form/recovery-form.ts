import { HttpErrorResponse } from '@angular/common/http';
import { Directive, output, signal } from '@angular/core';
import { FormGroup, ReactiveFormsModule, ValidationErrors } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { Observable } from 'rxjs';
import { DaloErrorMessageDirective } from '@dalo/error-messages/error-message.directive';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { BaseComponentEnum } from '@vesk-common/utils/state-component';
import { presentErrors } from '@vesk-common/validators/present-errors';

/** What the template of both forms draws. */
export const RECOVERY_FORM_IMPORTS = [
  DaloErrorMessageDirective,
  FormRefusalComponent,
  MatButton,
  MatFormFieldModule,
  MatInput,
  ReactiveFormsModule,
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
export abstract class RecoveryForm extends ReactiveComponent {
  readonly canceled = output<void>();

  protected readonly stato = signal(BaseComponentEnum.insert);
  protected readonly stati = BaseComponentEnum;
  protected readonly isLoading = signal(false);
  protected readonly genericError = signal(false);

  protected abstract readonly forgot: FormGroup;
  protected abstract readonly texts: RecoveryTexts;

  abstract onFormSubmit(): void;

  /** The errors of each control that a refusal speaks of. */
  protected abstract readRefusal(errors: RefusalFlags): Record<string, ValidationErrors>;

  cancel(): void {
    this.canceled.emit();
  }

  protected send(sent: Observable<boolean>): void {
    this.isLoading.set(true);
    this.genericError.set(false);
    this.subscribe(
      sent,
      (done) => {
        this.isLoading.set(false);
        this.genericError.set(!done);
        this.stato.set(done ? BaseComponentEnum.success : BaseComponentEnum.insert);
      },
      (failure) => {
        this.isLoading.set(false);
        const refusal = this.readRefusal((failure as HttpErrorResponse).error?.errors ?? {});
        const marks = Object.entries(refusal).flatMap(([name, flags]) => {
          const errors = presentErrors(flags);
          return errors ? [{ name, errors }] : [];
        });
        marks.forEach(({ name, errors }) => this.forgot.get(name)?.setErrors(errors));
        this.genericError.set(!marks.length);
      },
    );
  }
}
