/*
 * Edits contact data in a dialog and tells the customer when a new address or number still has to
 * be confirmed. The form is built from the requested fields, and its first values serve as the
 * baseline for detecting changes. Submitting may first pass through a dialog for a code; the
 * server's reply then either closes this dialog or sets a state that selects the confirmation
 * message. Many fields of the class are computed from earlier ones, so their order matters.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialog, MatDialogModule } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, filter, switchMap } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { FormActions, QorFormContext, whenValid } from '@qor/forms/form-context';
import { QorFormControl } from '@qor/forms/form-control';
import { ITALY, joinPhoneNumber } from '@qor/phone/phone-number';
import { UserInfo } from '@vesk-common/auth/auth.models';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { DetailSourceField } from '@vesk-common/details/models/detail-config';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { injectHasModule } from '@vesk-common/moduli/has-module';
import { MODULES } from '@vesk-common/moduli/modules';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { stateObservableValue } from '@vesk-common/state-utils';
import { ValidazioneOtpDialogResult } from '../../models/otp.models';
import { InfoContatto } from '../../models/profilo.models';
import { UserService } from '../../services/user.service';
import { EditDialog } from '../edit-dialog';
import { openDialogOtp } from '../validazione-otp/open-dialog-otp';

/**
 * `fieldRef` selects the label and the kind of control, while `prop` is the key of the value in
 * `dataSet` and in the request.
 */
export interface EditInfoDialogData {
  fields: readonly Pick<DetailSourceField, 'fieldRef' | 'prop' | 'label'>[];
  dataSet: Partial<UserInfo>;
}

/**
 * The opener gets no result at all when the customer cancels or has changed nothing.
 */
export interface EditInfoDialogResult {
  /** The values that the server has stored. */
  request: InfoContatto;
  /** True when the customer still has to confirm a new address or number. */
  hasValidation: boolean;
}

/**
 * The dialog starts in `insert`. The three states for something sent are the ones with an entry in
 * `confirmations`.
 */
export enum EditProfiloStateEnum {
  insert,
  mailSent,
  otpSent,
  otpAndMailSent,
  otpVerified,
  saveSuccess,
  saveError,
}

/**
 * Also decides what can be edited: a field whose `fieldRef` is not a key here gets no control.
 */
const ALL_FIELDS: Record<string, string | undefined> = {
  email: 'Email',
  cellulare: 'Cellulare',
  telefono1: 'Telefono',
  telefono2: 'Telefono secondario',
  fax: 'Fax',
};

