import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  OnInit,
  afterNextRender,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { Actions } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import {
  Observable,
  catchError,
  filter,
  map,
  of,
  queueScheduler,
  subscribeOn,
  switchMap,
  take,
  tap,
} from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { QorDefaultFormActions } from '@qor/forms/default-form-actions.component';
import { FormAction, FormActions, QorFormContext, whenValid } from '@qor/forms/form-context';
import { QorFormGroup } from '@qor/forms/form-group';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { GetAdesioneContratto, GetAdesioneParams } from '../../helpers/adesione-contratto';
import { patchFrom } from '../../helpers/form-patch';
import { StepConfig } from '../../models/step-config';
import { ZelkStageAuthEnsurerService } from '../../services/zelk-stage-auth-ensurer.service';
import {
  ChangeStep,
  LoadModel,
  LoadModelError,
  SaveModel,
  SaveModelAndContinue,
  SaveModelError,
} from '../../stores/adesione-store/adesione.actions';
import { getStore, selectPhase } from '../../stores/adesione-store/adesione.selectors';
import { hasOnlyPendingErrors } from '../../utils/pending-errors';

/** Uses the default if the embedding page passes an empty label. */
const withDefault = (label: string) => (value: string | null | undefined) => value || label;

/** The buttons of a step, which save it. The component inside builds the form and gets `formActions`. */
@Component({
  selector: 'zelk-adesione-step, [zelk-adesione-step]',
  imports: [FormRefusalComponent, MatButton, QorDefaultFormActions],
  templateUrl: './adesione-step.component.html',
  styleUrl: './adesione-step.component.scss',
  hostDirectives: [QorFormContext],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AdesioneStepComponent extends ReactiveComponent implements OnInit {
  readonly stepConfig$ = input.required<Observable<StepConfig>>();
  readonly prevStepLabel = input('Indietro', { transform: withDefault('Indietro') });
  readonly nextStepLabel = input('Avanti', { transform: withDefault('Avanti') });
  readonly completeStepLabel = input('Completa', { transform: withDefault('Completa') });
  readonly saveAndContinueLabel = input('Salva e continua dopo', {
    transform: withDefault('Salva e continua dopo'),
  });
  /** True scrolls a form with errors to its top, not to its first error. */
  readonly bringUserOnTop = input(false);
  readonly showValidationBanner = input(false);

  readonly context = inject(QorFormContext);
  protected readonly stepConfig = signal<StepConfig | undefined>(undefined);
  protected readonly formHasErrors = signal(false);

  private readonly actions = inject(Actions);
  private readonly component = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly stages = inject(ZelkStageAuthEnsurerService);
  private readonly store = inject(Store);
  private readonly state = this.store.selectSignal(getStore);
  private readonly top = viewChild.required<ElementRef<HTMLElement>>('top');

  readonly formActions: FormActions = {
    save: this.whenStepValid(() => new SaveModel(...this.saveArgs(), 'next')),
    'save-and-continue': this.whenStepValid(() => new SaveModelAndContinue(...this.saveArgs(), 'current')),
    'previous-step': () => {
      this.formHasErrors.set(false);
      const { IdStage, Token } = this.state().extraModel;
      this.store.dispatch(new LoadModel(IdStage, Token, 'prev'));
      return this.actions.pipe(
        ofAction<ChangeStep | LoadModelError>(ChangeStep, LoadModelError),
        take(1),
        switchMap(() => this.stepOpens()),
      );
    },
  };

  ngOnInit(): void {
    this.subscribe(this.stepConfig$(), (stepConfig) => {
      const before = this.stepConfig();
      this.stepConfig.set(stepConfig);
      if (before && before.currentIdx !== stepConfig.currentIdx) {
        afterNextRender(() => this.goToTop(), { injector: this.injector });
      }
    });
    const completed$ = this.store.select(selectPhase).pipe(filter((phase) => phase === 'complete'));
    this.subscribe(completed$, () => this.context.lockUntil(this.stepOpens()));
  }

  /** Emits when a step is open. After a successful last step it never does: the customer can't sign twice. */
  private stepOpens(): Observable<unknown> {
    return this.store.select(selectPhase).pipe(
      filter((phase) => phase === 'open'),
      take(1),
      // NgRx queues actions that are dispatched while the store emits. This subscription waits for them.
      subscribeOn(queueScheduler),
    );
  }

  private whenStepValid(save: () => Action): FormAction {
    const send: FormAction = (form) => {
      // While the form was locked, rules may have changed it without telling the store.
      this.store.dispatch(patchFrom(form));
      // The contract gets its id before the first save. If the answer is lost, the next save creates no second contract.
      return this.stages.ensureStageAuth().pipe(
        map(save),
        catchError((failure) => of(new SaveModelError(failure))),
        tap((action) => this.store.dispatch(action)),
        switchMap(() => this.stepOpens()),
      );
    };
    return (form) => {
      this.formHasErrors.set(false);
      // Otherwise a save that still waits for a check could go out for the next enrollment on this page.
      return whenValid(send, () => this.showErrors(form))(form)?.pipe(takeUntilDestroyed(this.component));
    };
  }

  /** Moves focus and page to the top of a new step, because the pressed button is at its end. */
  private goToTop(): void {
    const top = this.top().nativeElement;
    top.focus({ preventScroll: true });
    top.scrollIntoView({ block: 'start' });
  }

  private showErrors(form: QorFormGroup): void {
    // The fields tell by themselves that they are being uploaded or checked.
    if (hasOnlyPendingErrors(form)) {
      return;
    }
    this.formHasErrors.set(this.showValidationBanner());
    const corrected$ = form.statusChanges.pipe(filter((status) => status === 'VALID'));
    this.subscribe(corrected$.pipe(take(1)), () => this.formHasErrors.set(false));
    if (this.bringUserOnTop()) {
      const { injector } = this;
      const go = () =>
        this.top().nativeElement.scrollIntoView({ behavior: 'smooth', block: 'start', inline: 'nearest' });
      // The form scrolls to its first error after the next rendering. This must come later.
      afterNextRender(() => afterNextRender(go, { injector }), { injector });
    }
  }

  private saveArgs(): [ReturnType<typeof GetAdesioneContratto>, ReturnType<typeof GetAdesioneParams>] {
    const { model, config, extraModel } = this.state();
    const { currentIdx, isMaxStep } = this.stepConfig()!;
    return [GetAdesioneContratto(model, config), GetAdesioneParams(extraModel, currentIdx, isMaxStep)];
  }
}
