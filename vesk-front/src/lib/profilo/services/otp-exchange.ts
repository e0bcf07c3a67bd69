import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, Validators } from '@angular/forms';
import { Observable, TimeoutError, timeout } from 'rxjs';
import { isRefusal } from '@vesk-common/http/http-utils';
import { OtpDialogConfig, OtpRequest, OtpValidationType } from '../models/otp.models';
import { OtpService } from './otp.service';

/** The code may be there long before the answer that it was sent. */
const PATIENCE = 20_000;

/** A code on its way: the server sends it to a mobile number, the customer types it, and the server compares. */
export class OtpExchange {
  readonly isLoading = signal(false);
  readonly isSent = signal(false);
  /** The server has not said whether it sent a code. One may arrive. */
  readonly isUnsure = signal(false);
  /** The last call did not get through. The code that the customer holds is still good. */
  readonly connectionFailed = signal(false);
  /** There is no code, and none can be checked. */
  readonly hasFailed = signal(false);
  readonly code = new FormControl('', {
    nonNullable: true,
    // The field's one text speaks of a wrong code: nothing is wrong before one was typed.
    validators: (control) => (control.pristine ? null : Validators.required(control)),
  });

  private readonly otp = inject(OtpService);
  private readonly destroyRef = inject(DestroyRef);

  constructor(private readonly config: () => OtpDialogConfig) {}

  send(isResend: boolean): void {
    const { smsText, phoneNumber, validationType } = this.config();
    if (!smsText || (validationType === 'OtpSignUp' && !phoneNumber)) {
      this.hasFailed.set(true);
      return;
    }
    const request = { ...this.request(), isResend, smsText };
    this.call(this.otp[operationsFor(validationType).send](request), () => {
      this.isSent.set(true);
      this.isUnsure.set(false);
    });
  }

  verify(confirm: () => void): void {
    if (!this.code.value || this.code.invalid || this.isLoading()) {
      return;
    }
    const otp = this.code.value.replace(/\s/g, '');
    const request = this.request();
    this.call(this.otp[operationsFor(request.validationType).verify]({ ...request, otp }), (reply) => {
      if (reply?.data?.succeed) {
        confirm();
      } else {
        this.code.setErrors({ invalid: true });
        this.code.markAsTouched();
      }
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

  private call<T>(reply: Observable<T>, next: (answer: T) => void): void {
    this.isLoading.set(true);
    this.connectionFailed.set(false);
    reply.pipe(timeout(PATIENCE), takeUntilDestroyed(this.destroyRef)).subscribe({
      next: (answer) => {
        this.isLoading.set(false);
        next(answer);
      },
      error: (failure) => {
        this.isLoading.set(false);
        this.isUnsure.update((isUnsure) => isUnsure || (failure instanceof TimeoutError && !this.isSent()));
        const mayGoOn = (this.isSent() || this.isUnsure()) && !isRefusal(failure);
        (mayGoOn ? this.connectionFailed : this.hasFailed).set(true);
      },
    });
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
