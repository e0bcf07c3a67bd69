/*
 * Runs the enrollment widget with a real store and reducer but with a controlled page address,
 * dialog, repository and email service. The effects are provided without being registered, so the
 * tests dispatch the actions with which a server reply would arrive. One test registers them to
 * follow the whole path. Drafts live in the session storage and outlast a widget, which lets a
 * test destroy one widget and begin another to imitate a reload. The outcome is read from the
 * dispatched actions, the model and the calls to the page and the dialog.
 */
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { EffectSources, EffectsModule } from '@ngrx/effects';
import { Action, ScannedActionsSubject, Store, StoreModule } from '@ngrx/store';
import { Observable, Subject, of, throwError } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { AdesioneConfig, ContractValidationsResult } from '@vesk-common/adesione/models/adesione';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { layoutElementFactories as layout } from '@vesk-contracts/helpers/layout-elements';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { AdesioneStorageKey } from '../../models/storage-keys';
import { ZelkEmailValidationService } from '../../services/zelk-email-validation.service';
import * as actions from '../../stores/adesione-store/adesione.actions';
import { selectModelState, selectStepForm } from '../../stores/adesione-store/adesione.selectors';
import { AdesioneEffects } from '../../stores/adesione-store/adesione.effects';
import { AdesioneStore } from '../../stores/adesione-store/adesione.store';
import { writeDraft } from '../../utils/contract-draft';
import { AdesioneOrchestratorComponent } from './adesione-orchestrator.component';

/**
 * Two of these make an offer in which a second "next" leaves the last step.
 */
const step = { type: 'step', children: [] };
const offer = {
  adesione: { idAdesione: 4, token: 'a', twinToken: 'b' },
  template: { header: { numeroStep: 2 }, layout: [step, step], settings: {} },
} as unknown as AdesioneConfig;

/**
 * The one field that this form shows. The tests on drafts use it to tell typed values that may
 * come back from those that may not.
 */
const userName = layout.row([layout.field({ entity: 'Utente', field: 'Username' })]);
const withUserName = {
  ...offer,
  template: { ...offer.template, layout: [layout.step([]), layout.step([layout.section([userName])])] },
};

/**
 * Differs from the plain offer in one flag, which sends the customer to the page for the
 * electronic signature after the import.
 */
const signedElsewhere = {
  ...offer,
  template: { ...offer.template, validations: { eSignatureToComplete: true } },
};

/**
 * Each redirect has an address of its own, so the argument of assign tells which way the widget
 * took.
 */
const INPUTS = {
  tokenAcceptanceMode: 'ALL',
  redirectAfterComplete: '/complete',
  redirectAfterCompleteWithConfirmationViaESignature: '/sign',
  redirectAfterCompleteWithMissingValidation: '/confirm',
  redirectAfterCompleteWithConfirmationViaEmail: '/mailed',
  tokenNotFoundRedirectUrl: '/none',
};

