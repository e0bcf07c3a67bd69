/*
 * Turns the enrollment's actions into server calls and hands the replies back as new actions, so
 * one effect often starts the next: a saved step leads to DoRecovery, a loaded contract to
 * ChangeStep, a recovered one to RenderStep. Server calls go through serve, which keeps the latest
 * action of a type, maps failures to an error action and drops running answers when a new
 * enrollment begins. save, checkLink and showOutcome build on the same pattern for saving a step,
 * following a mailed link and opening a dialog. The effects keep no data of their own; they read
 * the current contract from the store.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, Type, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import {
  EMPTY,
  NEVER,
  Observable,
  catchError,
  defer,
  filter,
  forkJoin,
  map,
  of,
  switchMap,
  take,
  takeUntil,
  tap,
  throwError,
  timer,
} from 'rxjs';
import { ActionClass, ofAction } from '@dalo/store/store-class';
import { isSame } from '@qor/select/list-item';
import { isContractComplete } from '@vesk-common/adesione/is-contract-complete';
import { AdesioneParams } from '@vesk-common/adesione/models/adesione';
import { isGone } from '@vesk-common/http/http-utils';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { lazyService } from '@vesk-common/lazy/lazy-service';
import { lazyNotice } from '@vesk-common/lazy/lazy-notice';
import { MailedLink, injectLinkCheck } from '@vesk-common/mailed-links/mailed-link';
import { supplyCodeOf, volturaModel } from '../../helpers/voltura-model';
import { stageOfLink } from '../../utils/stage-of-link';
import * as actions from './adesione.actions';
import { getStore, selectPhase } from './adesione.selectors';
import { adesioneInitialState } from './adesione.store';

/**
 * The action is optional, because save also reports failures without naming the action, as in new
 * Failed(null). serve passes both.
 */
type Failure<A> = new (error: unknown, failedAction?: A) => Action;

/** How long a look-up waits for a newer one, in milliseconds. */
const VOLTURE_PAUSE = 1000;

/**
 * The import() stands inside a function, so the dialog's code is requested when the function is
 * called and not when this module loads.
 */
const loadLinkValidation = () =>
  import('../../components/link-validation-dialog/link-validation-dialog.component').then(
    (m) => m.LinkValidationDialogComponent,
  );
const loadFailedRecovery = () =>
  import('../../components/link-recovery-contract-dialog/link-recovery-contract-dialog.component').then(
    (m) => m.LinkRecoveryContractDialogComponent,
  );
const loadCardResult = () =>
  import('@vesk-front/fatturazione/components/modals/register-credit-card/register-credit-card-result-modal.component').then(
    (m) => m.RegisterCreditCardResultModalComponent,
  );

/** Creates the same error as a refusal of the server. */
const refusal = (flag: string) => new HttpErrorResponse({ status: 400, error: { errors: { [flag]: true } } });

/** The server calls of an enrollment. They run from the app's start, because mailed links open any page. */
@Injectable()
export class AdesioneEffects {
  /**
   * The order of the fields matters. The effects below are built by field initializers that call
   * serve at once, and serve reads actions and enrollmentBegins$, so both must be declared above
   * the first effect.
   */
  private readonly actions = inject(Actions);
  private readonly moduli = inject(ModuliService);
  private readonly askAboutLink = injectLinkCheck();

  /**
   * A lazy service is called with a callback that receives the instance and returns its
   * observable, so the effects can use it like an ordinary stream while its code is imported
   * separately.
   */
  private readonly offers = lazyService(() =>
    import('../../services/adesione.service').then((m) => m.AdesioneService),
  );
  private readonly contracts = lazyService(() =>
    import('@vesk-common/adesione/providers/adesione.repository').then((m) => m.AdesioneRepository),
  );
  private readonly validationLinks = lazyService(() =>
    import('../../services/zelk-email-validation.service').then((m) => m.ZelkEmailValidationService),
  );
  private readonly recoveryLinks = lazyService(() =>
    import('../../services/zelk-recovery-contract.service').then((m) => m.ZelkRecoveryContractService),
  );

