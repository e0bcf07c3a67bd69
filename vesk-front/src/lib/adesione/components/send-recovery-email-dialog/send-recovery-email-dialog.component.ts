/*
 * Asks for an email address if the caller gave none, has a recovery link sent there, and closes
 * with a boolean result. With an address in the dialog data the constructor sends at once;
 * otherwise the form's `save` action does. Both ways use the same method, which runs the request
 * through `sending`, and the state of that object decides the result when the dialog closes.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { Observable } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { FormActions, QorFormContext, whenValid } from '@qor/forms/form-context';
import { ErrorFeebackIconComponent } from '@vesk-common/feedback/components/error-feedback-icon/error-feedback-icon.component';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { ZelkRecoveryContractService } from '../../services/zelk-recovery-contract.service';

export interface SendRecoveryEmailDialogData {
  idStage: string | number;
  idAdesione: number;
  /** Without an address the dialog asks for one. */
  emailAddress?: string | null;
  /** HTML above the field. */
  emailRequestMessage?: string | null;
  /** HTML below the field, and below the message that the email was sent. */
  emailPrivacyMessage?: string | null;
}

/** True if the email was sent. */
type SendRecoveryEmailDialogResult = boolean;

const REQUEST =
  "Inserire un indirizzo email per l'invio di un messaggio che consenta il recupero\ndel contratto corrente:";
const PRIVACY =
  "Il titolare del trattamento dei dati è l'azienda di vendita che li tratterà nel rispetto\ndella vigente normativa in materia di privacy e protezione dei dati";

/** Sends an email with a link to continue the contract later. */
@Component({
  selector: 'zelk-send-recovery-email-dialog, [zelk-send-recovery-email-dialog]',
  imports: [
    BaseLoaderComponent,
    ErrorFeebackIconComponent,
    MatButton,
    MatDialogModule,
    QorFormComponentDirective,
    QorFormContext,
    SendStateComponent,
  ],
  templateUrl: './send-recovery-email-dialog.component.html',
  styleUrl: './send-recovery-email-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SendRecoveryEmailDialogComponent {
  private readonly dialogRef =
    inject<MatDialogRef<SendRecoveryEmailDialogComponent, SendRecoveryEmailDialogResult>>(MatDialogRef);
  private readonly recovery = inject(ZelkRecoveryContractService);
  private readonly builder = inject(QorFormBuilder);
  private readonly page = inject(PageLocation);
  /**
   * Must stand above the texts and the form, whose initializers read it: class fields are set in
   * the order in which they are written.
   */
  private readonly data = inject<SendRecoveryEmailDialogData>(MAT_DIALOG_DATA);

  protected readonly sending = new Sending();
  /**
   * With `||` an empty text from the caller gives way to the default too, which `??` would not do.
   */
  protected readonly requestText = this.data.emailRequestMessage || REQUEST;
  protected readonly privacyText = this.data.emailPrivacyMessage || PRIVACY;
  protected readonly form = this.builder.group({
    email: this.builder.email(this.data.emailAddress ?? '', 'Email', { required: true }),
  });

  protected readonly actions: FormActions = { save: whenValid(() => this.send()) };

  constructor() {
    // An empty address counts as missing, so the dialog then waits for the user. The fields are
    // set before this body runs, so `form` and `sending` are ready here.
    if (this.data.emailAddress) {
      this.send();
    }
  }

  onCancel(): void {
    this.dialogRef.close(false);
  }

  /**
   * Any state other than 'done' gives the caller false.
   */
  protected close(): void {
    this.dialogRef.close(this.sending.state() === 'done');
  }

  private send(): Observable<unknown> {
    const { idStage, idAdesione } = this.data;
    // Removes the query first and then the slashes at the end: a path `/contract/12/?a=1` becomes
    // `/contract/12`. In the other order, the slash before the question mark would stay.
    const returnUrl = this.page.href.split('?')[0].replace(/\/+$/, '');
    // The form starts with the address from the dialog data, so this read serves both the send at
    // opening and the one after typing.
    const { email } = this.form.getRawValue();
    return this.sending.run(this.recovery.sendLinkRecoveryEmail(idStage, idAdesione, returnUrl, email!), {
      refused: ({ error }) =>
        console.error("Errore nell'invio dell'email di recupero contratto: ", error?.errors),
    });
  }
}
