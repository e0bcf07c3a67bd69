import { Directive, inject, input, output, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInput } from '@angular/material/input';
import { Store } from '@ngrx/store';
import { Observable, timeout } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { OtpCheck } from '../../services/otp-validation.service';
import { getStore } from '../../stores/adesione-store/adesione.selectors';
import { PATIENCE } from '../../utils/follow-sending';

/** What `otp-confirm.html` draws. */
export const OTP_CONFIRM_IMPORTS = [
  FormRefusalComponent,
  MatButton,
  MatDialogModule,
  MatFormFieldModule,
  MatInput,
  ReactiveFormsModule,
];

/** Messages set codes in groups. */
const SEPARATORS = /[\s\p{Dash}]/gu;

interface OtpRefusal {
  error?: { errors?: { invalidOtp?: boolean } } | null;
}

/** Asks for a code that the dialog around it has had sent by SMS, and has the server check it. */
@Directive()
export abstract class OtpConfirm extends ReactiveComponent {
  /** Nobody knows whether the SMS has left. */
  readonly isUnsure = input(false);
  readonly done = output<true>();

  protected abstract readonly title: string;
  protected abstract readonly text: string;
  protected readonly code = new FormControl<string | null>(null, Validators.required);
  protected readonly _form = new FormGroup({ otpVerificationCode: this.code });
  protected readonly _isCheckingOtp = signal(false);
  /** The server has not compared the code. */
  protected readonly hasFailed = signal(false);

  private readonly dialogRef = inject(MatDialogRef);
  private readonly _idStage = inject(Store).selectSignal(getStore)().extraModel.IdStage!;

  protected abstract check(idStage: number, code: string): Observable<OtpCheck | null>;

  requestVerify(): void {
    this._form.markAllAsDirty();
    this._form.markAllAsTouched();
    if (this._form.invalid || this._isCheckingOtp()) {
      return;
    }
    this._isCheckingOtp.set(true);
    this.hasFailed.set(false);
    this.subscribe(
      this.check(this._idStage, this.code.value!.replace(SEPARATORS, '')).pipe(timeout(PATIENCE)),
      (reply) => {
        this._isCheckingOtp.set(false);
        if (reply?.isValid === true) {
          this.done.emit(true);
        } else {
          this.refuse();
        }
      },
      (failure) => {
        this._isCheckingOtp.set(false);
        if ((failure as OtpRefusal).error?.errors?.invalidOtp) {
          this.refuse();
        } else {
          this.hasFailed.set(true);
        }
      },
    );
  }

  closeDialog(): void {
    this.dialogRef.close();
  }

  /** Until another code is typed. */
  private refuse(): void {
    this.code.setErrors({ invalidOtp: true });
  }
}
