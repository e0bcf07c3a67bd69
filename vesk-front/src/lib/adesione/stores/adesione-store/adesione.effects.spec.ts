/*
 * Runs the enrollment's effects with the real reducer in an NgRx store, while fakes stand in for
 * the server, the dialogs and the address bar and record how they are used. Each test calls
 * `start` with the server's answers, dispatches an action, waits for what follows and compares it
 * with the expected actions, calls or dialogs. The tables cover the plain outcomes of one action;
 * the single tests cover order, late answers and repeats.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EffectsModule } from '@ngrx/effects';
import { Action, ScannedActionsSubject, Store, StoreModule } from '@ngrx/store';
import { NEVER, Subject, defer, isObservable, of, throwError } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { AdesioneConfig, AdesioneSaveModel, InfoVolturato } from '@vesk-common/adesione/models/adesione';
import { AddressCleaner } from '@vesk-common/page/address-cleaner.service';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { AdesioneService } from '../../services/adesione.service';
import { ZelkEmailValidationService } from '../../services/zelk-email-validation.service';
import { ZelkRecoveryContractService } from '../../services/zelk-recovery-contract.service';
import { stageOfLink } from '../../utils/stage-of-link';
import * as actions from './adesione.actions';
import { AdesioneEffects } from './adesione.effects';
import { AdesioneStore } from './adesione.store';

/** The server's answer to each call. */
type Answers = Record<string, unknown>;

/**
 * `answers` names the server calls that a test allows; another one finds no function and fails.
 * `hasContactChecks` sets the flag of the module for contact checks, and null stands for modules
 * that are unknown.
 */
function start(answers: Answers, hasContactChecks: boolean | null = true) {
  const calls: unknown[][] = [];
  // One object plays all four services, so their methods share one set of names and one record of
  // calls.
  const server = Object.fromEntries(
    Object.entries(answers).map(([name, answer]) => [
      name,
      (...sent: unknown[]) => {
        // Recorded before the reply is made, so `calls` also shows requests that fail or stay
        // unanswered.
        calls.push([name, ...sent]);
        const reply = typeof answer === 'function' ? answer(...sent) : answer;
        // An observable is passed on as it is, which lets a test delay, fail or vary the answer.
        // Other values, null included, are emitted at once.
        return isObservable(reply) ? reply : of(reply);
      },
    ]),
  );
  const opened: [string, unknown][] = [];
  // Loads the component as a real dialog would, and records its name without a leading underscore,
  // together with its data. The dialog stays open for the whole test, because `beforeClosed` never
  // emits.
  const open = async (load: () => Promise<Type<unknown>>, { data }: { data: unknown }) => {
    opened.push([(await load()).name.replace(/^_/, ''), data]);
    return { beforeClosed: () => NEVER, close: () => {} };
  };
  const cleanHash = vi.fn();
  // With null the whole map is missing, which differs from a module that is known to be off.
  const moduli = hasContactChecks === null ? null : { 'fen-hvc-x-002': hasContactChecks };
  TestBed.configureTestingModule({
    imports: [
      StoreModule.forRoot({
        adesione: createStateReducer(AdesioneStore),
        moduli: () => ({ loading: false, loaded: true, moduli }),
      }),
      EffectsModule.forRoot([AdesioneEffects]),
    ],
    providers: [
      ...[AdesioneRepository, AdesioneService, ZelkEmailValidationService, ZelkRecoveryContractService].map(
        (provide) => ({ provide, useValue: server }),
      ),
      { provide: LazyDialog, useValue: { open, prepare: async () => {} } },
      { provide: AddressCleaner, useValue: { cleanHash } },
    ],
  });
  const store = TestBed.inject(Store);
  const dispatched: Action[] = [];
  // Subscribed after the store is set up, so NgRx's own first actions aren't recorded and the
  // test's action is entry 0.
  TestBed.inject(ScannedActionsSubject).subscribe((action) => dispatched.push(action));
  return { dispatch: (action: Action) => store.dispatch(action), dispatched, calls, opened, cleanHash };
}

