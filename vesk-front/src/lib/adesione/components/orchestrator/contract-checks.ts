import { Injectable, inject } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { filter, switchMap, take, timeout } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { ContractValidationsResult } from '@vesk-common/adesione/models/adesione';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { ZelkEmailValidationService } from '../../services/zelk-email-validation.service';
import { ChangeStep, SaveModelError, StartValidations } from '../../stores/adesione-store/adesione.actions';
import { CONTACT_CHECKS } from '../../stores/adesione-store/adesione.effects';
import {
  AdesioneRecoveryState,
  AdesioneValidationState,
  StepDirection,
} from '../../stores/adesione-store/adesione.models';
import {
  getStore,
  selectRecoveryState,
  selectValidationState,
} from '../../stores/adesione-store/adesione.selectors';
import { PATIENCE } from '../../utils/follow-sending';
import {
  ContractConfirmationDialogComponent,
  ContractConfirmationDialogData,
} from '../contract-confirmation-dialog/contract-confirmation-dialog.component';
import {
  RecapitiValidationDialogComponent,
  RecapitiValidationDialogData,
} from '../recapiti-validation-dialog/recapiti-validation-dialog.component';
import {
  SendRecoveryEmailDialogComponent,
  SendRecoveryEmailDialogData,
} from '../send-recovery-email-dialog/send-recovery-email-dialog.component';
import type { AdesioneOrchestratorComponent } from './adesione-orchestrator.component';

/** They are answered, or left by their own button: what the customer was asked for is still open. */
const QUESTION_DIALOG = { width: '500px', disableClose: true, autoFocus: 'dialog' };

/** Asks what the server wants to know after each save, and then goes on: to the next step, or to another page. */
@Injectable()
export class ContractChecks extends ReactiveComponent {
  private readonly store = inject(Store);
  private readonly dialog = inject(MatDialog);
  private readonly emails = inject(ZelkEmailValidationService);
  private readonly moduli = inject(ModuliService);
  private readonly state = this.store.selectSignal(getStore);
  private widget!: AdesioneOrchestratorComponent;

  follow(widget: AdesioneOrchestratorComponent): void {
    this.widget = widget;
    const recovery$ = this.store.select(selectRecoveryState).pipe(filter((recovery) => recovery !== null));
    this.subscribe(recovery$, (recovery) => this.offerRecovery(recovery));
    const validation$ = this.moduli.hasModulo(CONTACT_CHECKS).pipe(
      filter(Boolean),
      take(1),
      switchMap(() => this.store.select(selectValidationState)),
      filter((validation) => validation !== null),
    );
    this.subscribe(validation$, (validation) => this.askForContacts(validation));
  }

  private offerRecovery({
    contractRecoveryResult,
    executeValidation,
    stepDirection,
  }: AdesioneRecoveryState): void {
    const { config, extraModel, model, ui } = this.state();
    const idStage = extraModel.IdStage;
    if (!idStage || !ui.isReadyForRendering) {
      return;
    }
    const { idAdesione } = config!.adesione;
    const goOn = () => {
      if (executeValidation) {
        this.store.dispatch(new StartValidations(idStage, idAdesione, stepDirection));
      }
    };
    if (!contractRecoveryResult.sendEmail) {
      goOn();
      return;
    }
    const data: SendRecoveryEmailDialogData = {
      idStage,
      idAdesione,
      emailAddress: model.ContattoLegale?.Email as string | undefined,
      emailRequestMessage: this.widget.emailRequestMessageForContractRecovery(),
      emailPrivacyMessage: this.widget.emailPrivacyMessage(),
    };
    const dialog = this.dialog.open(SendRecoveryEmailDialogComponent, { ...QUESTION_DIALOG, data });
    this.subscribe(dialog.afterClosed(), goOn);
  }

  private askForContacts({
    contractValidationsResult: checks,
    stepDirection,
  }: AdesioneValidationState): void {
    const { extraModel, ui } = this.state();
    if (!extraModel.IdStage || !ui.isReadyForRendering) {
      return;
    }
    const { confirmEmail, confirmPhone, sendEmail } = checks.toContinue;
    if (!confirmEmail && !confirmPhone && !sendEmail) {
      this.askForSignature(checks, stepDirection);
      return;
    }
    const data: RecapitiValidationDialogData = {
      actions: checks.toContinue,
      emailValidationLandingUrl: this.widget.emailValidationLandingUrl(),
    };
    const dialog = this.dialog.open(RecapitiValidationDialogComponent, { ...QUESTION_DIALOG, data });
    this.subscribe(dialog.afterClosed().pipe(filter(Boolean)), () =>
      this.askForSignature(checks, stepDirection),
    );
  }

  private askForSignature(checks: ContractValidationsResult, stepDirection: StepDirection): void {
    const { confirmViaEmail, confirmViaPhone } = checks.toComplete;
    const goOn = () => this.goOn(checks, stepDirection);
    if (confirmViaPhone) {
      const data: ContractConfirmationDialogData = {
        actions: checks.toComplete,
        confirmViaEmailLandingUrl: this.widget.confirmViaEmailLandingUrl(),
      };
      const dialog = this.dialog.open(ContractConfirmationDialogComponent, { ...QUESTION_DIALOG, data });
      this.subscribe(dialog.afterClosed().pipe(filter(Boolean)), goOn);
    } else if (confirmViaEmail) {
      this.mailSignatureLink(goOn);
    } else {
      goOn();
    }
  }

  private mailSignatureLink(goOn: () => void): void {
    const fail = (error: unknown) => {
      this.widget.isLeaving.set(false);
      this.store.dispatch(new SaveModelError(error));
    };
    this.widget.isLeaving.set(true);
    this.subscribe(
      this.emails
        .sendLinkConfermaContrattoViaEmail(
          this.state().extraModel.IdStage!,
          this.widget.confirmViaEmailLandingUrl(),
        )
        .pipe(timeout(PATIENCE)),
      (reply) => (reply?.sent ? goOn() : fail(null)),
      fail,
    );
  }

  private goOn({ toComplete }: ContractValidationsResult, stepDirection: StepDirection): void {
    if (toComplete.confirmViaEmail) {
      this.widget.finish(this.widget.redirectAfterCompleteWithConfirmationViaEmail());
    } else if (stepDirection !== 'current') {
      this.store.dispatch(new ChangeStep(stepDirection));
    }
  }
}