  private readonly store = inject(Store);
  /**
   * NgRx runs the reducers before it emits to Actions, so an effect that reads state() sees the
   * result of the action it handles. enrollmentBegins$ relies on this and compares by identity: a
   * state with equal values but another reference counts as a continued contract.
   */
  private readonly state = this.store.selectSignal(getStore);
  /**
   * Emits when a new enrollment begins, and so ends the running calls. A page can replace the widget without a reload,
   * and the answers must not reach the next customer. It doesn't emit for a widget that continues the contract of a
   * mailed link.
   */
  private readonly enrollmentBegins$ = this.actions.pipe(
    ofAction(actions.OnWidgetInit),
    filter(() => this.state() === adesioneInitialState),
  );

  /**
   * An empty reply means that the token has no offer and gives InvalidTokenError. A failed call
   * gives LoadConfigError instead.
   */
  readonly loadConfig$ = this.serve(
    actions.LoadConfig,
    ({ token }) =>
      this.offers((offers) => offers.getAdesioneByToken(token)).pipe(
        map((config) =>
          config ? new actions.LoadConfigSuccess(config) : new actions.InvalidTokenError('Invalid token'),
        ),
      ),
    actions.LoadConfigError,
  );
  readonly loadConfigSuccess$ = this.serve(actions.LoadConfigSuccess, () => of(new actions.RenderStep(0)));
  /**
   * A step that can't be rendered ends in the same LoadConfigError as an offer that can't be
   * loaded.
   */
  readonly renderStepError$ = this.serve(actions.RenderStepError, ({ error }) => {
    console.error(error);
    return of(new actions.LoadConfigError(error));
  });

  readonly saveModel$ = this.save(actions.SaveModel, actions.SaveModelSuccess, actions.SaveModelError);
  readonly saveModelAndContinue$ = this.save(
    actions.SaveModelAndContinue,
    actions.SaveModelAndContinueSuccess,
    actions.SaveModelAndContinueError,
  );
  /**
   * A reply without IdStage is treated as a failure, with null as its error, so SetExtraModel
   * always receives a stage that has an id.
   */
  readonly generateStageAuth$ = this.serve(
    actions.GenerateStageAuth,
    ({ idAdesione, params }) =>
      this.contracts((contracts) => contracts.getStageAuth(idAdesione, params)).pipe(
        map((stage) =>
          stage?.IdStage ? new actions.SetExtraModel(stage) : new actions.GenerateStageAuthError(null),
        ),
      ),
    actions.GenerateStageAuthError,
  );
  /**
   * An empty reply isn't an error here: it means that the contract no longer exists, and gives
   * ContractGone. LoadModelError is left for calls that fail.
   */
  readonly loadModel$ = this.serve(
    actions.LoadModel,
    ({ idStage, token, stepDirection }) =>
      this.contracts((contracts) => contracts.getContratto(idStage, token)).pipe(
        map((saved) =>
          saved ? new actions.LoadModelSuccess(saved, stepDirection) : new actions.ContractGone(),
        ),
      ),
    actions.LoadModelError,
  );
  readonly loadModelSuccess$ = this.serve(actions.LoadModelSuccess, ({ stepDirection }) =>
    of(new actions.ChangeStep(stepDirection)),
  );
  /**
   * The trigger is the store's phase and not an action. select emits only when the value changes,
   * so the import starts once each time the phase becomes 'complete', not on each later state
   * change.
   */
  readonly complete$ = createEffect(() =>
    this.store.select(selectPhase).pipe(
      filter((phase) => phase === 'complete'),
      map(() => {
        // IdStage and Token must already be in extraModel when the phase turns 'complete'; the
        // assertions below don't check them.
        const { IdStage, Token } = this.state().extraModel;
        return new actions.ImportModel(IdStage!, Token!);
      }),
    ),
  );
  readonly importModel$ = this.serve(
    actions.ImportModel,
    ({ idStage, token }) =>
      this.contracts((contracts) => contracts.completeStepAndImportContratto(idStage, token)).pipe(
        map((reply) => (reply ? new actions.ImportModelSuccess() : new actions.ImportModelError(null))),
      ),
    actions.ImportModelError,
  );