const failure = new Error('no answer');
const failed = throwError(() => failure);
const refused = new HttpErrorResponse({ status: 403 });
const config = { adesione: { idAdesione: 4 } } as AdesioneConfig;
/**
 * The offer id 5 equals the one that `save` sends. A different id in the answer would cause a
 * second save as a new contract.
 */
const saved: AdesioneSaveModel = { IdStage: 9, Token: 't', Contratto: { IdAdesione: 5 } };
const stage = { IdStage: 9, Token: 't' };
const save = new actions.SaveModel({ IdAdesione: 5 }, { IdStage: 9, token: 't', stepIdx: 0 }, 'next');
const saveForLater = new actions.SaveModelAndContinue({ IdAdesione: 5 }, {}, 'current');
const validate = new actions.StartValidations(9, 5, 'next');
const validations = { toContinue: {}, toComplete: {} } as never;

// Each row holds its name, the action, the server's answers and the actions that must follow, in
// that order. A null answer and a failed request are separate cases: null gives an outcome such as
// `InvalidTokenError` or `ContractGone`, while a failure hands its error on.
it.each<[string, Action, Answers, Action[]]>([
  [
    'shows the first step of an offer',
    new actions.LoadConfig('abc'),
    { getAdesioneByToken: config },
    [new actions.LoadConfigSuccess(config), new actions.RenderStep(0)],
  ],
  [
    'finds no offer',
    new actions.LoadConfig('abc'),
    { getAdesioneByToken: null },
    [new actions.InvalidTokenError('Invalid token')],
  ],
  [
    'fails to load an offer',
    new actions.LoadConfig('abc'),
    { getAdesioneByToken: failed },
    [new actions.LoadConfigError(failure)],
  ],
  [
    'asks whether a link to continue later is due after a save',
    save,
    { saveContratto: saved, getRecoveryActions: { sendEmail: false } },
    [
      new actions.SaveModelSuccess(saved, stage, 'next'),
      new actions.DoRecovery({ sendEmail: false }, 'next', true),
    ],
  ],
  [
    'gets the id of its offer back as text',
    saveForLater,
    { saveContratto: { ...saved, Contratto: { IdAdesione: '5' } } },
    [
      expect.objectContaining({ type: actions.SaveModelAndContinueSuccess.type }),
      new actions.DoRecovery({ sendEmail: true }, 'current', false),
    ],
  ],
  ['fails to save', save, { saveContratto: null }, [new actions.SaveModelError(null)]],
  [
    'gets a saved contract without an id',
    save,
    { saveContratto: { Contratto: saved.Contratto } },
    [new actions.SaveModelError(null)],
  ],
  [
    'fails to learn whether a link to continue later is due',
    save,
    { saveContratto: saved, getRecoveryActions: failed },
    [new actions.SaveModelSuccess(saved, stage, 'next'), new actions.SaveModelError(failure)],
  ],
  [
    'offers a link to continue later',
    saveForLater,
    { saveContratto: saved },
    [
      new actions.SaveModelAndContinueSuccess(saved, stage, 'current'),
      new actions.DoRecovery({ sendEmail: true }, 'current', false),
    ],
  ],
  [
    'fails to save for later',
    saveForLater,
    { saveContratto: failed },
    [new actions.SaveModelAndContinueError(failure)],
  ],
  [
    'is refused its first save',
    saveForLater,
    { saveContratto: throwError(() => refused), getContratto: null },
    [new actions.SaveModelAndContinueError(refused)],
  ],
  [
    'asks which checks are missing',
    validate,
    { getValidationActions: validations },
    [new actions.DoValidations(validations, 'next')],
  ],
  [
    'fails to learn which checks are missing',
    validate,
    { getValidationActions: failed },
    [new actions.SaveModelError(failure)],
  ],
  [
    'goes back with the contract from the server',
    new actions.LoadModel(9, 't', 'prev'),
    { getContratto: saved },
    [new actions.LoadModelSuccess(saved, 'prev'), new actions.ChangeStep('prev')],
  ],
  [
    'fails to go back',
    new actions.LoadModel(9, 't', 'prev'),
    { getContratto: failed },
    [new actions.LoadModelError(failure)],
  ],
  [
    'has no contract on the server any more when it goes back',
    new actions.LoadModel(9, 't', 'prev'),
    { getContratto: null },
    [new actions.ContractGone()],
  ],
  [
    'gets a stage',
    new actions.GenerateStageAuth(4, {}),
    { getStageAuth: stage },
    [new actions.SetExtraModel(stage)],
  ],
  [
    'gets no stage',
    new actions.GenerateStageAuth(4, {}),
    { getStageAuth: null },
    [new actions.GenerateStageAuthError(null)],
  ],
  [
    'gets a stage without an id',
    new actions.GenerateStageAuth(4, {}),
    { getStageAuth: { Token: 't' } },
    [new actions.GenerateStageAuthError(null)],
  ],
  [
    'completes a contract',
    new actions.ImportModel(9, 't'),
    { completeStepAndImportContratto: {} },
    [new actions.ImportModelSuccess()],
  ],
  [
    'fails to complete a contract',
    new actions.ImportModel(9, 't'),
    { completeStepAndImportContratto: null },
    [new actions.ImportModelError(null)],
  ],
  [
    'sends the step, and ignores a failure',
    new actions.UpdateStep(9, 't', '1'),
    { changeStepContratto: failed },
    [new actions.UpdateStepSuccess()],
  ],
])('an enrollment %s', async (_, action, answers, expected) => {
  const { dispatch, dispatched, calls } = start(answers);
  dispatch(action);
  // The effects can answer later than the dispatch, so the comparison is repeated until it holds
  // or times out.
  await vi.waitFor(() => expect(dispatched).toEqual([action, ...expected]));
  // Skips the first call. A row that answers `getRecoveryActions` must have asked for it second,
  // with stage 9 and offer 5 from the saved contract. The other rows must have made no second
  // call; so a refused first save, which has no stage yet, doesn't look the contract up.
  const [, asked] = calls;
  expect(asked).toEqual(answers['getRecoveryActions'] && ['getRecoveryActions', 9, 5]);
});