/** Changes the customer's mail address or a telephone number. */
@Component({
  selector: 'zel-edit-info-profilo, [zel-edit-info-profilo]',
  imports: [
    MatButton,
    MatDialogModule,
    QorFormComponentDirective,
    QorFormContext,
    SendStateComponent,
    SuccessFeebackIconComponent,
  ],
  templateUrl: './edit-info-profilo.component.html',
  styleUrl: './edit-info-profilo.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditInfoProfiloComponent extends EditDialog<EditInfoDialogResult> {
  private readonly data = inject<EditInfoDialogData>(MAT_DIALOG_DATA);
  private readonly dialog = inject(MatDialog);
  private readonly store = inject(Store);
  private readonly userService = inject(UserService);
  private readonly builder = inject(QorFormBuilder);
  private readonly hasModule = injectHasModule();
  /**
   * Read once when the dialog opens; later changes of the configuration are not followed.
   */
  private readonly configs = stateObservableValue(this.store.select(getConfig)).config ?? {};
  private readonly shown = this.data.fields.filter(({ fieldRef }) => ALL_FIELDS[fieldRef]);
  /**
   * The values last sent. The confirmation buttons need them after the reply has arrived.
   */
  private request: InfoContatto = {};

  protected readonly stato = signal(EditProfiloStateEnum.insert);
  protected readonly fieldName = this.data.fields.length === 1 ? this.data.fields[0].label : undefined;
  protected readonly form = this.builder.group(
    Object.fromEntries(this.shown.map((field) => [field.prop, this.control(field)])),
  );
  /**
   * Taken from the form and not from `dataSet`, so that both sides of the later comparison have
   * the same format. Otherwise a number stored without a country code would look changed as soon
   * as the dialog opened.
   */
  private readonly stored: InfoContatto = this.form.getRawValue();
  /** True when a new mobile number is saved only after the customer has typed the code sent to it. */
  protected readonly otpRequired = this.enableOtp();
  protected readonly actions: FormActions = {
    save: whenValid(() => (this.otpRequired ? this.verifyAndSubmit() : this.submit())),
  };

  private readonly confirmations: Partial<
    Record<EditProfiloStateEnum, { message: string; close: () => void }>
  > = {
    [EditProfiloStateEnum.mailSent]: {
      message: 'Ti abbiamo inviato al tuo indirizzo email una mail che dovrai confermare',
      close: () => this.closeWithEmailValidation(),
    },
    [EditProfiloStateEnum.otpSent]: {
      message: 'Ti abbiamo inviato un SMS al nuovo numero, che dovrai confermare',
      close: () => this.closeWithPhoneValidation(),
    },
    [EditProfiloStateEnum.otpAndMailSent]: {
      message: 'Ti abbiamo inviato una mail e un SMS: dovrai confermare indirizzo e numero',
      close: () => this.closeWithValidation(),
    },
  };
  /**
   * Undefined in states without an entry, such as `insert`.
   */
  protected readonly confirmation = computed(() => this.confirmations[this.stato()]);

  cancel(): void {
    this.dialogRef.close();
  }

  closeWithEmailValidation(): void {
    this.closeWithout('email');
  }

  closeWithPhoneValidation(): void {
    this.closeWithout('cellulare');
  }

  closeWithValidation(): void {
    this.closeWithout('email', 'cellulare');
  }

  /**
   * Leaves out the values that still await confirmation, so that the opener does not take them for
   * stored. After a change of the mail address alone, `mailSent` yields an empty `request`. It
   * edits a copy, and deleting a name that the form never had does no harm.
   */
  private closeWithout(...unconfirmed: (keyof InfoContatto)[]): void {
    const request = { ...this.request };
    unconfirmed.forEach((name) => delete request[name]);
    this.dialogRef.close({ request, hasValidation: true });
  }

  /**
   * Every field other than the mail address, the fax included, is treated as an Italian telephone
   * number. Since each control is required, a value can be replaced here but not removed.
   */
  private control({ fieldRef, prop }: EditInfoDialogData['fields'][number]): QorFormControl<string | null> {
    const value = (this.data.dataSet[prop] as string | null | undefined) ?? '';
    const label = ALL_FIELDS[fieldRef] ?? '';
    return fieldRef === 'email'
      ? this.builder.email(value, label, { required: true })
      : // In the format of the field, so that an unchanged number equals the stored one.
        this.builder.phoneNumber(joinPhoneNumber(ITALY, value), label, { required: true });
  }

  /**
   * Looks at the first shown field, the same one from which `verifyAndSubmit` takes the number.
   * The module and the setting must both be present.
   */
  private enableOtp(): boolean {
    return (
      this.shown[0]?.fieldRef === 'cellulare' &&
      this.hasModule(MODULES.smsCodes) &&
      Boolean(this.configs.zelOtpEditPhoneNumberRequired)
    );
  }

  /** Saves once the code is verified. If the customer closes the code dialog, the form stays open. */
  private verifyAndSubmit(): Observable<unknown> {
    const code = openDialogOtp(this.dialog, {
      phoneNumber: this.form.value[this.shown[0].prop] ?? undefined,
      smsText: this.configs.zelOtpEditPhoneNumberMessage,
      validationType: 'OtpEditCellulare',
    });
    // `afterClosed` emits once and completes. With any result other than `Verified` the filter
    // lets nothing through, so the action ends without a request.
    return code.afterClosed().pipe(
      filter((result) => result === ValidazioneOtpDialogResult.Verified),
      switchMap(() => this.submit()),
    );
  }

  private submit(): Observable<unknown> {
    const request: InfoContatto = this.form.getRawValue();
    if (this.isStored(request, this.stored)) {
      this.dialogRef.close();
      // Completes at once, so the action ends as it would after a request.
      return EMPTY;
    }
    // Assigned before sending, because the reply may bring up a confirmation whose button reads
    // it.
    this.request = request;
    return this.sending.run(this.userService.updateInfoProfilo(request), {
      accepts: (reply) => reply?.updated,
      done: (reply) => {
        const [hasCode, hasMail] = [reply?.otp?.sent, reply?.notifica?.sent];
        if (!hasCode && !hasMail) {
          this.dialogRef.close({ request, hasValidation: false });
          return;
        }
        // Only the button may close the dialog now, because it passes the result to the profile.
        this.dialogRef.disableClose = true;
        const { mailSent, otpSent, otpAndMailSent } = EditProfiloStateEnum;
        // The case with neither has returned above, so no code means that a mail was sent. With a
        // code, the mail decides between `otpAndMailSent` and `otpSent`.
        this.stato.set(!hasCode ? mailSent : hasMail ? otpAndMailSent : otpSent);
      },
    });
  }
}
