import { computed, inject, signal } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { Sending } from '@vesk-common/sending/sending';
import { smsCode } from '@vesk-common/sms-code/sms-code-field.component';
import { OtpDialogConfig, OtpRequest, OtpValidationType } from '../models/otp.models';
import { OtpService } from './otp.service';

/** Sends a code to a mobile number, and checks the code that the customer types. */
export class OtpExchange {
  /** The customer may leave the page while a call runs, because another code can be requested later. */
  readonly sms = new Sending({ blocksLeaving: false });
  readonly check = new Sending({ blocksLeaving: false });
  readonly isLoading = computed(() => this.sms.isRunning() || this.check.isRunning());
  readonly isSent = signal(false);
  /** True when a call got no answer. A code that has already arrived stays valid. */
  readonly connectionFailed = computed(() => this.calls.some(({ state }) => state() === 'unanswered'));
  /** True when no code can be sent or checked. */
  readonly hasFailed = computed(() => {
    const { smsText, phoneNumber } = this.config();
    return !smsText || !phoneNumber || this.calls.some(({ state }) => state() === 'refused');
  });
  readonly code = new FormControl('', {
    nonNullable: true,
    // The field's only message says that the code is wrong, so it must not show before the customer types.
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

/** A sign-up and a sign-in have no session yet and use separate paths of the server. */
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