// The second and third columns are the server's answers for the offer and for the contract.
it.each<[string, unknown, unknown, Action]>([
  ['is restored', config, saved, new actions.ContractRecovery(config, saved, 1)],
  ['finds no offer', null, saved, new actions.InvalidTokenError(null)],
  ['has no contract on the server any more', config, null, new actions.DraftGone()],
  ['fails to load', config, failed, new actions.LoadConfigError(failure)],
])('a draft %s', async (_, getAdesioneByToken, getContratto, outcome) => {
  const { dispatch, dispatched, calls } = start({ getAdesioneByToken, getContratto });
  dispatch(new actions.RestoreDraft('abc', stage, 1));
  // Looks only at the first action after the request, because a restored contract goes on to open
  // its step.
  await vi.waitFor(() => expect(dispatched[1]).toEqual(outcome));
  // Both requests are made in each row, even if the offer turns out to be missing.
  expect(calls).toEqual([
    ['getAdesioneByToken', 'abc'],
    ['getContratto', 9, 't'],
  ]);
});

/**
 * The flag tells that the contract is complete rather than gone. The error of the save is
 * therefore reported, although a lookup would find nothing.
 */
const complete = new HttpErrorResponse({ status: 403, error: { errors: { isCompleted: true } } });
// A 403 alone doesn't say whether the contract still exists, so the effects look it up. If it is
// gone, that is the outcome; if it is there, the refusal itself is the error; and if the lookup
// fails, its own error is reported.
it.each<[string, HttpErrorResponse, unknown, Action]>([
  ['is gone', refused, null, new actions.ContractGone()],
  ['is still there', refused, saved, new actions.SaveModelError(refused)],
  ['fails to load', refused, failed, new actions.SaveModelError(failure)],
  ['is complete', complete, null, new actions.SaveModelError(complete)],
])('the server refuses to save a contract that %s', async (_, refusal, getContratto, outcome) => {
  const { dispatch, dispatched } = start({ saveContratto: throwError(() => refusal), getContratto });
  dispatch(save);
  await vi.waitFor(() => expect(dispatched[1]).toEqual(outcome));
});