  /** If this call fails, the customer saves the step again. */
  readonly saveModelSuccess$ = this.serve(
    actions.SaveModelSuccess,
    ({ saveResult, stepDirection }) =>
      this.contracts((contracts) =>
        contracts.getRecoveryActions(saveResult.IdStage, saveResult.Contratto.IdAdesione),
      ).pipe(map((recovery) => new actions.DoRecovery(recovery, stepDirection, true))),
    actions.SaveModelError,
  );
  /**
   * Unlike after SaveModel, the server isn't asked which recovery actions apply: the fixed {
   * sendEmail: true } is used, and the last argument is false.
   */
  readonly saveModelAndContinueSuccess$ = this.serve(
    actions.SaveModelAndContinueSuccess,
    ({ stepDirection }) => of(new actions.DoRecovery({ sendEmail: true }, stepDirection, false)),
  );
  /**
   * take(1) uses the module's setting as it is now. Without it, a later change of the setting
   * would run the validations or the step change again.
   */
  readonly startValidations$ = this.serve(
    actions.StartValidations,
    ({ idStage, idAdesione, stepDirection }) =>
      this.moduli.isOn(MODULES.contactChecks).pipe(
        take(1),
        switchMap((isOn) => {
          if (isOn) {
            return this.contracts((contracts) => contracts.getValidationActions(idStage, idAdesione)).pipe(
              map((validations) => new actions.DoValidations(validations, stepDirection)),
            );
          }
          // With the checks off there is nothing to wait for, so the step changes directly.
          // 'current' means staying on the step, so no action follows.
          return stepDirection === 'current' ? EMPTY : of(new actions.ChangeStep(stepDirection));
        }),
      ),
    actions.SaveModelError,
  );
  /** The customer doesn't wait for this call, so a failure is ignored. */
  readonly updateStep$ = this.serve(actions.UpdateStep, ({ idStage, token, step }) =>
    this.contracts((contracts) => contracts.changeStepContratto(idStage, token, step)).pipe(
      catchError(() => of(null)),
      map(() => new actions.UpdateStepSuccess()),
    ),
  );

  /**
   * The pause works as a debounce together with the switchMap in serve. With actions at 0 ms and
   * 600 ms, the second one drops the first timer, and a single call starts at 1600 ms. No error
   * action is given, so a failed look-up leaves the form as it is.
   */
  readonly retrieveVoltureData$ = this.serve(actions.RetrieveVoltureData, ({ formValues }) => {
    const { pdp, cfisc, piva, idAnagrafica, coincidenzaSedi } = formValues;
    return timer(VOLTURE_PAUSE).pipe(
      switchMap(() => this.contracts((contracts) => contracts.infoVolturato(pdp, cfisc, piva, idAnagrafica))),
      map((info) => volturaModel(info, coincidenzaSedi)),
      filter((model) => model !== null),
      // The customer may have changed the supply code meanwhile.
      filter(() => supplyCodeOf(this.state().model) === pdp),
      map((model) => new actions.LoadVoltureData(model)),
    );
  });

  readonly validEmail$ = this.checkLink(
    actions.ValidEmail,
    ({ token, authToken }, idStage) =>
      this.validationLinks((links) => links.checkTokenVerificaEmail(idStage, token)).pipe(
        map(() => new actions.ValidEmailSuccess(idStage, token, authToken)),
      ),
    actions.ValidEmailError,
  );
  readonly validEmailSuccess$ = this.showOutcome(loadLinkValidation, actions.ValidEmailSuccess);
  readonly validEmailError$ = this.showOutcome(loadLinkValidation, actions.ValidEmailError);
  readonly confirmContract$ = this.checkLink(
    actions.ConfirmContract,
    ({ token, authToken }, idStage) =>
      this.validationLinks((links) => links.checkTokenConfermaContrattoViaEmail(idStage, token)).pipe(
        map(() => new actions.ConfirmContractSuccess(idStage, token, authToken)),
      ),
    actions.ConfirmContractError,
  );
  readonly confirmContractSuccess$ = this.showOutcome(loadLinkValidation, actions.ConfirmContractSuccess);
  readonly confirmContractError$ = this.showOutcome(loadLinkValidation, actions.ConfirmContractError);

