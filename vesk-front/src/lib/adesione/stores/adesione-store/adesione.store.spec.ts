/*
 * Runs lists of actions through the reducer built from `AdesioneStore` and compares the state that
 * comes out. No effects run here, so a course has to name each follow-up action itself, such as
 * `RenderStepSuccess` after a change of step. Courses are put together from shared actions, and
 * their order matters because `after` applies them one by one to the initial state. The cases
 * cover moving between steps, the phase, merging the server's contract with unsaved changes,
 * failures, and the start of a new widget.
 */
import { Action } from '@ngrx/store';
import { createStateReducer } from '@dalo/store/store-class';
import { AdesioneConfig, AdesioneSaveModel } from '@vesk-common/adesione/models/adesione';
import { enteredSinceSave } from '../../helpers/entered-since-save';
import * as actions from './adesione.actions';
import { AdesioneState } from './adesione.models';
import { AdesionePhase, selectPhase } from './adesione.selectors';
import { AdesioneStore, adesioneInitialState } from './adesione.store';

const reduce = createStateReducer<AdesioneState>(AdesioneStore);
/**
 * Starts from the initial state object itself, not a copy, so a test can use `toBe` to prove that
 * a course ended in a full reset.
 */
const after = (...done: Action[]) => done.reduce<AdesioneState>(reduce, adesioneInitialState);

/**
 * `changeStep` reads nothing of the config but `numeroStep`. Two steps make 1 the last index.
 */
const offer = { template: { header: { numeroStep: 2 } } } as AdesioneConfig;
const saved: AdesioneSaveModel = { IdStage: 9, Token: 't', Contratto: { IdAdesione: 4, EE: { Pod: 'IT1' } } };
/**
 * Leaves the first step open at index 0. Without the last action the step is still being built,
 * which the phase table uses for `loading`.
 */
const shown = [
  new actions.LoadConfig('abc'),
  new actions.LoadConfigSuccess(offer),
  new actions.RenderStep(0),
  new actions.RenderStepSuccess(),
];
/**
 * `SaveModel` also waits for the missing checks, unlike `SaveModelAndContinue`, so the phase stays
 * `saving` after the save itself has succeeded.
 */
const save = new actions.SaveModel({}, {}, 'next');
const next = new actions.ChangeStep('next');

// From index 0, the first `next` gives 1. The second would give 2, which is past the last index,
// so the index stays 1 and the enrollment is complete.
it.each<[string, Action[], number, boolean]>([
  ['back from the first', [new actions.ChangeStep('prev')], 0, false],
  ['on', [next], 1, false],
  ['not at all', [new actions.ChangeStep('current')], 0, false],
  ['past the last', [next, next], 1, true],
])('the customer moves between the steps: %s', (_, moves, index, isCompleted) => {
  expect(after(...shown, ...moves).ui).toMatchObject({ currentStepIdx: index, isCompleted });
});

/**
 * The reducer marks the model in the state as saved, not the contract passed here. Patches placed
 * before this action therefore count as saved, and later ones as unsaved.
 */
const checked = new actions.SaveModelSuccess(saved, { IdStage: 9, Token: 't' }, 'next');
/**
 * Ends the loading that `next` starts. Without it, the last row of the phase table would end in
 * `loading` instead of `open`.
 */
const built = new actions.RenderStepSuccess();

it.each<[AdesionePhase, Action[]]>([
  ['idle', [new actions.OnWidgetInit()]],
  ['not-found', [new actions.InvalidTokenError(null)]],
  ['loading', [new actions.InvalidTokenError(null), new actions.ContractRecoveryRequest('link', 't')]],
  ['loading', shown.slice(0, -1)],
  ['open', shown],
  ['failed', [...shown, next, new actions.LoadConfigError(null)]],
  ['saving', [...shown, save]],
  ['saving', [...shown, save, checked]],
  ['open', [...shown, save, checked, new actions.ValidationLoaded()]],
  ['loading', [...shown, save, checked, next]],
  ['open', [...shown, save, new actions.SaveModelError(null)]],
  ['complete', [...shown, next, built, save, checked, next]],
  ['open', [...shown, next, built, save, checked, next, new actions.ImportModelError(null)]],
])('an enrollment has the phase %s', (phase, course) => {
  // The projector takes the enrollment state directly, so the test needs no root state with the
  // feature key.
  expect(selectPhase.projector(after(...course))).toBe(phase);
});

it('a step changes only its own fields, and removes those that are deleted', () => {
  const { model } = after(
    new actions.PrefillPropertiesFromUrl({ Info: { Operazione: 'Switch' } }),
    new actions.ModelValuePatch({ Pagamento: { CodiceIBAN: 'IT60', Carica: 50 }, GAS: { Pdr: '2' } }),
    new actions.ModelValuePatch(
      { EE: { Anno: 4 } },
      {
        Info: { Operazione: 'deleted' },
        GAS: { Pdr: 'deleted' },
        Pagamento: { Carica: 'deleted', ConfermaPagamentoRicorrente: 'deleted' },
      },
    ),
  );
  // `GAS` lost its only field and is now undefined, which `toEqual` treats like a missing key.
  // `Info` keeps its field although the patch names it as deleted.
  expect(model).toEqual({
    Info: { Operazione: 'Switch' },
    Pagamento: { CodiceIBAN: 'IT60' },
    EE: { Anno: 4 },
  });
});

/**
 * Replaces the entities of `saved` instead of merging with them, so `EE` is there only if a test
 * passes it.
 */
const contract = (entities: object): AdesioneSaveModel => ({
  ...saved,
  Contratto: { IdAdesione: 4, ...entities },
});