it('a contract is imported again if the customer repeats the last step after a failure', async () => {
  // Used up one by one, as `defer` runs again for each subscription: null fails the first import,
  // and the object completes the second.
  const replies = [null, {}];
  const { dispatch, dispatched, calls } = start({
    completeStepAndImportContratto: defer(() => of(replies.shift())),
  });
  // The import needs the stage and its token, and `ChangeStep` carries neither, so they have to be
  // in the store.
  dispatch(new actions.SetExtraModel(stage));
  for (const outcome of [new actions.ImportModelError(null), new actions.ImportModelSuccess()]) {
    // No offer is loaded, so there is no further step to open and 'next' imports the contract.
    dispatch(new actions.ChangeStep('next'));
    await vi.waitFor(() => expect(dispatched.at(-1)).toEqual(outcome));
  }
  const call = ['completeStepAndImportContratto', 9, 't'];
  // An effect that ended with its first failure would leave only one call here.
  expect(calls).toEqual([call, call]);
});

it('only the offer that was requested last is shown', async () => {
  // One subject answers both requests. If the old one were still subscribed, the config would
  // arrive twice.
  const answers = new Subject<AdesioneConfig>();
  const { dispatch, dispatched, calls } = start({ getAdesioneByToken: answers });
  dispatch(new actions.LoadConfig('old'));
  // Makes sure that the first request is really open before the second replaces it.
  await vi.waitFor(() => expect(calls).toHaveLength(1));
  dispatch(new actions.LoadConfig('new'));
  await vi.waitFor(() => expect(calls).toHaveLength(2));
  answers.next(config);
  // The first two entries are the `LoadConfig` actions themselves, and a single pair may follow
  // them.
  expect(dispatched.slice(2)).toEqual([new actions.LoadConfigSuccess(config), new actions.RenderStep(0)]);
});

it('the server gets the last step before its save, because it asks for a signature only there', async () => {
  const { dispatch, dispatched, calls } = start({
    changeStepContratto: null,
    saveContratto: saved,
    getRecoveryActions: { sendEmail: false },
  });
  // `isLast` makes the difference: the step with index 1 is sent as '1' before the save, while the
  // saves in the table above go out without that call.
  dispatch(new actions.SaveModel({ IdAdesione: 5 }, { ...save.params, stepIdx: 1, isLast: true }, 'next'));
  await vi.waitFor(() => expect(dispatched).toHaveLength(3));
  // The third call, which asks about a link to continue later, doesn't matter for this order.
  expect(calls.slice(0, 2)).toEqual([
    ['changeStepContratto', 9, 't', '1'],
    ['saveContratto', expect.anything(), expect.anything()],
  ]);
});

it('a contract is saved as a new one if the server keeps the previous offer', async () => {
  const ofTwin = { IdStage: 10, Token: 'u', Contratto: { IdAdesione: 5 } };
  // The first answer still belongs to offer 4 although 5 was sent, so stage 9 can't be used for
  // the new offer. The second answer comes with a stage of its own.
  const answers = [{ ...saved, Contratto: { IdAdesione: 4 } }, ofTwin];
  const { dispatch, dispatched, calls } = start({
    saveContratto: defer(() => of(answers.shift())),
    getRecoveryActions: { sendEmail: false },
  });
  dispatch(save);
  await vi.waitFor(() => expect(dispatched).toHaveLength(3));
  // Only the second answer is reported. The first one must cause no action, or the store would
  // take over the stage of the wrong offer.
  expect(dispatched[1]).toEqual(new actions.SaveModelSuccess(ofTwin, { IdStage: 10, Token: 'u' }, 'next'));
  // The repeated save clears the stage and the token but keeps the step, and the call after it
  // uses the new stage 10 instead of 9.
  expect(calls).toEqual([
    ['saveContratto', save.contratto, save.params],
    ['saveContratto', save.contratto, { IdStage: null, token: null, stepIdx: 0 }],
    ['getRecoveryActions', 10, 5],
  ]);
});