  /**
   * Both outcomes open the same modal, which gets the action itself and can tell success from
   * failure by it.
   */
  readonly registerCreditCard$ = this.showOutcome(
    loadCardResult,
    actions.RegisterCreditCardSuccess,
    actions.RegisterCreditCardFailure,
  );

  /**
   * checkLink lets a link outlive the start of a new enrollment, so this check adds the takeUntil
   * itself: its answer would otherwise put a recovered contract into the new enrollment. A
   * completed contract is answered like a server refusal. A missing recoveryStep becomes 0, and
   * the text '3' becomes 3.
   */
  readonly contractRecoveryRequest$ = this.checkLink(
    actions.ContractRecoveryRequest,
    ({ token, authToken }, idStage) =>
      this.recoveryLinks((links) => links.checkTokenRecoveryContractEmail(idStage, token, authToken)).pipe(
        map(({ isCompleted, newAuthToken, adesioneToken, recoveryStep }) =>
          isCompleted
            ? new actions.ContractRecoveryRequestError(refusal('isCompleted'))
            : new actions.ContractRecoveryRequestSuccess(
                idStage,
                token,
                newAuthToken,
                adesioneToken,
                Number(recoveryStep ?? 0),
              ),
        ),
        takeUntil(this.enrollmentBegins$),
      ),
    actions.ContractRecoveryRequestError,
  );
  readonly contractRecoveryRequestSuccess$ = this.serve(
    actions.ContractRecoveryRequestSuccess,
    ({ idStage, authToken, adesioneToken, recoveryStep }) =>
      this.loadContractWithOffer(adesioneToken, idStage, authToken).pipe(
        map(([config, saved]) => {
          // Recovery needs both the offer and the contract. The throw is caught in serve, which
          // turns it into ContractRecoveryRequestError, so the customer sees the same dialog as
          // for a refused link.
          if (!config || !saved) {
            throw refusal('recoveryError');
          }
          return new actions.ContractRecovery(config, saved, recoveryStep);
        }),
      ),
    actions.ContractRecoveryRequestError,
  );
  readonly contractRecoveryRequestError$ = this.showOutcome(
    loadFailedRecovery,
    actions.ContractRecoveryRequestError,
  );
  readonly restoreDraft$ = this.serve(
    actions.RestoreDraft,
    ({ offerToken, stage, step }) =>
      this.loadContractWithOffer(offerToken, stage.IdStage, stage.Token).pipe(
        map(([config, saved]) => {
          // The offer is tested first: if both are missing, the draft must not be reported as
          // gone.
          if (!config) {
            // The draft stays stored, because the next reload may find its offer.
            return new actions.InvalidTokenError(null);
          }
          return saved ? new actions.ContractRecovery(config, saved, step) : new actions.DraftGone();
        }),
      ),
    actions.LoadConfigError,
  );
  readonly contractRecovery$ = this.serve(actions.ContractRecovery, ({ recoveryStep }) =>
    of(new actions.RenderStep(recoveryStep)),
  );

  /** Only the latest action of a type gets an answer. After a failure, the next action still gets one. */
  private serve<A extends Action>(
    action: ActionClass<A>,
    answer: (action: A) => Observable<Action>,
    Failed?: Failure<A>,
    end$: Observable<unknown> = this.enrollmentBegins$,
  ) {
    // catchError and takeUntil belong inside switchMap, where they end one answer only. Outside
    // it, the first failure or new enrollment would end the whole effect, and later actions would
    // get no answer. defer turns an exception thrown while the answer is being built into a
    // failure that catchError can handle. A newer action unsubscribes from the older answer,
    // though the server may already have carried out that call.
    return createEffect(() =>
      this.actions.pipe(
        ofAction(action),
        switchMap((latest) =>
          defer(() => answer(latest)).pipe(
            catchError((failure) => (Failed ? of(new Failed(failure, latest)) : EMPTY)),
            takeUntil(end$),
          ),
        ),
      ),
    );
  }

