/*
 * Leads the customer through at most two phases in one dialog, first the phone and then the email.
 * The constructor starts the sendings that the server asked for and picks the first phase; the
 * template shows the component for that phase, whose done event moves on or closes the dialog with
 * 'SUCCESS'. The two Sending objects live here rather than in the phases, so the email can be on
 * its way while the customer still types the SMS code.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  inject,
  signal,
} from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { ContractValidationsResult } from '@vesk-common/adesione/models/adesione';
import { Sending } from '@vesk-common/sending/sending';
import { ZelkOtpValidationService } from '../../services/otp-validation.service';
import { ZelkEmailValidationService } from '../../services/zelk-email-validation.service';
import { ValidationLoaded } from '../../stores/adesione-store/adesione.actions';
import { getStore } from '../../stores/adesione-store/adesione.selectors';
import { ConfirmationEmailSentComponent } from '../confirmation-email-sent/confirmation-email-sent.component';
import { EmailConfirmComponent } from '../email-confirm/email-confirm.component';
import { OtpPhoneConfirmComponent } from '../otp-phone-confirm/otp-phone-confirm.component';

export interface RecapitiValidationDialogData {
  /** The checks that the server requires before the next step. At least one is true. */
  actions: ContractValidationsResult['toContinue'];
  /** The page that the link in the email opens. */
  emailValidationLandingUrl: string;
}

/** Undefined if the customer went back. */
type RecapitiValidationDialogResult = 'SUCCESS';

/**
 * The two email phases exclude each other: one asks for a confirmation, the other tells about the
 * email that was sent.
 */
type Phase = 'phone-validation' | 'email-validation' | 'email-sent-info';

/** Asks the customer to confirm the mobile number and the email address in the contract. */
@Component({
  selector: 'zelk-recapiti-validation-dialog, [zelk-recapiti-validation-dialog]',
  imports: [ConfirmationEmailSentComponent, EmailConfirmComponent, OtpPhoneConfirmComponent],
  template: `
    @switch (phase()) {
      @case ('phone-validation') {
        <zelk-otp-phone-confirm [sent]="code" (done)="onPhoneDone()" />
      }
      @case ('email-validation') {
        <zelk-email-confirm [sent]="link" (done)="onEmailDone()" />
      }
      @case ('email-sent-info') {
        <zelk-confirmation-email-sent [sent]="link" (done)="onEmailDone()" />
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecapitiValidationDialogComponent {
  protected readonly phase = signal<Phase | null>(null);
  protected readonly link = new Sending({ blocksLeaving: false });
  protected readonly code = new Sending({ blocksLeaving: false });

  private readonly dialogRef =
    inject<MatDialogRef<RecapitiValidationDialogComponent, RecapitiValidationDialogResult>>(MatDialogRef);
  private readonly data = inject<RecapitiValidationDialogData>(MAT_DIALOG_DATA);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  /**
   * The calls to inject inside the branches work because the constructor runs synchronously in an
   * injection context; they would fail in a later callback.
   */
  constructor() {
    const { actions, emailValidationLandingUrl } = this.data;
    const store = inject(Store);
    store.dispatch(new ValidationLoaded());
    const idStage = store.selectSignal(getStore)().extraModel.IdStage!;
    // Depends on sendEmail alone. With confirmEmail but no sendEmail, the email phase opens
    // without a sending started here.
    if (actions.sendEmail) {
      const emails = inject(ZelkEmailValidationService);
      this.link.run(emails.sendLinkVerificaEmail(idStage, emailValidationLandingUrl));
    }
    if (actions.confirmPhone) {
      this.code.run(inject(ZelkOtpValidationService).sendOtpVerificaCellulare(idStage));
    }
    // The phone comes first if it is due. With confirmPhone and sendEmail, both messages are
    // requested at once, and 'email-sent-info' follows after the code.
    this.phase.set(actions.confirmPhone ? 'phone-validation' : this.emailPhase());
  }

  onPhoneDone(): void {
    const next = this.emailPhase();
    if (!next) {
      this.dialogRef.close('SUCCESS');
      return;
    }
    this.phase.set(next);
    // The focused button is gone. The new focus lets screen readers read the next phase.
    afterNextRender(() => this.host.closest<HTMLElement>('mat-dialog-container')?.focus(), {
      injector: this.injector,
    });
  }

  onEmailDone(): void {
    this.dialogRef.close('SUCCESS');
  }

  /**
   * confirmEmail takes precedence over sendEmail. Null means that no email step is due, so
   * onPhoneDone can close the dialog.
   */
  private emailPhase(): Phase | null {
    const { confirmEmail, sendEmail } = this.data.actions;
    return confirmEmail ? 'email-validation' : sendEmail ? 'email-sent-info' : null;
  }
}