it('a new enrollment gets no late answers of the one before, except for the mailed link that it continues', async () => {
  // Shared by all three requests, so one `next` answers each of them that is still subscribed.
  const answers = new Subject<unknown>();
  const { dispatch, dispatched, calls } = start({
    saveContratto: answers,
    checkTokenVerificaEmail: answers,
    checkTokenRecoveryContractEmail: answers,
  });
  const recovery = new actions.ContractRecoveryRequest('link|x|12', 'auth');
  const begin = new actions.OnWidgetInit();
  // Empties the record while reading it, so each comparison sees only what was dispatched since
  // the last one.
  const newActions = () => dispatched.splice(0).map(({ type }) => type);
  dispatch(save);
  dispatch(new actions.ValidEmail('link|x|12', 'auth'));
  await vi.waitFor(() => expect(calls).toHaveLength(2));
  dispatch(begin);
  // Removes the actions up to here, so that what remains is caused by the late answer.
  newActions();
  answers.next(saved);
  // The open save was dropped by the new enrollment, whereas the check of the mailed address still
  // reports its success.
  expect(newActions()).toEqual([actions.ValidEmailSuccess.type]);

  // Following a recovery link starts one widget, which must not stop the recovery. A second start
  // means another enrollment, which must.
  for (const widgets of [1, 2]) {
    dispatch(recovery);
    // Two calls were made above, so the first round waits for the third call and the second round
    // for the fourth.
    await vi.waitFor(() => expect(calls).toHaveLength(2 + widgets));
    Array.from({ length: widgets }, () => dispatch(begin));
    newActions();
    // A complete contract ends the recovery with an error right away, so no answers for the offer
    // or the contract are needed.
    answers.next({ isCompleted: true });
    expect(newActions().includes(actions.ContractRecoveryRequestError.type)).toBe(widgets === 1);
  }
});

it('without contact checks the next step opens at once, unless the customer wants to stay', () => {
  // No answers are given, so the test would also fail if the effects asked the server for checks.
  const { dispatch, dispatched } = start({}, false);
  dispatch(new actions.StartValidations(9, 5, 'current'));
  dispatch(validate);
  const moves = dispatched.filter(({ type }) => type === actions.ChangeStep.type);
  // Two validations give one move, because 'current' has no step to open.
  expect(moves).toEqual([new actions.ChangeStep('next')]);
});

it('a save fails if it is unknown whether contacts are checked', () => {
  const { dispatch, dispatched } = start({}, null);
  // An unknown flag must not count as off, or the next step would open without checks that may be
  // due.
  dispatch(validate);
  expect(dispatched.slice(1)).toEqual([expect.any(actions.SaveModelError)]);
});

it("the error of a step that can't be built is logged", () => {
  // Keeps the expected error out of the test output and records it for the last line.
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { dispatch, dispatched } = start({});
  dispatch(new actions.RenderStepError(failure));
  expect(dispatched.at(-1)).toEqual(new actions.LoadConfigError(failure));
  expect(log).toHaveBeenCalledWith(failure);
});

