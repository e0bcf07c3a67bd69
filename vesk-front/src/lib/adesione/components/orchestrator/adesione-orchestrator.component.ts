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
import { filter, map, of, switchMap, tap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { ErrorFeedbackDialogComponent } from '@vesk-common/feedback/components/error-feedback-dialog/error-feedback-dialog.component';
import { NOTICE_DIALOG } from '@vesk-common/feedback/notice-dialog';
import { isRefusal } from '@vesk-common/http/http-utils';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { pageRestored$, renewWhenRestored } from '@vesk-common/page/page-restored';
import { getJwt } from '@vesk-common/auth/store-keys';
import { deviceStorage } from '@vesk-common/storage/browser-storage';
import { AdesioneUrlParams } from '../../const/adesione-url-params';
import { getStepConfig } from '../../const/step-config';
import { contractFromAddress, partnerOf } from '../../helpers/contract-from-address';
import { withoutOffer } from '../../helpers/without-offer';
import { AdesioneStorageKey } from '../../models/storage-keys';
import { ContractPapers } from '../../services/contract-papers.service';
import { ZelkErrorMessageService } from '../../services/zelk-error-message.service';
import { ZelkStageAuthEnsurerService } from '../../services/zelk-stage-auth-ensurer.service';
import * as actions from '../../stores/adesione-store/adesione.actions';
import { StepDirection } from '../../stores/adesione-store/adesione.models';
import {
  getStore,
  selectConfigState,
  selectPhase,
  selectRecoveryState,
  selectStateFn,
  selectStepIdxState,
  selectValidationState,
} from '../../stores/adesione-store/adesione.selectors';
import {
  OpenContract,
  doubtOpenContract,
  findOpenContract,
  forgetOpenContract,
  keepOpenContract,
} from '../../utils/open-contract';
import { AdesioneStepComponent } from '../adesione-step/adesione-step.component';
import { OpenContractDialogComponent } from '../open-contract-dialog/open-contract-dialog.component';
import { StepIndicatorComponent } from '../step-indicator/step-indicator.component';
import { AdesioneTemplateRendererComponent } from '../template-renderer/template-renderer.component';
import { CheckOutcome, ContractChecks } from './contract-checks';

const selectSaveError = selectStateFn(({ ui }) => ui.isSaveError);

/**
 * Signs somebody up to the offer that the page's address names: takes up what was left open, draws the steps, and leaves
 * the page. The course between them stands in `AdesioneEffects`.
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
  providers: [ContractChecks, ContractPapers, ZelkErrorMessageService, ZelkStageAuthEnsurerService],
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
  private readonly checks = inject(ContractChecks);
  private readonly dialog = inject(MatDialog);
  private readonly repository = inject(AdesioneRepository);
  protected readonly page = inject(PageLocation);
  private readonly state = this.store.selectSignal(getStore);
  private readonly address = new URLSearchParams(this.page.search);

  /** The address of the page that a mailed link leads to names no offer. */
  protected readonly isResuming = this.state().ui.isResuming;
  /** The page asks when it loads again. */
  protected readonly canBeginAnew = signal(false);
  private isBegun = false;
  /** Whose contract it is. Another tab may sign somebody else in while it is on the screen. */
  private owner = this.store.selectSignal(getJwt)()?.userId;

  private readonly progress = this.store.selectSignal(selectPhase);
  private readonly isLeaving = signal(false);
  protected readonly phase = computed(() => (this.isLeaving() ? 'leaving' : this.progress()));
  protected readonly hasStep = computed(() => ['open', 'saving', 'complete'].includes(this.phase()));
  private readonly frame = viewChild.required(AdesioneStepComponent);
  /** A step that a mailed link has brought back is built before the view knows it. */
  private readonly renderer = viewChild(AdesioneTemplateRendererComponent);

  private readonly mailSettings = computed(() => ({
    emailRequestMessage: this.emailRequestMessageForContractRecovery(),
    emailPrivacyMessage: this.emailPrivacyMessage(),
    emailValidationLandingUrl: this.emailValidationLandingUrl(),
    confirmViaEmailLandingUrl: this.confirmViaEmailLandingUrl(),
  }));

  private readonly config = this.store.selectSignal(selectConfigState);
  /** Steps have no names of their own. */
  protected readonly stepTags = computed(() =>
    (this.config()?.template.layout ?? []).map(({ children }) => ({ text: children[0]?.title ?? '' })),
  );
  protected readonly stepIdx = this.store.selectSignal(selectStepIdxState);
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
    // All but a password that was not saved comes back.
    renewWhenRestored(() => {
      const { model, extraModel } = this.state();
      const password = model.Utente?.['Password'];
      return Boolean(password) && password !== extraModel.savedPassword;
    });
    this.subscribe(this.store.select(getStore), () => this.keepPlace());
    this.subscribe(this.stepIdx$, (idx) => this.tellStep(idx));
    this.subscribe(this.store.select(selectSaveError).pipe(filter(Boolean)), () =>
      this.tellFailure("C'è stato un problema durante il salvataggio. Riprova."),
    );
    this.subscribe(this.actions.pipe(ofAction(actions.LoadModelError)), () =>
      this.tellFailure('Non è stato possibile tornare al passo precedente. Riprova.'),
    );

    // From a save to the next step, or to another page.
    const recovery$ = this.store.select(selectRecoveryState).pipe(filter((recovery) => recovery !== null));
    this.subscribe(recovery$, (recovery) => this.checks.offerRecovery(recovery, this.mailSettings()));
    const validation$ = this.store.select(selectValidationState).pipe(filter((asked) => asked !== null));
    this.subscribe(validation$, ({ contractValidationsResult, stepDirection }) => {
      const outcome$ = this.checks.ask(contractValidationsResult, this.mailSettings());
      this.frame().context.lockUntil(outcome$.pipe(tap((outcome) => this.goOn(outcome, stepDirection))));
    });
    const imported$ = this.actions.pipe(
      ofAction(actions.ImportModelSuccess),
      switchMap(() => this.tellCampaign()),
    );
    this.subscribe(imported$, () => this.goOn('imported'));
  }

  ngOnInit(): void {
    const { address } = this;
    const token = address.get(AdesioneUrlParams.Token);
    address.delete(AdesioneUrlParams.Token);
    const broughtBy = {
      [AdesioneStorageKey.CampagneMarketingCode]: address.get(AdesioneUrlParams.CampagneMarketingCode),
      [AdesioneStorageKey.Partner]: partnerOf(address),
    };
    Object.entries(broughtBy).forEach(([key, value]) => value && deviceStorage.setItem(key, value));
    if (!this.isResuming) {
      this.prefillFromAddress();
      this.begin(token);
    }
  }

  private prefillFromAddress(): void {
    const partner = deviceStorage.getItem(AdesioneStorageKey.Partner) ?? partnerOf(this.address);
    const model = contractFromAddress(this.address, partner);
    this.store.dispatch(new actions.PrefillPropertiesFromUrl(model));
  }

  private begin(token: string | null): void {
    const { left, isSure } = findOpenContract(token, this.owner);
    if (!left || !this.isServed(token ?? left.adesioneToken)) {
      this.load(token);
    } else if (isSure) {
      this.resume(left, token);
    } else if (left.stage || left.isBegun) {
      // Whoever loads the page again instead of answering is asked again.
      doubtOpenContract(left);
      const config = { ...NOTICE_DIALOG, disableClose: true, closeOnNavigation: false };
      const answer$ = this.dialog.open(OpenContractDialogComponent, config).afterClosed();
      this.subscribe(answer$, (goesOn) => {
        if (goesOn) {
          doubtOpenContract({ ...left, userId: this.owner ?? left.userId }, false);
          this.resume(left, token);
        } else {
          this.beginAnew(token);
        }
      });
    } else {
      this.beginAnew(token);
    }
  }

  private beginAnew(token: string | null): void {
    forgetOpenContract(this.owner);
    this.load(token);
  }

  private resume(left: OpenContract, token: string | null): void {
    const { stage, adesioneToken, step, model } = left;
    this.isBegun = left.isBegun;
    this.owner ??= left.userId;
    const isSameOffer = (token ?? adesioneToken) === adesioneToken;
    this.store.dispatch(new actions.PrefillPropertiesFromUrl(isSameOffer ? model : withoutOffer(model)));
    // A new link has its own say.
    if (left.address !== this.address.toString()) {
      this.prefillFromAddress();
    }
    if (isSameOffer && step !== undefined) {
      const { IdStage, Token } = stage!;
      const refusals$ = this.actions.pipe(
        ofAction(actions.ContractRecoveryRequestError),
        filter(({ error }) => isRefusal(error)),
      );
      this.subscribe(refusals$, () => {
        doubtOpenContract(left);
        this.canBeginAnew.set(true);
      });
      this.store.dispatch(
        new actions.ContractRecoveryRequestSuccess(IdStage!, '', Token!, adesioneToken, step),
      );
      return;
    }
    if (stage) {
      this.store.dispatch(new actions.SetExtraModel(stage));
    }
    this.load(token);
  }

  private load(token: string | null): void {
    const elsewhere = this.tokenNotFoundRedirectUrl();
    if (token !== null && this.isServed(token)) {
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

  private keepPlace(): void {
    if (this.hasStep()) {
      this.isBegun ||= Boolean(this.renderer()?.form()?.dirty);
      keepOpenContract(this.state(), this.address.toString(), this.isBegun, this.owner);
    }
  }

  /** A mailed link leads back to the step that the server knows of. */
  private tellStep(idx: number): void {
    const { IdStage, Token } = this.state().extraModel;
    if (IdStage && Token) {
      this.store.dispatch(new actions.UpdateStep(IdStage, Token, String(idx)));
    }
  }

  private tellFailure(message: string): void {
    const data = { header: 'Errore imprevisto', message };
    this.dialog.open(ErrorFeedbackDialogComponent, { ...NOTICE_DIALOG, data });
  }

  private tellCampaign() {
    const campaign = deviceStorage.getItem(AdesioneStorageKey.CampagneMarketingCode);
    return campaign ? this.repository.trackQelmoEvent(campaign, this.state().extraModel.IdStage) : of(null);
  }

  private goOn(outcome: CheckOutcome | 'imported', stepDirection: StepDirection = 'current'): void {
    if (outcome !== 'clear') {
      // Who comes back by a step back begins anew.
      forgetOpenContract(this.owner);
      this.nameOffer();
      this.leave(this.addressAfter(outcome));
    } else if (stepDirection !== 'current') {
      this.store.dispatch(new actions.ChangeStep(stepDirection));
    }
  }

  /** Mailed links lead to an address without one, which says that there is no such page once it is loaded again. */
  private nameOffer(): void {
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
    // Who had to confirm the address at once has done so. Who was only sent the link may not have.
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
