import { Signal, computed, inject, signal } from '@angular/core';
import { MatDialog, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { defer, firstValueFrom } from 'rxjs';
import { FormActions, QorFormContext } from '@qor/forms/form-context';
import { QorFormGroup } from '@qor/forms/form-group';
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { injectHasModule } from '@vesk-common/moduli/has-module';
import { MODULES } from '@vesk-common/moduli/modules';
import { getAuth } from '@vesk-common/auth/store-keys';
import { openDialogOtp } from '@vesk-front/profilo/components/validazione-otp/open-dialog-otp';
import { ValidazioneOtpDialogResult } from '@vesk-front/profilo/models/otp.models';
import {
  DEFAULT_SMS_TEXT,
  DIALOG_BASE_WIDTH,
  DIALOG_FEEDBACK_WIDTH,
  ReclamoFormState,
  TicketLinks,
} from '@vesk-front/requests/models/reclamo-form.models';
import { REQUEST_LEFT, RequestSender, sendFailure } from '@vesk-front/requests/services/request-sender';
import { outcomeLinks } from '@vesk-front/requests/utils/outcome-links';
import { tellOutcome } from '@vesk-front/requests/utils/tell-outcome';
import { ReclamoFormModel, openingState } from './reclamo-form.model';

export const SAVE_SUCCESS: FeedbackDialogData = {
  mark: 'success',
  header: 'Richiesta inviata!',
  message: 'La tua richiesta verrà presa in carico dai nostri operatori il prima possibile.',
};
export const SAVE_ERROR = {
  header: 'Errore imprevisto',
  message: 'Sì è verificato un errore inatteso pertanto non è stato possibile salvare la richiesta.',
};

/** How long the button for drafts tells how it went. */
const DRAFT_NOTICE = 1000;

const { insert, success, error, saving, view } = ReclamoFormState;

/** What "INVIA" and "SALVA BOZZA" do: check, ask for the code, send, and tell how it ended. */
export class ReclamoSubmission {
  private readonly dialogs = inject(MatDialog);
  private readonly dialogRef = inject(MatDialogRef, { optional: true });
  private readonly store = inject(Store);
  private readonly hasModule = injectHasModule();
  private readonly auth = this.store.selectSignal(getAuth);

  private readonly running = inject(QorFormContext).running;
  /** The form is closed from the press on, until it is known how it ended. */
  readonly actions: FormActions = {
    saveDraft: (form) => defer(() => this.submit(form, true)),
    send: (form) => defer(() => this.submit(form, false)),
  };

  readonly isRunning = computed(() => this.running() !== null);
  readonly isSending = computed(() => this.running() === 'send');
  private readonly draftOutcome = signal(insert);
  /** Of the button for drafts, apart from that of the form. */
  readonly statoSaveBozza = computed(() => (this.running() === 'saveDraft' ? saving : this.draftOutcome()));
  readonly links = signal<TicketLinks>({});
  /** How it ended, for the customer. */
  readonly outcome = signal(SAVE_SUCCESS);
  /** Its dialog may be closed at any time. */
  private readonly sender = new RequestSender(this.model, null);
  private isVerified = false;

  constructor(
    private readonly model: ReclamoFormModel,
    private readonly asModal: Signal<boolean>,
  ) {}

  /** From a failure back to what was written. */
  goBackToEdit(): void {
    if (this.model.stato() === error) {
      this.dialogRef?.updateSize(DIALOG_BASE_WIDTH);
      this.model.stato.set(openingState(this.model.stored()));
    }
  }

  private async submit(form: QorFormGroup, isDraft: boolean): Promise<void> {
    if ((await this.isReady(form, isDraft)) && (isDraft || (await this.isConfirmed()))) {
      await this.save(isDraft);
    } else if (this.model.isLeft && !isDraft) {
      tellOutcome(this.dialogs, REQUEST_LEFT);
    }
  }

  private async isReady(form: QorFormGroup, isDraft: boolean): Promise<boolean> {
    const { documents, sections, stored } = this.model;
    const isUnread = !stored() && !documents.checkReading();
    if (isUnread || (!isDraft && !documents.checkUploads())) {
      form.markAllAsTouched();
      sections.refuse(({ kind }) => kind === (isUnread ? 'reading' : 'uploads'));
      return false;
    }
    const ownForm = this.model.ownForm();
    const isOwnValid = !ownForm || (await isRight(ownForm));
    const isValid = (await isRight(form)) && isOwnValid;
    if (!isValid) {
      sections.refuse();
    }
    return isValid;
  }

  /** Some types of requests want a code by SMS. */
  private async isConfirmed(): Promise<boolean> {
    const isAsked = this.hasModule(MODULES.smsCodes) && this.model.typeConfig().otpRequired;
    if (!isAsked || this.isVerified) {
      return true;
    }
    const dialog = openDialogOtp(this.dialogs, {
      phoneNumber: this.auth().user?.cellulare,
      smsText: this.model.config().smsText || DEFAULT_SMS_TEXT,
      validationType: 'OtpNewTicket',
    });
    const result = await firstValueFrom(dialog.afterClosed());
    this.isVerified = result === ValidazioneOtpDialogResult.Verified;
    return this.isVerified;
  }

  private async save(isDraft: boolean): Promise<void> {
    const failure = await this.sender.send(isDraft).then(
      () => null,
      (failure) => sendFailure(failure, this.model, SAVE_ERROR),
    );
    if (!failure) {
      this.model.forget();
    }
    if (isDraft) {
      this.tellDraft(failure);
    } else {
      this.tellSent(failure);
    }
  }

  private tellDraft(failure: FeedbackDialogData | null): void {
    const outcome = failure ? error : success;
    this.model.stato.set(openingState(this.model.stored()));
    this.draftOutcome.set(outcome);
    setTimeout(() => this.draftOutcome.set(insert), DRAFT_NOTICE);
    // The button has room for one word.
    if (failure && failure !== SAVE_ERROR) {
      tellOutcome(this.dialogs, failure);
    }
  }

  private tellSent(failure: FeedbackDialogData | null): void {
    const { config, stato, stored } = this.model;
    this.links.set(outcomeLinks(config().links, stored()?.reclamo.idreclamo ?? 0));
    this.outcome.set(failure ?? SAVE_SUCCESS);
    if (this.asModal() && !this.model.isLeft) {
      stato.set(failure ? error : success);
      this.dialogRef?.updateSize(DIALOG_FEEDBACK_WIDTH);
      return;
    }
    stato.set(failure ? openingState(this.model.stored()) : view);
    tellOutcome(this.dialogs, this.outcome());
  }
}

/** Waits for the checks that run. Nothing is right in a form that somebody has left. */
function isRight(form: QorFormGroup): Promise<boolean> {
  return firstValueFrom(form.check(), { defaultValue: false });
}