describe('a mailed link', () => {
  const token = 'link|x|12';
  // Inside this block a refusal has the status 400, not the 403 of the outer constant with the
  // same name.
  const refused = new HttpErrorResponse({ status: 400 });
  // Matches an action whose error has the shape of an HTTP failure, with the flag under
  // `error.errors`, and ignores its other fields. The server sends its flags in the same place, as
  // in `complete` above.
  const flagged = (flag: string) =>
    expect.objectContaining({ error: expect.objectContaining({ error: { errors: { [flag]: true } } }) });
  // `newAuthToken` differs from the 'auth' in the link, so the recorded calls show which of the
  // two was used.
  const found = { isCompleted: false, newAuthToken: 'new', adesioneToken: 'abc', recoveryStep: 1 };
  const VALIDATION = 'LinkValidationDialogComponent';
  const FAILURE = 'LinkRecoveryContractDialogComponent';
  const address = new actions.ValidEmail(token, 'auth');
  const contract = new actions.ConfirmContract(token, 'auth');
  const recovery = new actions.ContractRecoveryRequest(token, 'auth');

  // A token needs exactly three parts, and the last one must be a number, because it becomes part
  // of a request path. 'link|x|12' gives the text '12'; two or four parts, a path, an empty text
  // or no token give -1.
  it.each([
    ['link|x|12', '12'],
    ['link|12', -1],
    ['link|x|12|3', -1],
    ['link|x|../../1', -1],
    ['', -1],
    [undefined, -1],
  ])('with the token "%s" is about the contract %s', (text, idStage) => {
    expect(stageOfLink(text)).toBe(idStage);
  });

  // The last column is the dialog and its data, which is the outcome action itself. Checks of an
  // address or a contract show a dialog for success and failure, a recovery only for failure. If
  // loading fails after a valid recovery check, the action to repeat is the success of that check
  // with the new token; if the check itself is refused, it is the original request.
  it.each<[string, Action, Answers, [string, unknown]]>([
    [
      'with a valid address',
      address,
      { checkTokenVerificaEmail: null },
      [VALIDATION, new actions.ValidEmailSuccess('12', token, 'auth')],
    ],
    [
      'with a refused address',
      address,
      { checkTokenVerificaEmail: throwError(() => refused) },
      [VALIDATION, new actions.ValidEmailError(refused, address)],
    ],
    [
      'with a valid contract',
      contract,
      { checkTokenConfermaContrattoViaEmail: null },
      [VALIDATION, new actions.ConfirmContractSuccess('12', token, 'auth')],
    ],
    [
      'with a contract check that got no answer',
      contract,
      { checkTokenConfermaContrattoViaEmail: failed },
      [VALIDATION, new actions.ConfirmContractError(failure, contract)],
    ],
    [
      'to a contract that fails to load',
      recovery,
      { checkTokenRecoveryContractEmail: found, getAdesioneByToken: config, getContratto: failed },
      [
        FAILURE,
        new actions.ContractRecoveryRequestError(
          failure,
          new actions.ContractRecoveryRequestSuccess('12', token, 'new', 'abc', 1),
        ),
      ],
    ],
    [
      'to a complete contract',
      recovery,
      { checkTokenRecoveryContractEmail: { ...found, isCompleted: true } },
      [FAILURE, flagged('isCompleted')],
    ],
    [
      'to a contract whose offer is gone',
      recovery,
      { checkTokenRecoveryContractEmail: found, getAdesioneByToken: null, getContratto: saved },
      [FAILURE, flagged('recoveryError')],
    ],
    [
      'to a contract that the server refuses',
      recovery,
      { checkTokenRecoveryContractEmail: throwError(() => refused) },
      [FAILURE, new actions.ContractRecoveryRequestError(refused, recovery)],
    ],
  ])(
    '%s is removed from the address, and a dialog shows its outcome',
    async (_, { ...link }, answers, dialog) => {
      const { dispatch, opened, cleanHash } = start(answers);
      // `link` is a plain copy without its class, so the effects have to recognize it by `type`
      // and not by `instanceof`.
      dispatch(link);
      // Checked without waiting, so the address must be cleaned during the dispatch and not after
      // the server's answer.
      expect(cleanHash).toHaveBeenCalledOnce();
      await vi.waitFor(() => expect(opened).toEqual([dialog]));
    },
  );

  // The server may send the step as a number or a text, or leave it out: '1' opens the step 1, and
  // null or undefined the first step, 0.
  it.each([
    [2, 2],
    ['1', 1],
    [null, 0],
    [undefined, 0],
  ])('with the step %o from the server opens the step %i of the contract', async (recoveryStep, index) => {
    const { dispatch, dispatched } = start({
      checkTokenRecoveryContractEmail: { ...found, recoveryStep },
      getAdesioneByToken: config,
      getContratto: saved,
    });
    // A plain copy again, as the link is recognized by its `type`.
    dispatch({ ...recovery });
    await vi.waitFor(() => expect(dispatched.at(-1)).toEqual(new actions.RenderStep(index)));
  });

  it('restores a contract at its last step', async () => {
    const { dispatch, dispatched, calls, opened } = start({
      checkTokenRecoveryContractEmail: found,
      getAdesioneByToken: config,
      getContratto: saved,
    });
    dispatch(recovery);
    // Skips the request and the success of its check. The contract has to come before
    // `RenderStep`, so that the step opens with its data.
    await vi.waitFor(() =>
      expect(dispatched.slice(2)).toEqual([
        new actions.ContractRecovery(config, saved, 1),
        new actions.RenderStep(1),
      ]),
    );
    // The token from the link serves only for the check. The offer is found by the token in the
    // answer, and the contract is loaded with the new one.
    expect(calls).toEqual([
      ['checkTokenRecoveryContractEmail', '12', token, 'auth'],
      ['getAdesioneByToken', 'abc'],
      ['getContratto', '12', 'new'],
    ]);
    // The opened step is the result here, so no dialog appears.
    expect(opened).toEqual([]);
  });
});

