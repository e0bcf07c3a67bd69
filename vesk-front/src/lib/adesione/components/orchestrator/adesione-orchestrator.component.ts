import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  ViewEncapsulation,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { Actions } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import { filter, fromEvent, map, merge, of, switchMap, take } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { WindowRef } from '@qor/core/window-ref';
import { ContractValidationsResult } from '@vesk-common/adesione/models/adesione';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { ErrorFeedbackDialogComponent } from '@vesk-common/feedback/components/error-feedback-dialog/error-feedback-dialog.component';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { PageLocation } from '@vesk-common/utils/page-location.service';
import { AdesioneUrlParams } from '../../const/adesione-url-params';
import { getStepConfig } from '../../const/step-config';
import { contractFromAddress, partnerOf } from '../../helpers/contract-from-address';
import { AdesioneStorageKey } from '../../models/storage-keys';
import { ZelkEmailValidationService } from '../../services/zelk-email-validation.service';
import { ZelkErrorMessageService } from '../../services/zelk-error-message.service';
import { ZelkStageAuthEnsurerService } from '../../services/zelk-stage-auth-ensurer.service';
import * as actions from '../../stores/adesione-store/adesione.actions';
import { CONTACT_CHECKS } from '../../stores/adesione-store/adesione.effects';
import {
  AdesioneRecoveryState,
  AdesioneValidationState,
  StepDirection,
} from '../../stores/adesione-store/adesione.models';
import {
  getStore,
  selectCompletedState,
  selectRecoveryState,
  selectStateFn,
  selectStepIdxState,
  selectUiState,
  selectValidationState,
} from '../../stores/adesione-store/adesione.selectors';
import { keepOpenContract, takeOpenContract } from '../../utils/open-contract';
import { AdesioneStepComponent } from '../adesione-step/adesione-step.component';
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
import { StepIndicatorComponent } from '../step-indicator/step-indicator.component';
import { AdesioneTemplateRendererComponent } from '../template-renderer/template-renderer.component';

/** They are answered, or left by their own button: what the customer was asked for is still open. */
const QUESTION_DIALOG = { width: '500px', disableClose: true, autoFocus: 'dialog' };

const selectStepTags = selectStateFn(({ config }) => config?.template.layout);

