import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { staysOpen } from '@qor/dialog/stays-open';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { ErrorFeebackIconComponent } from '@vesk-common/feedback/components/error-feedback-icon/error-feedback-icon.component';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { PageLocation } from '@vesk-common/utils/page-location.service';
import { ZelkRecoveryContractService } from '../../services/zelk-recovery-contract.service';
import { LinkFailure } from '../../utils/link-failure';

export interface SendRecoveryEmailDialogData {
  idStage: string | number;
  idAdesione: number;
  /** Without one the customer is asked. */
  emailAddress?: string | null;
  /** HTML above the field. */
  emailRequestMessage?: string | null;
  /** HTML below the field, and below the news that the email has left. */
  emailPrivacyMessage?: string | null;
}

/** Whether the email has left. */
export type SendRecoveryEmailDialogResult = boolean;

export enum DialogStates {
  insertEmail,
  sendingEmail,
  emailSentWithSuccess,
  emailSentWithError,
}

const REQUEST =
  "Inserire un indirizzo email per l'invio di un messaggio che consenta il recupero\ndel contratto corrente:";
const PRIVACY =
  "Il titolare del trattamento dei dati è l'azienda di vendita che li tratterà nel rispetto\ndella vigente normativa in materia di privacy e protezione dei dati";

/** Sends the customer a link by which to go on with the contract another day. */
@Component({
  selector: 'zelk-send-recovery-email-dialog, [zelk-send-recovery-email-dialog]',
  imports: [
    BaseLoaderComponent,
    ErrorFeebackIconComponent,
    MatButton,
    MatDialogModule,
    QorFormComponentDirective,
  ],
  templateUrl: './send-recovery-email-dialog.component.html',
  styleUrl: './send-recovery-email-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SendRecoveryEmailDialogComponent extends ReactiveComponent {
  private readonly dialogRef =
    inject<MatDialogRef<SendRecoveryEmailDialogComponent, SendRecoveryEmailDialogResult>>(MatDialogRef);
  private readonly recovery = inject(ZelkRecoveryContractService);
  private readonly builder = inject(QorFormBuilder);
  private readonly page = inject(PageLocation);
  private readonly data = inject<SendRecoveryEmailDialogData>(MAT_DIALOG_DATA);

  protected readonly states = DialogStates;
  protected readonly state = signal(DialogStates.insertEmail);
  protected readonly requestText = this.data.emailRequestMessage || REQUEST;
  protected readonly privacyText = this.data.emailPrivacyMessage || PRIVACY;
  protected readonly form = this.builder.group({
    email: this.builder.email('', 'Email', { required: true }),
  });

  constructor() {
    super();
    if (this.data.emailAddress) {
      this.send(this.data.emailAddress);
    }
  }

  onConfirm(): void {
    const state = this.state();
    if (state === DialogStates.insertEmail) {
      if (this.form.valid) {
        this.send(this.form.value.email!);
      }
    } else if (state !== DialogStates.sendingEmail) {
      this.dialogRef.close(state === DialogStates.emailSentWithSuccess);
    }
  }

  onCancel(): void {
    this.dialogRef.close(false);
  }

  private send(emailAddress: string): void {
    const { idStage, idAdesione } = this.data;
    const returnUrl = this.page.href.split('?')[0].replace(/\/+$/, '');
    this.state.set(DialogStates.sendingEmail);
    this.subscribe(
      this.recovery
        .sendLinkRecoveryEmail(idStage, idAdesione, returnUrl, emailAddress)
        .pipe(staysOpen(this.dialogRef)),
      () => this.state.set(DialogStates.emailSentWithSuccess),
      (failure) => {
        const errors = (failure as LinkFailure)?.error?.errors;
        console.error("Errore nell'invio dell'email di recupero contratto: ", errors);
        this.state.set(DialogStates.emailSentWithError);
      },
    );
  }
}