it('a dialog shows whether a card was registered', async () => {
  const { dispatch, opened } = start({});
  const outcomes = [
    new actions.RegisterCreditCardSuccess({ esitoPagamento: '1', esito: 'OK' }),
    new actions.RegisterCreditCardFailure({ esitoPagamento: '0', esito: 'KO' }),
  ];
  outcomes.forEach(dispatch);
  // Both outcomes open the same component with the whole action as data, so the dialog has to tell
  // success from failure by that.
  await vi.waitFor(() =>
    expect(opened).toEqual(outcomes.map((outcome) => ['RegisterCreditCardResultModalComponent', outcome])),
  );
});

it('a supply is looked up after a pause, and the answer is ignored if its code has changed', async () => {
  vi.useFakeTimers();
  const answers = new Subject<InfoVolturato>();
  const { dispatch, dispatched, calls } = start({ infoVolturato: answers });
  // Puts the code into the store first, because the answer is later compared with the code that
  // the store holds.
  const type = (pdp: string) => {
    dispatch(new actions.ModelValuePatch({ GAS: { Pdr: pdp } }));
    dispatch(new actions.RetrieveVoltureData({ pdp, cfisc: 'C' }));
  };
  type('1');
  // One millisecond short of the pause, so the next code restarts the wait and '1' is never sent.
  await vi.advanceTimersByTimeAsync(999);
  type('12');
  await vi.advanceTimersByTimeAsync(1000);
  // The pause is over, and the rest of the test runs in real time.
  vi.useRealTimers();
  // The last two arguments are form values that the action leaves out.
  await vi.waitFor(() => expect(calls).toEqual([['infoVolturato', '12', 'C', undefined, undefined]]));
  const answer = { esito: true, puntoGas: { gasAnno: 900 } } as InfoVolturato;
  // The store now holds '13', so the answer for '12' must cause nothing and the patch stays the
  // last action.
  dispatch(new actions.ModelValuePatch({ GAS: { Pdr: '13' } }));
  answers.next(answer);
  expect(dispatched.at(-1)).toBeInstanceOf(actions.ModelValuePatch);
  dispatch(new actions.ModelValuePatch({ GAS: { Pdr: '12' } }));
  // With '12' back in the store the same answer is accepted: the request is still subscribed, and
  // the current code alone decides.
  answers.next(answer);
  expect(dispatched.at(-1)).toEqual(new actions.LoadVoltureData({ GAS: { GasAnno: 900 } }));
});