/** Signs somebody up to the offer that the page's address names. The course of it stands in `AdesioneEffects`. */
@Component({
  selector: 'zelk-adesione, [zelk-adesione]',
  imports: [
    AdesioneStepComponent,
    AdesioneTemplateRendererComponent,
    BaseLoaderComponent,
    EmptyStateComponent,
    StepIndicatorComponent,
  ],
  providers: [ZelkErrorMessageService, ZelkStageAuthEnsurerService],
  templateUrl: './adesione-orchestrator.component.html',
  styleUrl: './adesione-orchestrator.component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'zelk-adesione' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AdesioneOrchestratorComponent extends ReactiveComponent implements OnInit {
  /** Which offers this page serves. None without it. */
  readonly tokenAcceptanceMode = input<'ALL' | 'ONLY' | 'ALL_EXCEPT'>();
  readonly includedTokens = input<readonly string[]>();
  readonly excludedTokens = input<readonly string[]>();

  readonly prevStepLabel = input<string>();
  readonly nextStepLabel = input<string>();
  readonly completeStepLabel = input<string>();
  readonly saveAndContinueLabel = input<string>();
  readonly bringUserOnTop = input(false);
  readonly showValidationBanner = input(false);

  /** HTML. */
  readonly emailRequestMessageForContractRecovery = input<string>();
  readonly emailPrivacyMessage = input<string>();

  /** The pages that mailed links lead to. */
  readonly emailValidationLandingUrl = input('');
  readonly confirmViaEmailLandingUrl = input('');

  /** Where the customer goes after all. Without one the page begins anew. */
  readonly redirectAfterComplete = input<string>();
  readonly redirectAfterCompleteWithMissingValidation = input<string>();
  readonly redirectAfterCompleteWithConfirmationViaEmail = input<string>();
  readonly redirectAfterCompleteWithConfirmationViaESignature = input<string>();
  readonly tokenNotFoundRedirectUrl = input<string>();

  private readonly store = inject(Store);
  private readonly actions = inject(Actions);
  private readonly dialog = inject(MatDialog);
  private readonly emails = inject(ZelkEmailValidationService);
  private readonly repository = inject(AdesioneRepository);
  private readonly page = inject(PageLocation);
  private readonly window = inject(WindowRef).nativeWindow;
  private readonly state = this.store.selectSignal(getStore);

  /** The address of the page that a mailed link leads to names no offer. */
  private readonly isResuming = this.state().ui.isResuming;

  protected readonly ui = this.store.selectSignal(selectUiState);
  /** Steps have no names of their own. */
  protected readonly stepTags = computed(() =>
    (this.layout() ?? []).map(({ children }) => ({ text: children[0]?.title ?? '' })),
  );
  private readonly layout = this.store.selectSignal(selectStepTags);
  protected readonly isLeaving = signal(false);

  private readonly stepIdx$ = this.store.select(selectStepIdxState).pipe(filter((idx) => idx !== null));
  protected readonly stepConfig$ = this.stepIdx$.pipe(
    map((idx) => {
      const { header, configurations } = this.state().config!.template;
      const canWait = configurations?.sendRecoveryEmailUsingAButton;
      return getStepConfig(idx, 0, header.numeroStep - 1, 'current', canWait);
    }),
  );

  constructor() {
    super();
    this.store.dispatch(new actions.OnWidgetInit());
    inject(ZelkErrorMessageService).initErrorMessages();

    const failures$ = this.store.select(selectStateFn(({ ui }) => ui.isSaveError)).pipe(filter(Boolean));
    this.subscribe(failures$, () => this.tellFailure());
    this.subscribe(this.stepIdx$, (idx) => this.tellStep(idx));
    const saves$ = this.actions.pipe(
      ofAction<Action>(actions.SaveModelSuccess, actions.SaveModelAndContinueSuccess),
    );
    this.subscribe(merge(this.stepIdx$, saves$), () => this.keepPlace());

    const recovery$ = this.store.select(selectRecoveryState).pipe(filter((recovery) => recovery !== null));
    this.subscribe(recovery$, (recovery) => this.offerRecovery(recovery));
    const validation$ = inject(ModuliService)
      .hasModulo(CONTACT_CHECKS)
      .pipe(
        filter(Boolean),
        take(1),
        switchMap(() => this.store.select(selectValidationState)),
        filter((validation) => validation !== null),
      );
    this.subscribe(validation$, (validation) => this.askForContacts(validation));

    this.subscribe(this.store.select(selectCompletedState).pipe(filter(Boolean)), () => {
      const { IdStage, Token } = this.state().extraModel;
      this.store.dispatch(new actions.ImportModel(IdStage!, Token!));
    });
    const imported$ = this.actions.pipe(
      ofAction(actions.ImportModelSuccess),
      switchMap(() => this.tellCampaign()),
    );
    this.subscribe(imported$, () => {
      const isSignedElsewhere = this.state().config?.template.validations?.eSignatureToComplete;
      this.leave(
        isSignedElsewhere
          ? this.redirectAfterCompleteWithConfirmationViaESignature()
          : this.redirectAfterComplete(),
      );
    });
  }

  ngOnInit(): void {
    const address = new URLSearchParams(this.page.search);
    const campaign = address.get(AdesioneUrlParams.CampagneMarketingCode);
    const partner = partnerOf(address);
    if (campaign) {
      localStorage.setItem(AdesioneStorageKey.CampagneMarketingCode, campaign);
    }
    if (partner) {
      localStorage.setItem(AdesioneStorageKey.Partner, partner);
    }
    if (!this.isResuming) {
      const known = localStorage.getItem(AdesioneStorageKey.Partner) ?? partner;
      this.store.dispatch(new actions.PrefillPropertiesFromUrl(contractFromAddress(address, known)));
      this.begin(address.get(AdesioneUrlParams.Token));
    }
  }

  private begin(token: string | null): void {
    const elsewhere = this.tokenNotFoundRedirectUrl();
    const left = takeOpenContract();
    if (left && (token ?? left.adesioneToken) === left.adesioneToken) {
      const { idStage, authToken, adesioneToken, step } = left;
      this.store.dispatch(
        new actions.ContractRecoveryRequestSuccess(idStage, '', authToken, adesioneToken, step),
      );
    } else if (token !== null && this.isServed(token)) {
      this.store.dispatch(new actions.LoadConfig(token));
    } else if (elsewhere) {
      this.leave(elsewhere);
    } else {
      this.store.dispatch(new actions.InvalidTokenError(null));
    }
  }

  private isServed(token: string): boolean {
    switch (this.tokenAcceptanceMode()) {
      case 'ALL':
        return true;
      case 'ONLY':
        return Boolean(this.includedTokens()?.includes(token));
      case 'ALL_EXCEPT':
        return !this.excludedTokens()?.includes(token);
      default:
        return false;
    }
  }

  /** A mailed link leads back to the step that the server knows of. */
  private tellStep(idx: number): void {
    const { IdStage, Token } = this.state().extraModel;
    if (IdStage && Token) {
      this.store.dispatch(new actions.UpdateStep(IdStage, Token, String(idx)));
    }
  }

  private keepPlace(): void {
    const { config, extraModel, ui } = this.state();
    const { IdStage, Token } = extraModel;
    if (IdStage && Token) {
      const { token } = config!.adesione;
      keepOpenContract({
        idStage: IdStage,
        authToken: Token,
        adesioneToken: token,
        step: ui.currentStepIdx!,
      });
    }
  }

  private tellFailure(): void {
    const data = {
      header: 'Errore imprevisto',
      message: "C'è stato un problema durante il salvataggio. Riprova.",
    };
    this.dialog.open(ErrorFeedbackDialogComponent, { ...NOTICE_DIALOG, data });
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
        this.store.dispatch(new actions.StartValidations(idStage, idAdesione, stepDirection));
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
      emailRequestMessage: this.emailRequestMessageForContractRecovery(),
      emailPrivacyMessage: this.emailPrivacyMessage(),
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
      emailValidationLandingUrl: this.emailValidationLandingUrl(),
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
        confirmViaEmailLandingUrl: this.confirmViaEmailLandingUrl(),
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
      this.isLeaving.set(false);
      this.store.dispatch(new actions.SaveModelError(error));
    };
    this.isLeaving.set(true);
    this.subscribe(
      this.emails.sendLinkConfermaContrattoViaEmail(
        this.state().extraModel.IdStage!,
        this.confirmViaEmailLandingUrl(),
      ),
      (reply) => (reply?.sent ? goOn() : fail(null)),
      fail,
    );
  }

  private goOn({ toContinue, toComplete }: ContractValidationsResult, stepDirection: StepDirection): void {
    const afterEmailCheck = this.redirectAfterCompleteWithMissingValidation();
    if (toComplete.confirmViaEmail) {
      this.leave(this.redirectAfterCompleteWithConfirmationViaEmail());
    } else if (toContinue.confirmEmail && afterEmailCheck) {
      this.leave(afterEmailCheck);
    } else if (stepDirection !== 'current') {
      this.store.dispatch(new actions.ChangeStep(stepDirection));
    }
  }

  private tellCampaign() {
    const campaign = localStorage.getItem(AdesioneStorageKey.CampagneMarketingCode);
    return campaign ? this.repository.trackQelmoEvent(campaign, this.state().extraModel.IdStage) : of(null);
  }

  /** For good: who comes back by a step back begins anew. */
  private leave(address: string | undefined): void {
    this.isLeaving.set(true);
    keepOpenContract(null);
    const shownAgain$ = fromEvent<PageTransitionEvent>(this.window, 'pageshow').pipe(
      filter(({ persisted }) => persisted),
    );
    this.subscribe(shownAgain$, () => this.page.reload());
    if (address) {
      this.page.assign(address);
    } else {
      this.page.reload();
    }
  }
}
