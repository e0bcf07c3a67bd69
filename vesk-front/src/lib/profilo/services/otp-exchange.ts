import { computed, inject, signal } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { Sending } from '@vesk-common/sending/sending';
import { smsCode } from '@vesk-common/sms-code/sms-code-field.component';
import { OtpDialogConfig, OtpRequest, OtpValidationType } from '../models/otp.models';
import { OtpService } from './otp.service';

/** A code on its way: the server sends it to a mobile number, the customer types it, and the server compares. */
export class OtpExchange {
  /** Who leaves while one of them runs asks for another code later. */
  readonly sms = new Sending({ holds: false });
  readonly check = new Sending({ holds: false });
  readonly isLoading = computed(() => this.sms.isRunning() || this.check.isRunning());
  readonly isSent = signal(false);
  /** The last call did not get through. The code that the customer holds is still good. */
  readonly connectionFailed = computed(() => this.calls.some(({ state }) => state() === 'unanswered'));
  /** There is no code, and none can be checked. */
  readonly hasFailed = computed(() => {
    const { smsText, phoneNumber } = this.config();
    return !smsText || !phoneNumber || this.calls.some(({ state }) => state() === 'refused');
  });
  readonly code = new FormControl('', {
    nonNullable: true,
    // The field's one text speaks of a wrong code: nothing is wrong before one was typed.
    validators: (control) => (control.pristine ? null : Validators.required(control)),
  });

  private readonly otp = inject(OtpService);
  private readonly calls = [this.sms, this.check];

  constructor(private readonly config: () => OtpDialogConfig) {}

  send(isResend: boolean): void {
    if (this.hasFailed()) {
      return;
    }
    this.check.forget();
    const request = { ...this.request(), isResend, smsText: this.config().smsText ?? '' };
    const call = this.otp[operationsFor(request.validationType).send](request);
    this.sms.run(call, { done: () => this.isSent.set(true) });
  }

  verify(confirm: () => void): void {
    if (!this.code.value || this.code.invalid || this.isLoading()) {
      return;
    }
    this.sms.reopen();
    const request = { ...this.request(), otp: smsCode(this.code.value) };
    const call = this.otp[operationsFor(request.validationType).verify](request);
    this.check.run(call, {
      done: (reply) => {
        if (reply?.data?.succeed) {
          confirm();
        } else {
          this.code.setErrors({ invalid: true });
          this.code.markAsTouched();
        }
      },
    });
  }

  private request(): OtpRequest {
    const { phoneNumber, signUp, logIn, validationType } = this.config();
    return {
      idAnagrafica: signUp?.idAnagrafica,
      phoneNumber,
      username: logIn?.username,
      password: logIn?.password,
      validationType,
    };
  }
}

/** Without a session the server has paths of their own for a sign-up and a sign-in. */
function operationsFor(type: OtpValidationType) {
  switch (type) {
    case 'OtpSignUp':
      return { send: 'sendOtpRegistrazione', verify: 'verifyOtpRegistrazione' } as const;
    case 'OtpLogIn':
      return { send: 'sendOtpLogin', verify: 'verifyOtpLogin' } as const;
    default:
      return { send: 'sendOtp', verify: 'verifyOtp' } as const;
  }
}
