/*
 * Leads the customer through the check of a code sent by SMS. Creating the component asks
 * `OtpExchange` for the SMS, `verifyOtp` has the typed code checked, and `viewState` picks the
 * view from the signals. The outcome waits in `result` and reaches the opener only through
 * `close`, so it must be set before that call.
 */
import { ChangeDetectionStrategy, Component, computed, inject, output, signal } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { ErrorFeebackIconComponent } from '@vesk-common/feedback/components/error-feedback-icon/error-feedback-icon.component';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { SmsCodeFieldComponent } from '@vesk-common/sms-code/sms-code-field.component';
import { BaseComponentEnum } from '@vesk-common/utils/state-component';
import { OtpDialogConfig, ValidazioneOtpDialogResult } from '../../models/otp.models';
import { OtpExchange } from '../../services/otp-exchange';

/** Verifies the customer's mobile number: the server sends a code by SMS, and the customer types it. */
@Component({
  selector: 'zel-validazione-otp, [zel-validazione-otp]',
  imports: [
    ErrorFeebackIconComponent,
    FormRefusalComponent,
    SuccessFeebackIconComponent,
    MatButton,
    MatDialogModule,
    MatIcon,
    MatIconButton,
    SmsCodeFieldComponent,
  ],
  templateUrl: './validazione-otp.component.html',
  styleUrl: './validazione-otp.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ValidazioneOtpComponent {
  /** Emits when the number is wrong. The opener of the dialog closes it and asks for another number. */
  readonly changePhoneNumberRequest = output<void>();

  protected readonly config = inject<OtpDialogConfig>(MAT_DIALOG_DATA);
  protected readonly exchange = new OtpExchange(() => this.config);
  protected readonly viewStates = BaseComponentEnum;
  /**
   * A failure comes first, then success. Entry of the code is what remains when neither applies.
   */
  protected readonly viewState = computed(() =>
    this.exchange.hasFailed()
      ? BaseComponentEnum.error
      : this.isVerified()
        ? BaseComponentEnum.success
        : BaseComponentEnum.insert,
  );

  private readonly dialogRef =
    inject<MatDialogRef<ValidazioneOtpComponent, ValidazioneOtpDialogResult>>(MatDialogRef);
  private readonly isVerified = signal(false);
  /**
   * Stays undefined until the customer verifies or cancels, and the opener then receives
   * undefined.
   */
  private result?: ValidazioneOtpDialogResult;

  constructor() {
    // Stops Escape and a click outside from closing the dialog without passing through `close`.
    this.dialogRef.disableClose = true;
    this.exchange.send(false);
  }

  verifyOtp(): void {
    this.exchange.verify(() => {
      this.result = ValidazioneOtpDialogResult.Verified;
      // With feedback, the dialog stays open on the success view and a later `close` still
      // delivers `Verified`. Without `gui` it closes at once.
      if (this.config.gui?.showSuccessFeedback === true) {
        this.isVerified.set(true);
      } else {
        this.close();
      }
    });
  }

  /**
   * Overwrites any earlier result, so leaving the success view has to go through `close` instead.
   */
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
}
