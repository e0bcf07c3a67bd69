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
import { onlyAwaits } from '../../utils/only-awaits';

/** Hosts pass empty texts where they have none of their own. */
const or = (label: string) => (own: string | null | undefined) => own || label;

/**
 * Stands around a step of the enrollment and saves it. What stands inside builds the form, and attaches it with
 * `formActions` to the form context here.
 */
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
  readonly prevStepLabel = input('Indietro', { transform: or('Indietro') });
  readonly nextStepLabel = input('Avanti', { transform: or('Avanti') });
  readonly completeStepLabel = input('Completa', { transform: or('Completa') });
  readonly saveAndContinueLabel = input('Salva e continua dopo', { transform: or('Salva e continua dopo') });
  /** Where a form with errors leads, in place of the first of them. */
  readonly bringUserOnTop = input(false);
  readonly showValidationBanner = input(false);

  readonly context = inject(QorFormContext);
  protected readonly stepConfig = signal<StepConfig | undefined>(undefined);
  protected readonly formHasErrors = signal(false);

  private readonly actions = inject(Actions);
  private readonly frame = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly stages = inject(ZelkStageAuthEnsurerService);
  private readonly store = inject(Store);
  private readonly state = this.store.selectSignal(getStore);
  private readonly top = viewChild.required<ElementRef<HTMLElement>>('top');

  readonly formActions: FormActions = {
    save: this.whenStepValid(() => new SaveModel(...this.contract(), 'next')),
    'save-and-continue': this.whenStepValid(() => new SaveModelAndContinue(...this.contract(), 'current')),
    'previous-step': () => {
      this.formHasErrors.set(false);
      const { IdStage, Token } = this.state().extraModel;
      this.store.dispatch(new LoadModel(IdStage, Token, 'prev'));
      return this.actions.pipe(
        ofAction<ChangeStep | LoadModelError>(ChangeStep, LoadModelError),
        take(1),
        switchMap(() => this.settled()),
      );
    },
  };

  ngOnInit(): void {
    this.subscribe(this.stepConfig$(), (stepConfig) => {
      const before = this.stepConfig();
      this.stepConfig.set(stepConfig);
      if (before && before.currentIdx !== stepConfig.currentIdx) {
        afterNextRender(() => this.beginAtTop(), { injector: this.injector });
      }
    });
    const completed$ = this.store.select(selectPhase).pipe(filter((phase) => phase === 'complete'));
    this.subscribe(completed$, () => this.context.lockUntil(this.settled()));
  }

  /** The next step stands on the screen, or this one again. After the last one the page is left: nobody signs twice. */
  private settled(): Observable<unknown> {
    return this.store.select(selectPhase).pipe(
      filter((phase) => phase === 'open'),
      take(1),
      // What is dispatched while the store tells of something else waits in this queue.
      subscribeOn(queueScheduler),
    );
  }

  private whenStepValid(save: () => Action): FormAction {
    const send: FormAction = (form) => {
      // Rules may have changed it since the form was closed.
      this.store.dispatch(patchFrom(form));
      // The contract gets its id before the first save. If the answer is lost, the next save creates no second contract.
      return this.stages.ensureStageAuth().pipe(
        map(save),
        catchError((failure) => of(new SaveModelError(failure))),
        tap((action) => this.store.dispatch(action)),
        switchMap(() => this.settled()),
      );
    };
    return (form) => {
      this.formHasErrors.set(false);
      // Without this, a save that waits for a check would go out for the next enrollment on this page.
      return whenValid(send, () => this.complain(form))(form)?.pipe(takeUntilDestroyed(this.frame));
    };
  }

  /** The button that was pressed stands at the end of the next step, too. */
  private beginAtTop(): void {
    const top = this.top().nativeElement;
    top.focus({ preventScroll: true });
    top.scrollIntoView({ block: 'start' });
  }

  private complain(form: QorFormGroup): void {
    // The fields themselves say what is still being uploaded or checked.
    if (onlyAwaits(form)) {
      return;
    }
    this.formHasErrors.set(this.showValidationBanner());
    if (this.bringUserOnTop()) {
      const { injector } = this;
      const go = () =>
        this.top().nativeElement.scrollIntoView({ behavior: 'smooth', block: 'start', inline: 'nearest' });
      // The form leads to its first error after the next drawing. This comes after that.
      afterNextRender(() => afterNextRender(go, { injector }), { injector });
    }
  }

  /** The contract to save, and the query of the save. */
  private contract(): [ReturnType<typeof GetAdesioneContratto>, ReturnType<typeof GetAdesioneParams>] {
    const { model, config, extraModel } = this.state();
    const { currentIdx, isMaxStep } = this.stepConfig()!;
    return [GetAdesioneContratto(model, config), GetAdesioneParams(extraModel, currentIdx, isMaxStep)];
  }
}
