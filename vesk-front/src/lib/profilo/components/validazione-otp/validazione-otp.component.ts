import { ChangeDetectionStrategy, Component, inject, output, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatIcon } from '@angular/material/icon';
import { MatInput } from '@angular/material/input';
import { Observable, TimeoutError, timeout } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { ErrorFeebackIconComponent } from '@vesk-common/feedback/components/error-feedback-icon/error-feedback-icon.component';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { isRefusal } from '@vesk-common/http/http-utils';
import { BaseComponentEnum } from '@vesk-common/utils/state-component';
import {
  OtpDialogConfig,
  OtpRequest,
  OtpValidationType,
  ValidazioneOtpDialogResult,
} from '../../models/otp.models';
import { OtpService } from '../../services/otp.service';

/** The code may be there long before the answer that it was sent. */
const PATIENCE = 20_000;

/** Proves that the customer holds a mobile number: the server sends a code there, the customer types it. */
@Component({
  selector: 'zel-validazione-otp, [zel-validazione-otp]',
  imports: [
    ErrorFeebackIconComponent,
    FormRefusalComponent,
    SuccessFeebackIconComponent,
    MatButton,
    MatDialogModule,
    MatFormFieldModule,
    MatIcon,
    MatIconButton,
    MatInput,
    ReactiveFormsModule,
  ],
  templateUrl: './validazione-otp.component.html',
  styleUrl: './validazione-otp.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ValidazioneOtpComponent extends ReactiveComponent {
  /** The number is not the customer's; who opened the dialog closes it and asks for another. */
  readonly changePhoneNumberRequest = output<void>();

  protected readonly config = inject<OtpDialogConfig>(MAT_DIALOG_DATA);
  protected readonly viewState = signal(BaseComponentEnum.insert);
  protected readonly viewStates = BaseComponentEnum;
  protected readonly isLoading = signal(false);
  protected readonly connectionFailed = signal(false);
  protected readonly otpValue = new FormControl('', {
    nonNullable: true,
    // The field's one text speaks of a wrong code: nothing is wrong before one was typed.
    validators: (control) => (control.pristine ? null : Validators.required(control)),
  });

  private readonly dialogRef =
    inject<MatDialogRef<ValidazioneOtpComponent, ValidazioneOtpDialogResult>>(MatDialogRef);
  private readonly otp = inject(OtpService);
  private readonly operations = operationsFor(this.config.validationType);
  private readonly request: OtpRequest = {
    idAnagrafica: this.config.signUp?.idAnagrafica,
    phoneNumber: this.config.phoneNumber,
    username: this.config.logIn?.username,
    password: this.config.logIn?.password,
    validationType: this.config.validationType,
  };
  private codeSent = false;
  private result?: ValidazioneOtpDialogResult;

  constructor() {
    super();
    this.dialogRef.disableClose = true;
    this.sendOtp(false);
  }

  sendOtp(isResend: boolean): void {
    const { smsText, phoneNumber, validationType } = this.config;
    if (!smsText || (validationType === 'OtpSignUp' && !phoneNumber)) {
      this.viewState.set(BaseComponentEnum.error);
      return;
    }
    this.otpValue.reset();
    this.call(this.otp[this.operations.send]({ ...this.request, isResend, smsText }));
  }

  verifyOtp(): void {
    if (!this.otpValue.value || this.otpValue.invalid || this.isLoading()) {
      return;
    }
    const check = this.otp[this.operations.verify]({
      ...this.request,
      otp: this.otpValue.value.replace(/\s/g, ''),
    });
    this.call(check, (reply) => {
      if (!reply?.data?.succeed) {
        this.otpValue.setErrors({ invalid: true });
        this.otpValue.markAsTouched();
        return;
      }
      this.result = ValidazioneOtpDialogResult.Verified;
      if (this.config.gui?.showSuccessFeedback === true) {
        this.viewState.set(BaseComponentEnum.success);
      } else {
        this.close();
      }
    });
  }

  onCancel(): void {
    this.result = ValidazioneOtpDialogResult.Canceled;
    this.close();
  }

  close(): void {
    this.dialogRef.close(this.result);
  }

  emitChangePhoneNumberEvent(): void {
    this.changePhoneNumberRequest.emit();
  }

  private call<T>(reply: Observable<T>, next?: (answer: T) => void): void {
    this.isLoading.set(true);
    this.connectionFailed.set(false);
    this.subscribe(
      reply.pipe(timeout(PATIENCE)),
      (answer) => {
        this.isLoading.set(false);
        this.codeSent = true;
        next?.(answer);
      },
      (failure) => {
        this.isLoading.set(false);
        // The code that the customer holds is still good.
        if ((this.codeSent || failure instanceof TimeoutError) && !isRefusal(failure)) {
          this.connectionFailed.set(true);
        } else {
          this.viewState.set(BaseComponentEnum.error);
        }
      },
    );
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
