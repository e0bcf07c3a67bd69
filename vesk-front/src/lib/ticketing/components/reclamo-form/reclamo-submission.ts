/*
 * Runs the two actions of a request form, from the click to the message about the result. `submit`
 * checks the documents and forms, asks for the SMS code when sending, and then calls `save`, which
 * has the model's request sent and turns the way it ended into an outcome. That outcome appears on
 * the draft button, in the place of the form or through `tellOutcome`. The customer may close the
 * form during a wait, so `destroyRef.destroyed` is read afterwards to choose a place that still
 * exists.
 */
import { DestroyRef, Signal, computed, inject, signal } from '@angular/core';
import { MatDialog, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { defer, firstValueFrom } from 'rxjs';
import { FormActions, QorFormContext } from '@qor/forms/form-context';
import { QorFormGroup } from '@qor/forms/form-group';
import { FeedbackDialogData } from '@vesk-common/feedback/models';
import { injectHasModule } from '@vesk-common/moduli/has-module';
import { MODULES } from '@vesk-common/moduli/modules';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { UPLOAD_FAILED } from '@vesk-common/uploader/document-uploader';
import { openDialogOtp } from '@vesk-front/profilo/components/validazione-otp/open-dialog-otp';
import { ValidazioneOtpDialogResult } from '@vesk-front/profilo/models/otp.models';
import {
  DEFAULT_SMS_TEXT,
  DIALOG_BASE_WIDTH,
  DIALOG_FEEDBACK_WIDTH,
  ReclamoFormState,
  TicketLinks,
} from '@vesk-front/requests/models/reclamo-form.models';
import {
  REQUEST_NOT_SENT,
  RequestOutcome,
  CONTENT_DISCARDED,
  outcomeOf,
} from '@vesk-front/requests/request-outcome';
import { isSent } from '@vesk-front/requests/request-state';
import { outcomeLinks } from '@vesk-front/requests/utils/outcome-links';
import { tellOutcome } from '@vesk-front/requests/utils/tell-outcome';
import { ReclamoFormModel, openingState } from './reclamo-form.model';

const SAVE_SUCCESS: FeedbackDialogData = {
  mark: 'success',
  header: 'Richiesta inviata!',
  message: 'La tua richiesta verrà presa in carico dai nostri operatori il prima possibile.',
};
const SAVE_ERROR = {
  header: 'Errore imprevisto',
  message: 'Sì è verificato un errore inatteso pertanto non è stato possibile salvare la richiesta.',
};

/** How long the button for drafts shows the outcome, in milliseconds. */
const DRAFT_NOTICE = 1000;

const { insert, success, error, saving, view } = ReclamoFormState;

/** What "INVIA" and "SALVA BOZZA" do: check the form, ask for a code, send, and show the outcome. */
export class ReclamoSubmission {
  private readonly dialogs = inject(MatDialog);
  private readonly dialogRef = inject(MatDialogRef, { optional: true });
  private readonly store = inject(Store);
  private readonly hasModule = injectHasModule();
  private readonly auth = this.store.selectSignal(getAuth);

  private readonly running = inject(QorFormContext).running;
  /** The form is locked until the outcome is known. */
  readonly actions: FormActions = {
    // `defer` starts the work on subscription, not when the action is called.
    saveDraft: (form) => defer(() => this.submit(form, true)),
    send: (form) => defer(() => this.submit(form, false)),
  };

  readonly isRunning = computed(() => this.running() !== null);
  readonly isSending = computed(() => this.running() === 'send');
  /**
   * `insert` is the resting state of the button, to which `tellDraft` returns after showing a
   * result.
   */
  private readonly draftOutcome = signal(insert);
  /** The state of the button for drafts. */
  readonly statoSaveBozza = computed(() => (this.running() === 'saveDraft' ? saving : this.draftOutcome()));
  readonly links = signal<TicketLinks>({});
  /** The outcome of the last try to send. */
  readonly outcome = signal<RequestOutcome>(SAVE_SUCCESS);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Kept for later tries, so that a customer whose request failed after the code was accepted
   * isn't asked for another.
   */
  private isVerified = false;

  constructor(
    private readonly model: ReclamoFormModel,
    private readonly asModal: Signal<boolean>,
  ) {}

  /** Shows the form again after a failure, with all its values. */
  goBackToEdit(): void {
    // Does nothing after a success. The mode is worked out again from the stored request, because
    // the failed try may have saved a draft: the form then no longer opens as `insert`.
    if (this.model.stato() === error) {
      this.dialogRef?.updateSize(DIALOG_BASE_WIDTH);
      this.model.stato.set(openingState(this.model.stored()));
    }
  }

  /** Deletes what the customer has written, instead of sending it as a new request. */
  discard(): void {
    // Nothing is sent here. `success` only makes the component show `outcome`, which now says that
    // the content was discarded.
    this.model.request.forget();
    this.outcome.set(CONTENT_DISCARDED);
    this.model.stato.set(success);
  }

  private async submit(form: QorFormGroup, isDraft: boolean): Promise<void> {
    // The code is asked for only after the checks have passed, and never for a draft.
    if ((await this.isReady(form, isDraft)) && (isDraft || (await this.isConfirmed()))) {
      await this.save(isDraft);
    } else if (this.destroyRef.destroyed && !isDraft) {
      // The form is gone and can't show what stopped the sending, so a message says that nothing
      // was sent. A draft ends without one.
      tellOutcome(this.dialogs, REQUEST_NOT_SENT);
    }
  }

  private async isReady(form: QorFormGroup, isDraft: boolean): Promise<boolean> {
    const { documents, sections, stored } = this.model;
    // The documents to read matter only until the request is first stored.
    const isUnread = !stored() && !documents.checkReading();
    // A draft may be saved even if `checkUploads` would fail, but `checkWaiting` applies to both
    // actions. The first failure ends the checks, and the panel opened is the one it belongs to.
    if (isUnread || !(await documents.uploads.checkWaiting()) || (!isDraft && !documents.checkUploads())) {
      form.markAllAsTouched();
      sections.openFirstError(({ kind }) => kind === (isUnread ? 'reading' : 'uploads'));
      return false;
    }
    const specializedForm = this.model.specializedForm();
    const isSpecializedValid = !specializedForm || (await isRight(specializedForm));
    // The main form is checked even if the specialized one has failed, so errors of both come up
    // in one try.
    const isValid = (await isRight(form)) && isSpecializedValid;
    if (!isValid) {
      sections.openFirstError();
    }
    return isValid;
  }

  /** Asks for a code by SMS if the request type wants one. Returns false if the customer doesn't give it. */
  private async isConfirmed(): Promise<boolean> {
    // Both the module and the request type must call for a code.
    const isAsked = this.hasModule(MODULES.smsCodes) && this.model.typeConfig.otpRequired;
    if (!isAsked || this.isVerified) {
      return true;
    }
    const dialog = openDialogOtp(this.dialogs, {
      phoneNumber: this.auth().user?.cellulare,
      smsText: this.model.config.smsText || DEFAULT_SMS_TEXT,
      validationType: 'OtpNewTicket',
    });
    const result = await firstValueFrom(dialog.afterClosed());
    // Closing the dialog without a result also counts as not verified, and the request isn't sent.
    this.isVerified = result === ValidazioneOtpDialogResult.Verified;
    return this.isVerified;
  }

  private async save(isDraft: boolean): Promise<void> {
    const { config, documents, request, stato, stored } = this.model;
    const end = await request.send(isDraft);
    // Read after sending, because a new request is stored only then.
    const idreclamo = stored()?.reclamo.idreclamo;
    // A failed file replaces the general error text with the one about uploads.
    const lacksFile = documents.uploads.uploaders.some(({ failed }) => failed().length);
    const notSent = lacksFile ? { ...SAVE_ERROR, message: `${UPLOAD_FAILED}.` } : SAVE_ERROR;
    const outcome = outcomeOf(end, idreclamo, { sent: SAVE_SUCCESS, notSent });
    this.links.set(end === 'sent' ? outcomeLinks(config.links, idreclamo ?? 0) : {});
    this.outcome.set(outcome);
    const isOpen = !this.destroyRef.destroyed;
    // The order of the cases matters. `alreadySent` and `gone` take the place of an open form even
    // for a draft. Other drafts report on their button, unless the request has been sent. A dialog
    // then shows its outcome panel, while a page or a closed form gets a separate message.
    if (isOpen && (end === 'alreadySent' || end === 'gone')) {
      this.showOutcome(error);
    } else if (isDraft && !isSent(stored())) {
      this.tellDraft(outcome);
    } else if (isOpen && this.asModal()) {
      this.showOutcome(end === 'sent' ? success : error);
    } else {
      // On a page the form stays visible, read-only once the request is sent.
      stato.set(end === 'sent' ? view : openingState(stored()));
      tellOutcome(this.dialogs, outcome);
    }
  }

  private tellDraft(outcome: RequestOutcome): void {
    const isSaved = outcome.end === 'sent';
    // After the first saved draft the request is stored, so the mode changes from `insert` to the
    // one the server allows.
    this.model.stato.set(openingState(this.model.stored()));
    this.draftOutcome.set(isSaved ? success : error);
    setTimeout(() => this.draftOutcome.set(insert), DRAFT_NOTICE);
    // In an open form, "ERRORE" on the button is enough for a refusal.
    if (!isSaved && (outcome.end !== 'notSent' || this.destroyRef.destroyed)) {
      tellOutcome(this.dialogs, outcome);
    }
  }

  /** Shows the outcome in the place of the form. */
  private showOutcome(stato: ReclamoFormState): void {
    this.model.stato.set(stato);
    this.dialogRef?.updateSize(DIALOG_FEEDBACK_WIDTH);
  }
}

/** Waits for running checks. Returns false if the customer closes the form before they end. */
function isRight(form: QorFormGroup): Promise<boolean> {
  // Closing the form can end the check without a value. `firstValueFrom` would then reject, and
  // the default gives false instead.
  return firstValueFrom(form.check(), { defaultValue: false });
}
