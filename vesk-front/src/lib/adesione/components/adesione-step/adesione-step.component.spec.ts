/*
 * Runs the step component inside a small host with a real store, and checks which buttons show and
 * which actions go out. No effects classes are registered, so the tests play the server: they
 * dispatch success and failure actions themselves, and the buttons must react to the resulting
 * state. A typical test waits for rendering, fills the form, presses a button, then compares the
 * recorded actions and the labels. The recording starts after the store has been set up, so it
 * leaves out the setup actions.
 */
import { ChangeDetectionStrategy, Component, inject, input, viewChild } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { EffectsModule } from '@ngrx/effects';
import { Action, ScannedActionsSubject, Store, StoreModule } from '@ngrx/store';
import { BehaviorSubject } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { FormActions } from '@qor/forms/form-context';
import { AdesioneConfig, AdesioneSaveModel } from '@vesk-common/adesione/models/adesione';
import { getStepConfig } from '../../const/step-config';
import { ZelkStageAuthEnsurerService } from '../../services/zelk-stage-auth-ensurer.service';
import * as actions from '../../stores/adesione-store/adesione.actions';
import { AdesioneStore } from '../../stores/adesione-store/adesione.store';
import { getStore } from '../../stores/adesione-store/adesione.selectors';
import { AdesioneStepComponent } from './adesione-step.component';

/**
 * Plays the form that sits inside a step. Its required field starts empty, so the step is invalid
 * until `fill` runs.
 */
