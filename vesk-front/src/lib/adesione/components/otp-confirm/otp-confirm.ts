/*
 * Holds the shared logic for entering an SMS code, while each subclass supplies the texts and the
 * server call in check. A submit validates the field, runs check through sending, and then either
 * emits done or puts an error on the field.
 */
import { Directive, inject, input, output } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { SmsCodeFieldComponent, smsCode } from '@vesk-common/sms-code/sms-code-field.component';
import { OtpCheck } from '../../services/otp-validation.service';
import { getStore } from '../../stores/adesione-store/adesione.selectors';

/** For the components that use `otp-confirm.html`. */
export const OTP_CONFIRM_IMPORTS = [
  MatButton,
  MatDialogModule,
  ReactiveFormsModule,
  SendStateComponent,
  SmsCodeFieldComponent,
];

/** Asks for the code in an SMS, and checks it on the server. The dialog around this component sends the SMS. */
@Directive()
export abstract class OtpConfirm {
  /** The request that sends the SMS. */
  readonly sent = input.required<Sending>();
  readonly done = output<true>();

  protected abstract readonly title: string;
  protected abstract readonly purpose: string;
  protected readonly code = new FormControl<string | null>(null, Validators.required);
  protected readonly _form = new FormGroup({ otpVerificationCode: this.code });
  protected readonly sending = new Sending();

  private readonly dialogRef = inject(MatDialogRef);
  /**
   * Read once at creation, so the store must already hold the IdStage by then.
   */
  private readonly _idStage = inject(Store).selectSignal(getStore)().extraModel.IdStage!;

  protected abstract check(idStage: number, code: string): Observable<OtpCheck | null>;

  requestVerify(): void {
    this._form.markAllAsDirty();
    this._form.markAllAsTouched();
    if (this._form.invalid) {
      return;
    }
    // The required validator has ruled out an empty code here. An empty reply, or one without
    // isValid true, counts as a wrong code; a refusal marks the field just when it carries
    // invalidOtp.
    this.sending.run(this.check(this._idStage, smsCode(this.code.value!)), {
      done: (reply) => (reply?.isValid === true ? this.done.emit(true) : this.markAsWrong()),
      refused: ({ error }) => error?.errors?.invalidOtp && this.markAsWrong(),
    });
  }

  closeDialog(): void {
    this.sending.cancel();
    this.dialogRef.close();
  }

  /** The error stays until the customer types another code. */
  private markAsWrong(): true {
    // This makes the form invalid, so submitting the same code again stops before any request. The
    // next change of the value reruns the validators, which replaces the error.
    this.code.setErrors({ invalidOtp: true });
    return true;
  }
}
