import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  ViewEncapsulation,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { Actions } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { Observable, filter, map, of, switchMap, take, tap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { ErrorFeedbackDialogComponent } from '@vesk-common/feedback/components/error-feedback-dialog/error-feedback-dialog.component';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { pageRestored$, renewWhenRestored } from '@vesk-common/page/page-restored';
import { deviceStorage } from '@vesk-common/storage/browser-storage';
import { AdesioneUrlParams } from '../../const/adesione-url-params';
import { getStepConfig } from '../../const/step-config';
import { contractFromAddress, partnerOf } from '../../helpers/contract-from-address';
import { enteredSinceSave } from '../../helpers/entered-since-save';
import { shownValues } from '../../helpers/without-offer';
import { AdesioneStorageKey } from '../../models/storage-keys';
import { ContractUploads } from '../../services/contract-uploads.service';
import { ZelkErrorMessageService } from '../../services/zelk-error-message.service';
import { ZelkStageAuthEnsurerService } from '../../services/zelk-stage-auth-ensurer.service';
import * as actions from '../../stores/adesione-store/adesione.actions';
import { ContrattoAdesione, StepDirection } from '../../stores/adesione-store/adesione.models';
import {
  getStore,
  selectConfigState,
  selectPhase,
  selectRecoveryState,
  selectStateFn,
  selectStepIdxState,
  selectValidationState,
} from '../../stores/adesione-store/adesione.selectors';
import { ContractDraft, deleteDraft, findDraft, writeDraft } from '../../utils/contract-draft';
import { AdesioneStepComponent } from '../adesione-step/adesione-step.component';
import { StepIndicatorComponent } from '../step-indicator/step-indicator.component';
import { AdesioneTemplateRendererComponent } from '../template-renderer/template-renderer.component';
import { CheckOutcome, ContractChecks } from './contract-checks';

const selectSaveError = selectStateFn(({ ui }) => ui.isSaveError);

/**
 * The enrollment widget. A customer accepts the offer that the page's address names, and signs its contract. This
 * component restores the draft of this tab, draws the steps, and then opens another page. `AdesioneEffects` has the
 * calls to the server.
 */
@Component({
  selector: 'zelk-adesione, [zelk-adesione]',
  imports: [
    AdesioneStepComponent,
    AdesioneTemplateRendererComponent,
    BaseLoaderComponent,
    EmptyStateComponent,
    MatButton,
    StepIndicatorComponent,
  ],
  providers: [ContractChecks, ContractUploads, ZelkErrorMessageService, ZelkStageAuthEnsurerService],
  templateUrl: './adesione-orchestrator.component.html',
  styleUrl: './adesione-orchestrator.component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'zelk-adesione' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AdesioneOrchestratorComponent extends ReactiveComponent implements OnInit {
  /** The offers that this page accepts. Without a mode it accepts none. */
  readonly tokenAcceptanceMode = input<'ALL' | 'ONLY' | 'ALL_EXCEPT'>();
  readonly includedTokens = input<readonly string[]>();
  readonly excludedTokens = input<readonly string[]>();

  readonly prevStepLabel = input<string>();
  readonly nextStepLabel = input<string>();
  readonly completeStepLabel = input<string>();
  readonly saveAndContinueLabel = input<string>();
  readonly bringUserOnTop = input(false);
  readonly showValidationBanner = input(false);

  /** These texts are HTML. */
  readonly emailRequestMessageForContractRecovery = input<string>();
  readonly emailPrivacyMessage = input<string>();

  /** The pages that the links in emails open. */
  readonly emailValidationLandingUrl = input('');
  readonly confirmViaEmailLandingUrl = input('');

  /** The page that opens after the contract. Without an address this page is reloaded. */
  readonly redirectAfterComplete = input<string>();
  readonly redirectAfterCompleteWithMissingValidation = input<string>();
  readonly redirectAfterCompleteWithConfirmationViaEmail = input<string>();
  readonly redirectAfterCompleteWithConfirmationViaESignature = input<string>();
  readonly tokenNotFoundRedirectUrl = input<string>();

  private readonly store = inject(Store);
  private readonly actions = inject(Actions);
  private readonly checks = inject(ContractChecks);
  private readonly dialog = inject(MatDialog);
  private readonly repository = inject(AdesioneRepository);
  protected readonly page = inject(PageLocation);
  private readonly state = this.store.selectSignal(getStore);
  private readonly address = new URLSearchParams(this.page.search);

  /** True if a mailed link restores a contract. The page's address names no offer then. */
  protected readonly isResuming = this.state().ui.isResuming;

  private readonly progress = this.store.selectSignal(selectPhase);
  private readonly isLeaving = signal(false);
  protected readonly phase = computed(() => (this.isLeaving() ? 'leaving' : this.progress()));
  protected readonly hasStep = computed(() => ['open', 'saving', 'complete'].includes(this.phase()));
  private readonly frame = viewChild.required(AdesioneStepComponent);

  private readonly mailSettings = computed(() => ({
    emailRequestMessage: this.emailRequestMessageForContractRecovery(),
    emailPrivacyMessage: this.emailPrivacyMessage(),
    emailValidationLandingUrl: this.emailValidationLandingUrl(),
    confirmViaEmailLandingUrl: this.confirmViaEmailLandingUrl(),
  }));

  private readonly config = this.store.selectSignal(selectConfigState);
  /** Steps have no titles, so the title of the first section is shown. */
  protected readonly stepTags = computed(() =>
    (this.config()?.template.layout ?? []).map(({ children }) => ({ text: children[0]?.title ?? '' })),
  );
  protected readonly stepIdx = this.store.selectSignal(selectStepIdxState);
  private readonly stepIdx$ = this.store.select(selectStepIdxState).pipe(filter((idx) => idx !== null));
  protected readonly stepConfig$ = this.stepIdx$.pipe(
    map((idx) => {
      const { header, configurations } = this.state().config!.template;
      const canSaveForLater = configurations?.sendRecoveryEmailUsingAButton;
      return getStepConfig(idx, 0, header.numeroStep - 1, 'current', canSaveForLater);
    }),
  );

  constructor() {
    super();
    this.store.dispatch(new actions.OnWidgetInit());
    inject(ZelkErrorMessageService).initErrorMessages();
    // Another person may step back to this page and find the typed password. The reload removes it and restores the
    // draft.
    renewWhenRestored(() => Boolean(enteredSinceSave(this.state()).Utente?.['Password']));
    this.subscribe(this.store.select(getStore), () => this.storeDraft());
    this.subscribe(this.stepIdx$, (idx) => this.sendStep(idx));
    this.subscribe(this.store.select(selectSaveError).pipe(filter(Boolean)), () =>
      this.showFailure("C'è stato un problema durante il salvataggio. Riprova."),
    );
    this.subscribe(this.actions.pipe(ofAction(actions.LoadModelError)), () =>
      this.showFailure('Non è stato possibile tornare al passo precedente. Riprova.'),
    );
    this.subscribe(this.actions.pipe(ofAction(actions.ContractGone)), () => {
      const { config, model } = this.state();
      this.beginAnew(config!.adesione.token, model);
    });

    // After a save: the link to continue later, the checks, and the next step or page.
    const recovery$ = this.store.select(selectRecoveryState).pipe(filter((recovery) => recovery !== null));
    this.subscribe(recovery$, (recovery) => this.checks.offerRecovery(recovery, this.mailSettings()));
    const validation$ = this.store.select(selectValidationState).pipe(filter((asked) => asked !== null));
    this.subscribe(validation$, ({ contractValidationsResult, stepDirection }) => {
      const outcome$ = this.checks.ask(contractValidationsResult, this.mailSettings());
      this.frame().context.lockUntil(outcome$.pipe(tap((outcome) => this.openNext(outcome, stepDirection))));
    });
    const imported$ = this.actions.pipe(
      ofAction(actions.ImportModelSuccess),
      switchMap(() => this.tellUnsavedChanges()),
      switchMap(() => this.callCampaign()),
    );
    this.subscribe(imported$, () => this.openNext('imported'));
  }

  ngOnInit(): void {
    const { address } = this;
    const token = address.get(AdesioneUrlParams.Token);
    address.delete(AdesioneUrlParams.Token);
    const referral = {
      [AdesioneStorageKey.CampagneMarketingCode]: address.get(AdesioneUrlParams.CampagneMarketingCode),
      [AdesioneStorageKey.Partner]: partnerOf(address),
    };
    Object.entries(referral).forEach(([key, value]) => value && deviceStorage.setItem(key, value));
    if (!this.isResuming) {
      this.begin(token);
    }
  }

  private prefillFromAddress(): void {
    const partner = deviceStorage.getItem(AdesioneStorageKey.Partner) ?? partnerOf(this.address);
    const model = contractFromAddress(this.address, partner);
    this.store.dispatch(new actions.PrefillPropertiesFromUrl(model));
  }

  private begin(token: string | null): void {
    const isServed = token !== null && this.isServed(token);
    const draft = isServed ? findDraft(token) : undefined;
    // A saved contract already has the values from the address, and the customer may have changed them.
    if (draft?.step === undefined) {
      this.prefillFromAddress();
    }
    if (draft) {
      this.resume(draft);
    } else if (isServed) {
      this.store.dispatch(new actions.LoadConfig(token));
    } else {
      this.refuseOffer();
    }
  }

  private resume({ token, stage, step, typed }: ContractDraft): void {
    if (step === undefined) {
      if (stage) {
        this.store.dispatch(new actions.SetExtraModel(stage));
      }
      // The customer may have typed these values for the twin offer, whose form has other fields.
      const offer$ = this.store.select(selectConfigState).pipe(filter((offer) => offer !== null));
      this.subscribe(offer$.pipe(take(1)), (offer) =>
        this.store.dispatch(new actions.PrefillPropertiesFromUrl(shownValues(typed, offer))),
      );
      this.store.dispatch(new actions.LoadConfig(token));
      return;
    }
    this.store.dispatch(new actions.PrefillPropertiesFromUrl(typed));
    this.subscribe(this.actions.pipe(ofAction(actions.DraftGone)), () => this.beginAnew(token, typed));
    this.store.dispatch(new actions.RestoreDraft(token, stage!, step));
  }

  /** The server no longer has the contract. After a notice, a reload begins a new one with the typed values. */
  private beginAnew(token: string, typed: ContrattoAdesione): void {
    // Later changes of the store must not replace this draft.
    this.isLeaving.set(true);
    // The files belong to the old contract.
    writeDraft({ token, typed: { ...typed, uploads: undefined } });
    const data = {
      mark: 'info',
      header: 'Ricominciamo dal primo passo',
      message:
        "Il contratto che avevi iniziato non è più disponibile. Se l'avevi già completato, contattaci prima di compilarlo di nuovo. Altrimenti controlla i dati e completa quelli che mancano.",
    };
    const notice = this.dialog.open(ErrorFeedbackDialogComponent, { ...NOTICE_DIALOG, data });
    this.subscribe(notice.afterClosed(), () => this.leave(undefined));
  }

  private refuseOffer(): void {
    const redirectUrl = this.tokenNotFoundRedirectUrl();
    if (redirectUrl) {
      this.leave(redirectUrl);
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

  private storeDraft(): void {
    if (this.hasStep()) {
      const { config, extraModel, saved, ui } = this.state();
      const { IdStage, Token } = extraModel;
      this.addOfferToAddress();
      writeDraft({
        token: config!.adesione.token,
        stage: IdStage ? { IdStage, Token } : undefined,
        step: saved ? ui.currentStepIdx! : undefined,
        typed: enteredSinceSave(this.state()),
      });
    }
  }

  /** The server needs the step, because a mailed link restores the contract at that step. */
  private sendStep(idx: number): void {
    const { IdStage, Token } = this.state().extraModel;
    if (IdStage && Token) {
      this.store.dispatch(new actions.UpdateStep(IdStage, Token, String(idx)));
    }
  }

  private showFailure(message: string): void {
    const data = { header: 'Errore imprevisto', message };
    this.dialog.open(ErrorFeedbackDialogComponent, { ...NOTICE_DIALOG, data });
  }

  /** If the answer to an import was lost, the customer may have changed a contract that was complete. */
  private tellUnsavedChanges(): Observable<unknown> {
    const state = this.state();
    if (!state.saved || !Object.keys(enteredSinceSave(state)).length) {
      return of(null);
    }
    const data = {
      mark: 'info',
      header: 'Il contratto è già completo',
      message: 'Ciò che hai cambiato dopo non ne fa parte: contattaci.',
    };
    return this.dialog.open(ErrorFeedbackDialogComponent, { ...NOTICE_DIALOG, data }).afterClosed();
  }

  private callCampaign() {
    const campaign = deviceStorage.getItem(AdesioneStorageKey.CampagneMarketingCode);
    return campaign ? this.repository.trackQelmoEvent(campaign, this.state().extraModel.IdStage) : of(null);
  }

  private openNext(outcome: CheckOutcome | 'imported', stepDirection: StepDirection = 'current'): void {
    if (outcome !== 'clear') {
      // A customer who steps back to this page starts a new contract.
      deleteDraft(this.state().config!.adesione.token);
      this.leave(this.addressAfter(outcome));
    } else if (stepDirection !== 'current') {
      this.store.dispatch(new actions.ChangeStep(stepDirection));
    }
  }

  /** Mailed links open this page without the offer in its address. A reload needs it to find the draft. */
  private addOfferToAddress(): void {
    const address = new URL(this.page.href);
    if (!address.searchParams.has(AdesioneUrlParams.Token)) {
      address.searchParams.set(AdesioneUrlParams.Token, this.state().config!.adesione.token);
      this.page.replaceState(address.href);
    }
  }

  private addressAfter(outcome: 'link-mailed' | 'imported'): string | undefined {
    const { config, validation } = this.state();
    if (outcome === 'link-mailed') {
      return this.redirectAfterCompleteWithConfirmationViaEmail();
    }
    if (config?.template.validations?.eSignatureToComplete) {
      return this.redirectAfterCompleteWithConfirmationViaESignature();
    }
    // With `confirmEmail` the customer has confirmed the address by now. With `sendEmail` alone this may be missing.
    const { confirmEmail, sendEmail } = validation?.contractValidationsResult.toContinue ?? {};
    return (
      (sendEmail && !confirmEmail && this.redirectAfterCompleteWithMissingValidation()) ||
      this.redirectAfterComplete()
    );
  }

  private leave(address: string | undefined): void {
    this.isLeaving.set(true);
    this.subscribe(pageRestored$, () => this.page.renew());
    if (address) {
      this.page.assign(address);
    } else {
      this.page.reload();
    }
  }
}