describe('the enrollment widget', () => {
  const page = {
    search: '',
    // A getter, because begin changes search for each widget and the address has to follow.
    get href() {
      return `https://host/page${this.search}`;
    },
    assign: vi.fn(),
    reload: vi.fn(),
    replaceState: vi.fn(),
  };
  // Returns undefined by default, so a test whose widget waits for a dialog to close must first
  // set a return value.
  const open = vi.fn();
  const trackQelmoEvent = vi.fn();
  const sendLink = vi.fn<() => Observable<unknown>>();
  let dispatched: Action[];
  let store: Store;

  beforeEach(() => {
    // The mocks are shared by the whole block and would otherwise carry calls and return values
    // into the next test.
    vi.resetAllMocks();
    localStorage.clear();
    sessionStorage.clear();
    // The history state counts as well: a draft is restored or not depending on it, as the test
    // with pushState below shows.
    history.replaceState(null, '');
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({ adesione: createStateReducer(AdesioneStore) }),
        EffectsModule.forRoot([]),
      ],
      providers: [
        AdesioneEffects,
        { provide: PageLocation, useValue: page },
        { provide: MatDialog, useValue: { open } },
        { provide: AdesioneRepository, useValue: { trackQelmoEvent } },
        { provide: ZelkEmailValidationService, useValue: { sendLinkConfermaContrattoViaEmail: sendLink } },
      ],
    });
    store = TestBed.inject(Store);
    dispatched = [];
    // This subject emits after the reducer has handled an action, so the list follows the order in
    // which the state changed.
    TestBed.inject(ScannedActionsSubject).subscribe((action) => dispatched.push(action));
  });

  const begin = (search: string, inputs: object = {}) => {
    // The address has to be set before the widget is created, and the inputs before the first
    // change detection, because the widget acts on them as it starts.
    page.search = search;
    const fixture = TestBed.createComponent(AdesioneOrchestratorComponent);
    // An input given as undefined overrides the default, which one row below uses to leave the
    // mode unset.
    Object.entries({ ...INPUTS, ...inputs }).forEach(([name, value]) =>
      fixture.componentRef.setInput(name, value),
    );
    fixture.detectChanges();
    return fixture;
  };
  const dispatch = (...done: Action[]) => done.forEach((action) => store.dispatch(action));
  // Compares the type strings, so the action classes themselves can be passed in.
  const dispatchedOf = (...types: { type: string }[]) =>
    dispatched.filter((action) => types.some(({ type }) => type === action.type));
  const model = () => store.selectSignal(selectModelState)();
  // Brings the widget to the first step of a contract that has stage 9 but has not been saved yet.
  const beginStep = (inputs?: object) => {
    const fixture = begin('?token=a', inputs);
    dispatch(new actions.LoadConfigSuccess(offer), new actions.RenderStep(0));
    dispatch(new actions.SetExtraModel({ IdStage: 9, Token: 't' }));
    return fixture;
  };

  // The last column says whether the offer is loaded or the customer is sent to "/none". An empty
  // token is still loaded, an absent one is not. A list has no effect without its mode, and the
  // comparison respects case: "A" does not match "a".
  it.each<[string, object, boolean]>([
    ['?token=a', {}, true],
    ['?token=', {}, true],
    ['', {}, false],
    ['?token=a', { tokenAcceptanceMode: undefined, includedTokens: ['a'] }, false],
    ['?token=a', { tokenAcceptanceMode: 'ONLY', includedTokens: ['a'] }, true],
    ['?token=A', { tokenAcceptanceMode: 'ONLY', includedTokens: ['a'] }, false],
    ['?token=a', { tokenAcceptanceMode: 'ONLY' }, false],
    ['?token=a', { tokenAcceptanceMode: 'ALL_EXCEPT', excludedTokens: ['a'] }, false],
    ['?token=a', { tokenAcceptanceMode: 'ALL_EXCEPT' }, true],
  ])('loads the offer of the address "%s" with the inputs %o: %s', (search, inputs, isServed) => {
    // The partner joins with "&" or "?", so the row without a token gives "?partner=7". It is
    // stored even when the offer is not served.
    begin(`${search}${search ? '&' : '?'}partner=7`, inputs);
    expect(dispatchedOf(actions.LoadConfig)).toHaveLength(Number(isServed));
    expect(page.assign.mock.calls).toEqual(isServed ? [] : [['/none']]);
    expect(localStorage.getItem(AdesioneStorageKey.Partner)).toBe('7');
    expect(dispatchedOf(actions.PrefillPropertiesFromUrl)).toHaveLength(1);
  });

  it('loads an offer in a browser that blocks storage', ({ onTestFinished }) => {
    // The next test clears both storages before it starts, so their getters must work again by
    // then.
    onTestFinished(() => void vi.restoreAllMocks());
    for (const storage of ['localStorage', 'sessionStorage'] as const) {
      // The access to the storage itself throws, not just a read or write, so code that merely
      // names localStorage fails too.
      vi.spyOn(globalThis, storage, 'get').mockImplementation(() => {
        throw new DOMException('The operation is insecure.', 'SecurityError');
      });
    }
    begin('?token=a&partner=7');
    dispatch(new actions.LoadConfigSuccess(offer), new actions.RenderStep(0));
    expect(dispatchedOf(actions.LoadConfig)).toHaveLength(1);
    // The partner still reaches the contract, though it could not be stored.
    expect(model()['Custom']).toEqual({ codicepartner: '7' });
    dispatch(new actions.ImportModelSuccess());
    expect(page.assign.mock.calls).toEqual([['/complete']]);
  });

  it('waits for the contract of a mailed link', () => {
    // Dispatched before the widget exists, so it finds a recovery under way and must not treat the
    // address without a token as an unknown offer.
    dispatch(new actions.ContractRecoveryRequest('link', 't'));
    begin('');
    expect(page.assign).not.toHaveBeenCalled();
    expect(
      dispatchedOf(actions.LoadConfig, actions.InvalidTokenError, actions.PrefillPropertiesFromUrl),
    ).toEqual([]);
  });

  const NEXT = [new actions.ChangeStep('next')];
  const stage = { IdStage: 9, Token: 't' };
  // The contract as the server returns it: the stage, the offer and whatever entities a test adds.
  const contract = (entities: object = {}) => ({ ...stage, Contratto: { IdAdesione: 4, ...entities } });
  // Reports a successful save, which turns a contract that was merely begun into one that the
  // server can give back.
  const save = () => dispatch(new actions.SaveModelSuccess(contract(), stage, 'next'));

  it('adds the offer to the address after a mailed link, so that a reload restores the contract', () => {
    dispatch(new actions.ContractRecoveryRequest('link', 't'));
    dispatch(new actions.ContractRecovery(offer, contract(), 1), new actions.RenderStep(1));
    // The widget is destroyed at once: the address has already been replaced by then, and the
    // existing parameter has been kept.
    begin('?lingua=it').destroy();
    const [[address]] = page.replaceState.mock.calls;
    expect(address).toBe('https://host/page?lingua=it&token=a');

    dispatched = [];
    // Feeds the new address to a second widget, as a reload would. It resumes at step 1, where the
    // recovery had opened the form.
    begin(new URL(address).search);
    expect(dispatchedOf(actions.RestoreDraft)).toEqual([new actions.RestoreDraft('a', stage, 1)]);
  });

  // The test below recognizes the resumed rows by this very object, so the table has to use it and
  // not an equal copy.
  const resumed = new actions.RestoreDraft('a', stage, 0);
  const anew = (token: string) => [new actions.LoadConfig(token)];
  // A contract that was only begun keeps its stage, but its offer is loaded as usual. A saved one
  // is fetched through its draft, also when the token differs in case. Another token or a newly
  // opened link starts afresh, and without a token nothing is loaded.
  it.each<[string, string, string, Action[]]>([
    ['begun', 'comes back', '?token=a', [new actions.SetExtraModel(stage), ...anew('a')]],
    ['saved', 'comes back', '?token=a', [resumed]],
    ['saved', 'comes back', '?token=A', [resumed]],
    ['saved', 'opens a link', '?token=a', anew('a')],
    ['saved', 'comes back', '?token=c', anew('c')],
    ['saved', 'comes back', '', []],
  ])(
    'restores a %s contract only for a customer who comes back to it: %s to the address "%s"',
    (state, arrival, search, done) => {
      const fixture = beginStep();
      dispatch(new actions.ModelValuePatch({ Utente: { Username: 'ann', Password: 'old' } }));
      if (state === 'saved') {
        save();
        // Typed after the save, so the server does not know these values. The name must come back
        // from the draft, the password must not.
        dispatch(new actions.ModelValuePatch({ Utente: { Username: 'anna', Password: 'secret' } }));
      }
      fixture.destroy();
      dispatched = [];
      // Passwords must not reach the storage, neither the saved nor the changed one.
      expect(JSON.stringify(sessionStorage)).not.toMatch(/old|secret/);

      if (arrival === 'opens a link') {
        // A new history entry without state imitates a fresh visit in the same tab: the session
        // storage is still there, but the customer has not come back.
        history.pushState(null, '');
      }
      begin(search);
      expect(dispatchedOf(actions.SetExtraModel, actions.LoadConfig, actions.RestoreDraft)).toEqual(done);
      dispatch(new actions.LoadConfigSuccess(withUserName));
      // Typed values return in the rows that do more than load the offer. The other rows leave the
      // model without them.
      expect(Boolean(model()['Utente'])).toBe(done.some((action) => !(action instanceof actions.LoadConfig)));
      if (done[0] === resumed) {
        const Utente = { Username: 'ann', Password: 'old', Ruolo: 'x' };
        // The draft is laid over the contract: "anna" wins over the "ann" of the server, while
        // Ruolo and Pod, which the customer never typed, stay as the server sent them.
        dispatch(new actions.ContractRecovery(offer, contract({ Utente, EE: { Pod: 'IT1' } }), 0));
        // The customer changed the password after the save, so the form asks for it again.
        expect(model()).toMatchObject({
          Utente: { Username: 'anna', Password: null, Ruolo: 'x' },
          EE: { Pod: 'IT1' },
        });
      }
    },
  );

  it('restores only values that the form of the offer shows', () => {
    // Written directly, with an IBAN for which the form has no field. It is dropped, while the
    // name is kept.
    writeDraft({ token: 'a', typed: { Utente: { Username: 'ann' }, Pagamento: { CodiceIBAN: 'IT60' } } });
    begin('?token=a');
    dispatch(new actions.LoadConfigSuccess(withUserName));
    const { Utente, Pagamento } = model();
    expect([Utente, Pagamento]).toEqual([{ Username: 'ann' }, {}]);
  });

  // The second row reloads before the notice, the first stays on the form. The last column is what
  // remains of the downloads marked before the save; the uploads marked after it are gone in both
  // rows.
  it.each<[string, Action, boolean, unknown]>([
    ['on the screen', new actions.ContractGone(), false, { id2: true }],
    ['of a draft', new actions.DraftGone(), true, undefined],
  ])(
    'begins a new contract after a notice when the server no longer has the one %s',
    (_, gone, isReloaded, downloads) => {
      const closed = new Subject();
      open.mockReturnValue({ afterClosed: () => closed });
      let fixture = beginStep();
      dispatch(new actions.ModelValuePatch({ downloads: { id2: true } }));
      save();
      dispatch(new actions.ModelValuePatch({ Utente: { Username: 'ann' }, uploads: { id1: true } }));
      if (isReloaded) {
        fixture.destroy();
        fixture = begin('?token=a');
        // A server that is briefly unavailable does not prove that the contract is gone, so there
        // is no notice, and the next widget still finds the draft.
        dispatch(new actions.LoadConfigError({ status: 503 }));
        expect(open).not.toHaveBeenCalled();
        fixture.destroy();
        fixture = begin('?token=a');
      }
      dispatch(gone);
      // A change that arrives after the notice must not enter the draft: the name expected at the
      // end is "ann", not "late".
      dispatch(new actions.ModelValuePatch({ Utente: { Username: 'late' } }));
      // The reload waits until the customer has closed the notice, which would otherwise vanish
      // unread.
      expect([open.mock.calls.length, page.reload.mock.calls.length]).toEqual([1, 0]);
      closed.next(undefined);
      expect(page.reload).toHaveBeenCalledOnce();

      fixture.destroy();
      dispatched = [];
      begin('?token=a&promocode=X');
      // No stage is restored, so the server begins a new contract, yet the typed name and the
      // promotional code from the address are in its model.
      expect(dispatchedOf(actions.SetExtraModel, actions.LoadConfig, actions.RestoreDraft)).toEqual(
        anew('a'),
      );
      dispatch(new actions.LoadConfigSuccess(withUserName));
      expect(model()).toMatchObject({ AidRighe: { CodicePromozionale: 'X' }, Utente: { Username: 'ann' } });
      expect([model()['uploads'], model()['downloads']]).toEqual([undefined, downloads]);
    },
  );

  it('keeps the draft of a saved contract while the server refuses its offer', async () => {
    const fixture = beginStep();
    save();
    fixture.destroy();
    // The offer is refused with null while the contract itself can still be read, so the refusal
    // says nothing about the contract.
    Object.assign(TestBed.inject(AdesioneRepository), {
      getByToken: () => of(null),
      getContratto: () => of(contract()),
    });
    // Registered only now, so that the actions dispatched above start no requests.
    TestBed.inject(EffectSources).addEffects(TestBed.inject(AdesioneEffects));
    const reloaded = begin('?token=a');
    // The effects may answer later than the current turn, so the text is polled.
    await vi.waitFor(() => expect(reloaded.nativeElement.textContent).toContain('Pagina non trovata'));
    expect(open).not.toHaveBeenCalled();
    reloaded.destroy();
    dispatched = [];
    begin('?token=a');
    // The next visit still resumes the contract, which shows that the refusal did not delete the
    // draft.
    expect(dispatchedOf(actions.RestoreDraft)).toEqual([resumed]);
  });

  it('keeps a restored contract when the server refuses a mailed link later', () => {
    const fixture = beginStep();
    save();
    fixture.destroy();
    begin('?token=a');
    dispatch(new actions.ContractRecovery(offer, contract(), 0), new actions.RenderStep(0));
    dispatched = [];
    // A late refusal of the link must not load the offer afresh over a contract that is already
    // open.
    dispatch(new actions.ContractRecoveryRequestError({ status: 400 }));
    expect(dispatchedOf(actions.LoadConfig)).toEqual([]);
  });

  it('restores no draft for an offer that its page excludes', () => {
    // Leaves a draft for token "a" behind. The rules of the page are applied before it, so the
    // customer still goes to "/none".
    beginStep().destroy();
    begin('?token=a', { tokenAcceptanceMode: 'ONLY', includedTokens: ['b'] });
    expect(page.assign.mock.calls).toEqual([['/none']]);
  });

  it.each([true, false])(
    'tells the customer which changes came after the contract was complete: %s',
    (isCorrected) => {
      const closed = new Subject();
      open.mockReturnValue({ afterClosed: () => closed });
      beginStep();
      dispatch(new actions.ModelValuePatch({ Pagamento: { CodiceIBAN: 'IT60' } }));
      save();
      // The answer to the import is lost, and the form opens again.
      dispatch(...NEXT, ...NEXT, new actions.ImportModelError(null));
      // Forgets the notice about the failed import but keeps the return value, which a reset would
      // drop too.
      open.mockClear();
      if (isCorrected) {
        dispatch(new actions.ModelValuePatch({ Pagamento: { CodiceIBAN: 'IT61' } }));
      }
      // The server reports that the earlier import did complete the contract, so a value changed
      // since then is not part of it.
      dispatch(new actions.SaveModelError({ error: { errors: { isCompleted: true } } }));
      dispatch(new actions.ImportModelSuccess());
      expect(open).toHaveBeenCalledTimes(Number(isCorrected));
      if (isCorrected) {
        const message = 'Ciò che hai cambiato dopo non ne fa parte: contattaci.';
        expect(open.mock.calls[0][1].data).toMatchObject({ header: 'Il contratto è già completo', message });
        // The next page has to wait for the notice to be closed. Without a correction there is no
        // notice, and it opens directly.
        expect(page.assign).not.toHaveBeenCalled();
        closed.next(undefined);
      }
      expect(page.assign.mock.calls).toEqual([['/complete']]);
    },
  );

  // The columns are the checks that the server asks for, the answers of the dialogs in the order
  // they open, the change of step and the page. An undefined answer is a dialog left without a
  // confirmation, and everything after it is dropped. A signature by email opens no dialog of its
  // own but leads to "/mailed".
  it.each<[string[], unknown[], Action[], string[]]>([
    [[], [], NEXT, []],
    [['confirmPhone'], [true], NEXT, []],
    [['confirmPhone'], [undefined], [], []],
    [['confirmEmail'], [true], NEXT, []],
    [['sendEmail'], [true], NEXT, []],
    [['confirmViaPhone'], [true], NEXT, []],
    [['confirmPhone', 'confirmViaPhone'], [true, undefined], [], []],
    [['confirmEmail', 'confirmViaPhone'], [true, true], NEXT, []],
    [['confirmPhone', 'confirmViaPhone', 'confirmViaEmail'], [true, true], [], ['/mailed']],
    [['confirmViaEmail'], [], [], ['/mailed']],
  ])(
    'opens the next step or page after the checks %o with the answers %o',
    (asked, answers, changes, redirects) => {
      sendLink.mockReturnValue(of({ sent: true }));
      // One return value per expected dialog, so a further one would get undefined.
      answers.forEach((answer) => open.mockReturnValueOnce({ afterClosed: () => of(answer) }));
      beginStep();
      // Answers true for the listed names and false for others. The names for continuing and
      // completing differ, so both groups can share this object.
      const checks = new Proxy({}, { get: (_, name) => asked.includes(String(name)) });
      const validations = { toContinue: checks, toComplete: checks } as ContractValidationsResult;
      dispatch(new actions.DoValidations(validations, 'next'));
      expect(open).toHaveBeenCalledTimes(answers.length);
      expect(dispatchedOf(actions.ChangeStep)).toEqual(changes);
      expect(page.assign.mock.calls.flat()).toEqual(redirects);
      // The draft is a single entry. It goes when the customer leaves for the final page and stays
      // while the contract is unfinished.
      expect(sessionStorage.length).toBe(Number(!redirects.length));
    },
  );

  // A reply of sent false and a status 400 both prove that no email left. An error without a
  // status proves nothing, so the text says that the outcome is unknown.
  it.each([
    [of({ sent: false }), /salvati, ma l'email .* non è partita/],
    [throwError(() => ({ status: 400 })), /salvati, ma l'email .* non è partita/],
    [throwError(() => new Error('offline')), /salvati, ma non sappiamo se l'email/],
  ])('lets the customer try again when the link for the signature may be missing', (reply, text) => {
    sendLink.mockReturnValue(reply);
    beginStep();
    dispatch(new actions.SaveModel({} as never, {} as never, 'next'));
    const toComplete = { confirmViaEmail: true, confirmViaPhone: false };
    const toContinue = { confirmEmail: false, confirmPhone: false, sendEmail: false };
    dispatch(new actions.DoValidations({ toContinue, toComplete }, 'next'));
    const message = expect.stringMatching(text);
    expect(open.mock.calls).toEqual([
      [expect.anything(), expect.objectContaining({ data: expect.objectContaining({ message }) })],
    ]);
    expect(page.assign).not.toHaveBeenCalled();
    // The form has to be released again, or the customer could not make the second try.
    expect(store.selectSignal(selectStepForm)().isLoadingValidations).toBe(false);
  });

  it('locks the form while the link for the signature is being sent', async () => {
    const reply = new Subject();
    sendLink.mockReturnValue(reply);
    open.mockReturnValue({ afterClosed: () => of('SUCCESS') });
    const fixture = beginStep();
    const toContinue = { confirmEmail: true, confirmPhone: false, sendEmail: true };
    const toComplete = { confirmViaEmail: true, confirmViaPhone: false };
    // A real dialog dispatches ValidationLoaded when it opens, which the mocked one cannot do. The
    // form has to stay locked in spite of it, because the link is still being sent.
    dispatch(new actions.DoValidations({ toContinue, toComplete }, 'next'), new actions.ValidationLoaded());
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toContain('Sto salvando…');
    reply.next({ sent: false });
    reply.complete();
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).not.toContain('Sto salvando…');
  });

  // Both failures come without any details, and the text must still name the operation that
  // failed.
  it.each([
    [new actions.SaveModelError(null), 'durante il salvataggio'],
    [new actions.LoadModelError(null), 'passo precedente'],
  ])('tells the customer what failed: %o', (failure, text) => {
    beginStep();
    dispatch(failure);
    const message = expect.stringContaining(text);
    expect(open.mock.calls).toEqual([
      [expect.anything(), expect.objectContaining({ data: expect.objectContaining({ message }) })],
    ]);
  });

  it('opens the next page after the import and the call to the campaign', () => {
    const campaign = new Subject();
    trackQelmoEvent.mockReturnValue(campaign);
    beginStep();
    localStorage.setItem(AdesioneStorageKey.CampagneMarketingCode, 'spring');
    // The failed import opens a notice but does not reach the campaign, which is told once, after
    // the success.
    dispatch(...NEXT, ...NEXT, new actions.ImportModelError(null));
    expect(open).toHaveBeenCalledTimes(1);
    dispatch(...NEXT, new actions.ImportModelSuccess());
    expect(trackQelmoEvent.mock.calls).toEqual([['spring', 9]]);
    expect(page.assign).not.toHaveBeenCalled();
    // The redirect waits for this answer, since leaving the page earlier could cut the request
    // off.
    campaign.next(null);
    expect(page.assign.mock.calls).toEqual([['/complete']]);
    expect(sessionStorage.length).toBe(0);
  });

  it('asks the customer to open the mailed link again when its contract fails to load', () => {
    dispatch(new actions.ContractRecoveryRequest('link', 't'));
    const fixture = begin('');
    // There is no token in the address to fall back on, so the mailed link is the customer's only
    // way to the contract.
    dispatch(new actions.ContractRecoveryRequestError({ status: 503 }));
    fixture.detectChanges();
    expect(fixture.nativeElement.textContent).toContain('Apri di nuovo il link');
  });

  // The electronic signature leads to "/sign". With confirmEmail the dialog has settled the
  // address, so "/complete" follows. Without it the email was sent but nobody waited for the
  // confirmation, which leads to "/confirm".
  it.each([
    ['/sign', signedElsewhere, false],
    ['/complete', offer, true],
    ['/confirm', offer, false],
  ])('opens the right page after the import: %s', (address, config, confirmEmail) => {
    open.mockReturnValue({ afterClosed: () => of(true) });
    beginStep();
    const toContinue = { confirmEmail, confirmPhone: false, sendEmail: true };
    const toComplete = { confirmViaEmail: false, confirmViaPhone: true };
    dispatch(
      new actions.LoadConfigSuccess(config),
      new actions.DoValidations({ toContinue, toComplete }, 'next'),
    );
    // The checks are done, but the contract is not imported yet, so the customer has to stay on
    // the page.
    expect(page.assign).not.toHaveBeenCalled();
    dispatch(new actions.ImportModelSuccess());
    expect(page.assign.mock.calls).toEqual([[address]]);
  });

  it.each([true, false])(
    'offers a link to continue later, and then runs the checks if they are due: %s',
    (executeValidation) => {
      const closed = new Subject();
      open.mockReturnValue({ afterClosed: () => closed });
      beginStep();
      dispatch(new actions.DoRecovery({ sendEmail: true }, 'next', executeValidation));
      // The checks may open dialogs of their own, so they have to wait until this one is closed.
      expect(dispatchedOf(actions.StartValidations)).toEqual([]);
      closed.next(undefined);
      // Stage 9 comes from beginStep and 4 is the id of the offer. The direction is passed on
      // unchanged.
      const validations = executeValidation ? [new actions.StartValidations(9, 4, 'next')] : [];
      expect(dispatchedOf(actions.StartValidations)).toEqual(validations);
    },
  );
});