@Component({
  selector: 'step-form',
  imports: [QorFormComponentDirective],
  template: '<div [qorFormComponent]="form" [qorFormComponentActions]="formActions()"></div>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class StepFormComponent {
  readonly formActions = input.required<FormActions>();
  private readonly fb = inject(QorFormBuilder);
  readonly form = this.fb.group({
    EE: this.fb.group({ Pod: this.fb.input('', 'POD', { required: true }) }),
  });
}

/**
 * FIRST shows 'Salva e continua dopo' and 'Avanti'; LAST shows 'Indietro' and 'Completa'.
 */
const FIRST = getStepConfig(0, 0, 1, 'current', true);
const LAST = getStepConfig(1, 0, 1, 'current', true);

/**
 * The empty `nextStepLabel` is deliberate: the button must still read 'Avanti', the default.
 */
@Component({
  imports: [AdesioneStepComponent, StepFormComponent],
  template: `
    <zelk-adesione-step #frame nextStepLabel="" [showValidationBanner]="true" [stepConfig$]="step$">
      <step-form [formActions]="frame.formActions" />
    </zelk-adesione-step>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly step$ = new BehaviorSubject(FIRST);
  readonly content = viewChild.required(StepFormComponent);
}

/**
 * These numbers return in the expected save: 4 as the contract's `IdAdesione`, 9 and 't' as the
 * `IdStage` and `token` of its parameters.
 */
const offer = { adesione: { idAdesione: 4 }, template: { header: { numeroStep: 2 } } } as AdesioneConfig;
const stage = { IdStage: 9, Token: 't' };
const saved: AdesioneSaveModel = { ...stage, Contratto: { IdAdesione: 4 } };

describe('the buttons of a step', () => {
  let fixture: ComponentFixture<HostComponent>;
  let store: Store;
  let dispatched: Action[];

  beforeEach(() => {
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({ adesione: createStateReducer(AdesioneStore) }),
        EffectsModule.forRoot([]),
      ],
      providers: [ZelkStageAuthEnsurerService],
    });
    store = TestBed.inject(Store);
    // Brings the store to an open first step that already has a stage. The stored Pod 'IT1'
    // differs from what `fill` enters, so a save with the stale value would be noticed.
    dispatch(
      new actions.LoadConfigSuccess(offer),
      new actions.RenderStep(0),
      new actions.RenderStepSuccess(),
      new actions.ModelValuePatch({ EE: { Pod: 'IT1' } }),
      new actions.SetExtraModel(stage),
    );
    dispatched = [];
    TestBed.inject(ScannedActionsSubject).subscribe((action) => dispatched.push(action));
    fixture = TestBed.createComponent(HostComponent);
  });

  const dispatch = (...done: Action[]) => done.forEach((action) => store.dispatch(action));
  // Waits for rendering first, then leaves out buttons inside a `.busy` element, which stand for
  // the saving state.
  const buttons = async () => {
    await fixture.whenStable();
    return [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')].filter(
      (button) => !button.closest('.busy'),
    );
  };
  const labels = async () => (await buttons()).map(({ textContent }) => textContent?.trim());
  // Clicks the same element twice, like an impatient customer, so each test that presses a button
  // also covers double clicks. If no button has the label, nothing is clicked and a later
  // expectation has to fail.
  const press = async (label: string) => {
    const button = (await buttons()).find(({ textContent }) => textContent?.trim() === label);
    button?.click();
    button?.click();
  };
  const fill = () => fixture.componentInstance.content().form.setValue({ EE: { Pod: 'IT2' } });

  it('save a valid step once, and let the customer try again after a failure', async () => {
    expect(await labels()).toEqual(['Salva e continua dopo', 'Avanti']);
    await press('Avanti');
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toContain('Alcuni campi non sono validi');
    // An invalid form sends nothing at all, not even the patch that comes before a save.
    expect(dispatched).toEqual([]);

    fill();
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).not.toContain('Alcuni campi non sono validi');
    await press('Avanti');
    expect(await labels()).toEqual(['Sto salvando…']);
    const contract = { EE: { Pod: 'IT2' }, IdAdesione: 4 };
    const params = { IdStage: 9, token: 't', stepIdx: 0, isLast: false };
    // The first action, cut off here, is the patch that copies the form into the store. The
    // contract is built after it, hence 'IT2' and not 'IT1'. The single save shows that the second
    // click had no effect.
    expect(dispatched.slice(1)).toEqual([new actions.SaveModel(contract, params, 'next')]);
    dispatch(new actions.SaveModelError(null));
    expect(await labels()).toEqual(['Salva e continua dopo', 'Avanti']);

    await press('Salva e continua dopo');
    expect(dispatched.at(-1)).toEqual(new actions.SaveModelAndContinue(contract, params, 'current'));
    // Saving with 'current' stays on the step, so the buttons return without a new rendering.
    dispatch(new actions.SaveModelAndContinueSuccess(saved, stage, 'current'));
    expect(await labels()).toEqual(['Salva e continua dopo', 'Avanti']);
  });

  it.each([
    ['a running upload', { uploading: true }],
    ['a check that the server could not make', { unchecked: true }],
  ])('show no error banner while the form only waits for %s', async (_name, errors) => {
    await fixture.whenStable();
    const { form } = fixture.componentInstance.content();
    // Adding a validator doesn't run it. The `fill` that follows sets the value and so triggers
    // the validation.
    form.controls['EE'].get('Pod')!.addValidators(() => errors);
    fill();
    await press('Avanti');
    await fixture.whenStable();
    expect(form.valid).toBe(false);
    expect(fixture.nativeElement.textContent).not.toContain('Alcuni campi non sono validi');
    expect(dispatched).toEqual([]);
  });

  it('stay hidden until the next step is drawn, and for good after the last step', async () => {
    await fixture.whenStable();
    fill();
    await press('Avanti');
    // Neither the successful save nor the change of step may release the buttons, or the customer
    // could press them on the old step. That takes the `RenderStepSuccess` below.
    for (const action of [
      new actions.SaveModelSuccess(saved, stage, 'next'),
      new actions.ChangeStep('next'),
    ]) {
      dispatch(action);
      expect(await labels()).toEqual(['Sto salvando…']);
    }
    fixture.componentInstance.step$.next(LAST);
    dispatch(new actions.RenderStepSuccess());
    expect(await labels()).toEqual(['Indietro', 'Completa']);

    await press('Completa');
    // No `RenderStepSuccess` follows this time, so the buttons stay hidden.
    dispatch(new actions.SaveModelSuccess(saved, stage, 'next'), new actions.ChangeStep('next'));
    expect(await labels()).toEqual(['Sto salvando…']);
  });

  it('are hidden again after the signature, until the import fails', async () => {
    fixture.componentInstance.step$.next(LAST);
    dispatch(new actions.RenderStep(1), new actions.RenderStepSuccess());
    await fixture.whenStable();
    fill();
    await press('Completa');
    dispatch(new actions.SaveModelSuccess(saved, stage, 'next'), new actions.ValidationLoaded());
    expect(await labels()).toEqual(['Indietro', 'Completa']);
    const before = dispatched.length;
    // No button is pressed here: the component itself locks the form when the store reaches the
    // phase 'complete'.
    dispatch(new actions.ChangeStep('next'));
    expect(await labels()).toEqual(['Sto salvando…']);
    dispatch(new actions.ImportModelError(null));
    expect(await labels()).toEqual(['Indietro', 'Completa']);
    // The two are the actions dispatched by this test, so locking and releasing the form send none
    // of their own.
    expect(dispatched).toHaveLength(before + 2);
  });

  it('save a contract only after the server has created its stage', async () => {
    dispatch(new actions.SetExtraModel({ IdStage: null, Token: null }));
    await fixture.whenStable();
    fill();
    // The first round answers with a failure, which must bring the buttons back, since the second
    // round presses again. That round delivers the stage, and the error flag must be false
    // afterwards.
    for (const isSaveError of [true, false]) {
      await press('Avanti');
      expect(dispatched.at(-1)).toBeInstanceOf(actions.GenerateStageAuth);
      expect(await labels()).toEqual(['Sto salvando…']);
      dispatch(isSaveError ? new actions.GenerateStageAuthError(null) : new actions.SetExtraModel(stage));
      expect(store.selectSignal(getStore)().ui.isSaveError).toBe(isSaveError);
    }
    // The stage had no id when the button was pressed. The 9 shows that the parameters are read
    // after the answer has arrived.
    const save = { type: actions.SaveModel.type, params: { IdStage: 9 } };
    expect(dispatched.at(-1)).toMatchObject(save);
    expect(await labels()).toEqual(['Sto salvando…']);
    dispatch(new actions.SaveModelError(null));
    expect(await labels()).toEqual(['Salva e continua dopo', 'Avanti']);
  });

  it('save nothing after the widget was removed', async () => {
    dispatch(new actions.SetExtraModel({ IdStage: null, Token: null }));
    await fixture.whenStable();
    fill();
    await press('Avanti');
    fixture.destroy();
    // The stage arrives after the component is gone. Had the waiting save survived, a `SaveModel`
    // would follow as the last action.
    dispatch(new actions.OnWidgetInit(), new actions.SetExtraModel(stage));
    expect(dispatched.at(-1)).toBeInstanceOf(actions.SetExtraModel);
  });

  // The form is never filled here, because going back skips the validity check. Meanwhile
  // 'Completa' stays visible and just 'Indietro' disappears.
  it('lead back from an invalid step, and show again if that fails', async () => {
    fixture.componentInstance.step$.next(LAST);
    await press('Indietro');
    expect(dispatched).toEqual([new actions.LoadModel(9, 't', 'prev')]);
    expect(await labels()).toEqual(['Completa']);
    dispatch(new actions.LoadModelError(null));
    expect(await labels()).toEqual(['Indietro', 'Completa']);
  });
});
