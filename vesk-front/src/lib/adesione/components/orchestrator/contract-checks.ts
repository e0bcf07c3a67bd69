import { ComponentType } from '@angular/cdk/overlay';
import { DestroyRef, Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { Observable, catchError, filter, map, of, switchMap, tap } from 'rxjs';
import { ContractValidationsResult } from '@vesk-common/adesione/models/adesione';
import { ErrorFeedbackDialogComponent } from '@vesk-common/feedback/components/error-feedback-dialog/error-feedback-dialog.component';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { isRefusal } from '@vesk-common/http/http-utils';
import { ZelkEmailValidationService } from '../../services/zelk-email-validation.service';
import { StartValidations, ValidationLoaded } from '../../stores/adesione-store/adesione.actions';
import { AdesioneRecoveryState } from '../../stores/adesione-store/adesione.models';
import { getStore } from '../../stores/adesione-store/adesione.selectors';
import { ContractConfirmationDialogComponent } from '../contract-confirmation-dialog/contract-confirmation-dialog.component';
import {
  RecapitiValidationDialogComponent,
  RecapitiValidationDialogData,
} from '../recapiti-validation-dialog/recapiti-validation-dialog.component';
import {
  SendRecoveryEmailDialogComponent,
  SendRecoveryEmailDialogData,
} from '../send-recovery-email-dialog/send-recovery-email-dialog.component';

/** Texts for the customer and target pages for links in emails, from the inputs of `zelk-adesione`. */
type MailSettings = Pick<SendRecoveryEmailDialogData, 'emailRequestMessage' | 'emailPrivacyMessage'> &
  Pick<RecapitiValidationDialogData, 'emailValidationLandingUrl'> & { confirmViaEmailLandingUrl: string };

/** `clear`: nothing is missing. `link-mailed`: the customer signs with the link in an email. */
export type CheckOutcome = 'clear' | 'link-mailed';

/** The questions to the customer after a save: a link to continue later, the contacts to confirm, and the signature. */
@Injectable()
export class ContractChecks {
  private readonly dialog = inject(MatDialog);
  private readonly emails = inject(ZelkEmailValidationService);
  private readonly store = inject(Store);
  private readonly state = this.store.selectSignal(getStore);
  private readonly destroyRef = inject(DestroyRef);

  /** Offers an email with a link to continue later. Checks that are due follow, whether it was sent or not. */
  offerRecovery(
    { contractRecoveryResult, executeValidation, stepDirection }: AdesioneRecoveryState,
    mails: MailSettings,
  ): void {
    const { config, extraModel, model } = this.state();
    const idStage = extraModel.IdStage!;
    const { idAdesione } = config!.adesione;
    const emailAddress = model.ContattoLegale?.Email as string | undefined;
    const data: SendRecoveryEmailDialogData = { idStage, idAdesione, emailAddress, ...mails };
    const offered$ = contractRecoveryResult.sendEmail
      ? this.open(SendRecoveryEmailDialogComponent, data)
      : of(null);
    offered$
      .pipe(
        filter(() => executeValidation),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => this.store.dispatch(new StartValidations(idStage, idAdesione, stepDirection)));
  }

  /** Completes without an outcome if the customer goes back, or if the email with the link could not be sent. */
  ask({ toContinue, toComplete }: ContractValidationsResult, mails: MailSettings): Observable<CheckOutcome> {
    const { confirmEmail, confirmPhone, sendEmail } = toContinue;
    const contacts: RecapitiValidationDialogData = { actions: toContinue, ...mails };
    const confirmed$ =
      confirmEmail || confirmPhone || sendEmail
        ? this.open(RecapitiValidationDialogComponent, contacts)
        : of(true);
    return confirmed$.pipe(
      filter(Boolean),
      switchMap(() => this.sign(toComplete, mails)),
      filter(Boolean),
      map(() => (toComplete.confirmViaEmail ? 'link-mailed' : 'clear')),
      takeUntilDestroyed(this.destroyRef),
    );
  }

  /** The server may require a code from an SMS, a link in an email, or both. */
  private sign(
    { confirmViaPhone, confirmViaEmail }: ContractValidationsResult['toComplete'],
    { confirmViaEmailLandingUrl }: MailSettings,
  ): Observable<unknown> {
    const signed$ = confirmViaPhone ? this.open(ContractConfirmationDialogComponent) : of(true);
    return signed$.pipe(
      filter(Boolean),
      switchMap(() => (confirmViaEmail ? this.mailLink(confirmViaEmailLandingUrl) : of(true))),
    );
  }

  private mailLink(landingUrl: string): Observable<unknown> {
    const { IdStage } = this.state().extraModel;
    return this.emails.sendLinkConfermaContrattoViaEmail(IdStage!, landingUrl).pipe(
      map((reply) => reply?.sent),
      catchError((failure) => of(isRefusal(failure) ? false : undefined)),
      tap((isSent) => isSent || this.showMissingLink(isSent === false)),
    );
  }

  /** Asks the customer to save the step again. The server then requires only what is still missing. */
  private showMissingLink(isRefused: boolean): void {
    this.store.dispatch(new ValidationLoaded());
    const link = "l'email con il link per confermare il contratto";
    const problem = isRefused ? `${link} non è partita` : `non sappiamo se ${link} è partita`;
    const data = {
      mark: isRefused ? 'error' : 'info',
      header: 'Manca la conferma via email',
      message: `I tuoi dati sono salvati, ma ${problem}. Chiudi e prosegui di nuovo per riceverla.`,
    };
    this.dialog.open(ErrorFeedbackDialogComponent, { ...NOTICE_DIALOG, data });
  }

  /** The dialog closes only by its own buttons, because a tap beside it would lose the question. */
  private open(question: ComponentType<unknown>, data?: object): Observable<unknown> {
    const config = { width: '500px', disableClose: true, autoFocus: 'dialog', data };
    return this.dialog.open(question, config).afterClosed();
  }
}