it('after a step back, unsaved changes replace the values from the server', () => {
  const { model } = after(
    new actions.ModelValuePatch({ EE: { Pod: 'IT1', Anno: 4 }, GAS: { Pdr: '2' } }),
    checked,
    new actions.ModelValuePatch({ EE: { Anno: 5 } }, { GAS: { Pdr: 'deleted' } }),
    new actions.LoadModelSuccess(contract({ EE: { Pod: 'IT2', Anno: 4 }, GAS: { Pdr: '2' } }), 'prev'),
  );
  // `Pod` is unchanged since the save, so the server's IT2 wins. `Anno` went from 4 to 5 after the
  // save, so 5 stays. The deleted `Pdr` must not come back with the server's value.
  expect(model).toEqual({ EE: { Pod: 'IT2', Anno: 5 }, GAS: {} });
});

it('after a step back, fields without a value on the server stay as they were, and count as saved', () => {
  const state = after(
    new actions.ModelValuePatch({ Pagamento: { CartaDiCredito: 'T1', Carica: null } }),
    checked,
    new actions.ModelValuePatch({ EE: { Anno: null } }),
    new actions.LoadModelSuccess(
      contract({ Pagamento: { CartaDiCredito: null, Carica: null }, EE: null }),
      'prev',
    ),
  );
  expect(state.model).toEqual({ Pagamento: { CartaDiCredito: 'T1', Carica: null }, EE: { Anno: null } });
  // T1 was part of the last save, and a null from the server must not turn it into an unsaved
  // change.
  expect(enteredSinceSave(state)).toEqual({});
});

it("a draft doesn't replace what was saved elsewhere meanwhile", () => {
  const recovery = new actions.ContractRecovery(
    offer,
    contract({ EE: { Pod: 'IT1', Anno: 4 }, Pagamento: { CodiceIBAN: 'IT60' } }),
    0,
  );
  const typed = new actions.PrefillPropertiesFromUrl({ EE: { Anno: 5 } });
  const Pagamento = { CodiceIBAN: 'IT60' };
  // Nothing was saved in this state before, so the typed 5 counts as unsaved and goes over the
  // server's 4. Fields that were not typed come from the server.
  expect(after(typed, recovery).model).toEqual({ EE: { Pod: 'IT1', Anno: 5 }, Pagamento });
  const link = new actions.ContractRecoveryRequest('link', 't');
  // The request for a mailed link empties the model first, so the typed 5 is gone and the server's
  // 4 stays.
  expect(after(typed, link, recovery).model).toEqual({ EE: { Pod: 'IT1', Anno: 4 }, Pagamento });
});

const failure = (errors: object) => ({ error: { errors } });

// In the second row, two `next` actions complete the enrollment before the import fails, so the
// failure has to take `isCompleted` back.
it.each<[string, Action[]]>([
  ['a save', [save, new actions.SaveModelError(null)]],
  ['the last import', [next, next, new actions.ImportModelError(null)]],
  ['a save that was refused', [save, new actions.SaveModelError(failure({ Pod: true }))]],
])('the customer can try again after a failure, which is shown once: %s', (_, failed) => {
  const state = after(...shown, ...failed);
  expect(state.stepForm).toMatchObject({ isSaving: false, isLoadingValidations: false });
  expect(state.ui).toMatchObject({ isSaveError: true, isCompleted: false });
  // Each action is applied to the same failed state, so each must clear the error without help
  // from the others.
  for (const action of [new actions.ChangeStep('prev'), save, new actions.LoadModel(9, 't', 'prev')]) {
    expect(reduce(state, action).ui.isSaveError).toBe(false);
  }
});

it('a failed save completes the enrollment if the contract is already complete', () => {
  const { ui } = after(...shown, save, new actions.SaveModelError(failure({ isCompleted: true })));
  expect(ui).toMatchObject({ isSaveError: false, isCompleted: true });
});

describe('a new widget', () => {
  it('continues the contract of a mailed link once', () => {
    const request = new actions.ContractRecoveryRequest('link', 't');
    const recovery = [new actions.ContractRecovery(offer, saved, 1), new actions.RenderStep(1)];
    const begin = new actions.OnWidgetInit();
    // The widget may start before or after the contract arrives. Both orders must give the same
    // result.
    for (const course of [
      [request, begin, ...recovery],
      [request, ...recovery, begin],
    ]) {
      const { ui, config, model, extraModel } = after(...course);
      expect(config).toBe(offer);
      expect([ui.currentStepIdx, ui.isInitializingForm]).toEqual([1, true]);
      expect([model, extraModel.IdStage]).toEqual([{ EE: { Pod: 'IT1' } }, 9]);
      // The first start has used up `isResuming`, so another one resets everything.
      expect(after(...course, begin)).toBe(adesioneInitialState);
    }
  });

  // Status 0 means that no answer came, so the link may still be good. A contract that is already
  // complete counts as gone.
  it.each([
    [{ status: 400 }, true],
    [failure({ isCompleted: true }), true],
    [failure({ recoveryError: true }), false],
    [{ status: 0 }, false],
  ])('says that a page is gone only if the server refuses it: %o', (error, isInvalidTokenError) => {
    // The widget starts after the error here, and must still show it.
    const course = [
      new actions.ContractRecoveryRequest('link', 't'),
      new actions.ContractRecoveryRequestError(error),
      new actions.OnWidgetInit(),
    ];
    expect(after(...course).ui).toMatchObject({
      isInvalidTokenError,
      isConfigLoadingError: !isInvalidTokenError,
      isInitializingForm: false,
    });
  });

  it('keeps nothing of an earlier one', () => {
    expect(after(...shown, next, next, new actions.OnWidgetInit())).toBe(adesioneInitialState);
  });
});