  /**
   * Both save actions share these steps. The type of Saved ties the two success actions together:
   * they must accept the same three arguments.
   */
  private save<A extends actions.SaveModel | actions.SaveModelAndContinue>(
    action: ActionClass<A>,
    Saved: new (...saved: ConstructorParameters<typeof actions.SaveModelSuccess>) => Action,
    Failed: Failure<A>,
  ) {
    // The order is fixed: the last step is sent first, then the contract is saved, then the
    // reply's offer is compared. If offer 12 was sent and the reply names offer 7, a second save
    // goes out with IdStage and token null, and its reply is the one that counts. An empty reply
    // skips the comparison. The catchError at the end covers all these calls. It asks for the
    // contract only if it had an id and the failure says it is gone; other failures go on to
    // serve.
    return this.serve(
      action,
      ({ contratto, params, stepDirection }) =>
        this.sendLastStep(params).pipe(
          switchMap(() => this.contracts((contracts) => contracts.saveContratto(contratto, params))),
          switchMap((saved) =>
            // After a change to the twin offer, the server may keep the first offer: then the contract is saved as a new one.
            saved && !isSame(saved.Contratto.IdAdesione, contratto.IdAdesione)
              ? this.contracts((contracts) =>
                  contracts.saveContratto(contratto, { ...params, IdStage: null, token: null }),
                )
              : of(saved),
          ),
          map((saved) => {
            // Without an id the later calls couldn't address the contract, so such a reply counts
            // as a failed save.
            if (!saved?.IdStage) {
              return new Failed(null);
            }
            const { IdStage, Token } = saved;
            return new Saved(saved, { IdStage, Token }, stepDirection);
          }),
          catchError((failure) =>
            params.IdStage && isGone(failure) && !isContractComplete(failure)
              ? // The server, or a firewall in front of it, may refuse to save a contract that is still there.
                this.contracts((contracts) => contracts.getContratto(params.IdStage!, params.token!)).pipe(
                  map((kept) => (kept ? new Failed(failure) : new actions.ContractGone())),
                )
              : throwError(() => failure),
          ),
        ),
      Failed,
    );
  }

  /** Sends the step again, because the server requires a signature only on the last one. */
  private sendLastStep({ IdStage, token, stepIdx, isLast }: AdesioneParams): Observable<unknown> {
    // of(null) must emit a value, because the save hangs on it through switchMap; with EMPTY the
    // contract would never be saved. On the last step the contract must already have an IdStage
    // and a token.
    return isLast
      ? this.contracts((contracts) => contracts.changeStepContratto(IdStage!, token!, String(stepIdx)))
      : of(null);
  }

  private loadContractWithOffer(offerToken: string, idStage: string | number | null, token: string | null) {
    // Both calls run at the same time, and the pair arrives once, offer first, when both are
    // complete. If one fails, the whole load fails. A missing offer or contract arrives as an
    // empty value, which the callers must test.
    return forkJoin([
      this.offers((offers) => offers.getAdesioneByToken(offerToken)),
      this.contracts((contracts) => contracts.getContratto(idStage, token)),
    ]);
  }

  private checkLink<L extends MailedLink & { token: string }>(
    link: ActionClass<L>,
    check: (link: L, idStage: string | number) => Observable<Action>,
    Failed: Failure<L>,
  ) {
    // The stage id is read from the token inside the answer, so an exception there also ends in
    // Failed. NEVER replaces the usual end, so a widget that starts on the page where the link
    // opened doesn't cancel the check.
    return this.serve(
      link,
      (latest) => this.askAboutLink(check(latest, stageOfLink(latest.token))),
      Failed,
      NEVER,
    );
  }

  private showOutcome(load: () => Promise<Type<unknown>>, ...outcomes: ActionClass[]) {
    const open = lazyNotice(load);
    // dispatch: false is essential. tap passes the outcome on unchanged, so a dispatching effect
    // would send the same action again without end.
    return createEffect(
      () =>
        this.actions.pipe(
          ofAction(...outcomes),
          tap((outcome) => void open(outcome)),
        ),
      { dispatch: false },
    );
  }
}
