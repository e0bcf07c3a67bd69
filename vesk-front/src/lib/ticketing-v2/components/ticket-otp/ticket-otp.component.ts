/*
 * Runs the code step before a request is sent: it requests the SMS as soon as it opens, takes the
 * typed code and emits verified once the code is accepted. The exchange holds the state of sending
 * and checking, and viewType derives from it and from isVerified which view is shown.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog, MatDialogActions, MatDialogContent } from '@angular/material/dialog';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { SmsCodeFieldComponent } from '@vesk-common/sms-code/sms-code-field.component';
import { OtpExchange } from '@vesk-front/profilo/services/otp-exchange';
import { REQUEST_NOT_SENT } from '@vesk-front/requests/request-outcome';
import { tellOutcome } from '@vesk-front/requests/utils/tell-outcome';

export interface TicketOtpConfig {
  phoneNumber?: string | null;
  smsText: string;
}

type TicketOtpView = 'confirmation' | 'input' | 'success' | 'error' | 'no-phone-number';

/** Asks for the code that the customer gets by SMS before a request is sent. */
@Component({
  selector: 'zel-ticket-otp',
  imports: [FormRefusalComponent, MatButton, MatDialogActions, MatDialogContent, SmsCodeFieldComponent],
  templateUrl: './ticket-otp.component.html',
  styleUrls: ['../form-and-actions.scss', './ticket-otp.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketOtpComponent implements OnInit {
  readonly config = input.required<TicketOtpConfig>();
  readonly verified = output();
  readonly back = output();

  /**
   * The config is passed as a function because a required input can't be read yet while the fields
   * are being initialized.
   */
  protected readonly exchange = new OtpExchange(() => ({
    ...this.config(),
    validationType: 'OtpNewTicket',
  }));
  protected readonly viewType = computed<TicketOtpView>(() => {
    // The order of the checks decides. A missing phone number comes before all else, and a failure
    // hides the input even if an SMS was sent. An unknown outcome, such as status 0, still leads
    // to the input, since the SMS may have arrived.
    const { hasFailed, isSent, sms } = this.exchange;
    if (!this.config().phoneNumber) {
      return 'no-phone-number';
    }
    if (this.isVerified()) {
      return 'success';
    }
    return hasFailed() ? 'error' : isSent() || sms.isOutcomeUnknown() ? 'input' : 'confirmation';
  });
  private readonly isVerified = signal(false);

  constructor() {
    // Injected here because the destroy callback runs outside the injection context. If the step
    // closes while a code is being checked, the request has not gone out, and the customer is told
    // so.
    const dialogs = inject(MatDialog);
    inject(DestroyRef).onDestroy(
      () => this.exchange.check.isRunning() && tellOutcome(dialogs, REQUEST_NOT_SENT),
    );
  }

  ngOnInit(): void {
    this.exchange.send(false);
  }

  protected verifyOtp(): void {
    const { code } = this.exchange;
    // Marks the code as if the customer had edited and left the field, so that an empty one shows
    // its error too.
    code.markAsDirty();
    code.markAsTouched();
    code.updateValueAndValidity();
    this.exchange.verify(() => {
      // The success view is set first, because verified makes the parent send the request at once.
      this.isVerified.set(true);
      this.verified.emit();
    });
  }
}
