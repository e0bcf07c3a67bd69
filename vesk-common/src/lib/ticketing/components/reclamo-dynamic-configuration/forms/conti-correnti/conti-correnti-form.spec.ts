/*
 * Checks the customer's bank account form against faked HTTP services. The whole suite runs twice,
 * once for each generation of the configuration service, and the two differ here in the service
 * class and in the key of IBAN errors. Each test may first replace the fake answers, then calls
 * `open`, and then acts either as a customer through `choose` or as a stored request through
 * `patchStored` or `load`. That difference matters, because the form treats typed and stored
 * values differently. Subjects and `NEVER` stand for answers that come late or not at all.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import {
  BehaviorSubject,
  NEVER,
  Observable,
  Subject,
  defer,
  delayWhen,
  firstValueFrom,
  map,
  of,
  throwError,
} from 'rxjs';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { validityAfterChecks } from '@qor/forms/form-state';
import { isUnchecked } from '@qor/forms/unchecked';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { FormConfigurationService } from '../../providers/form-configuration.service';
import { SpecializedFormConfigurationServiceV2 } from '../../providers/specialized-form-configuration-v2.service';
import { patchStored } from '../../utils/patch-stored';

/**
 * The loose record type lets the tests reach a control by its name alone.
 */
type Form = QorFormGroup<Record<string, QorFormControl>>;

const choices = (name: string, evaluatedChoice: Record<string, string>) => ({
  name,
  caption: '',
  evaluatedChoice,
});
const line = (idrigaContratto: number, codUtility: string) => ({
  idrigaContratto,
  codUtility,
  indirizzo: '',
});
/**
 * JavaScript enumerates the index-like keys 501 to 503 before '-1', although '-1' is written
 * first. The tests below expect the lists in that order.
 */
const FIELDS = [
  choices('IDIntestatario', { '-1': 'Nuovo', '501': 'Maria', '502': 'Luca', '503': 'Sartoria' }),
  choices('MandatoSepaTipo', { '1': 'CORE', '2': 'B2B' }),
  choices('IDTipologiaIncasso', { '1': 'Ricorrente' }),
];
/**
 * A null `piva` goes with a person. Contact 503 below has a `piva` and counts as a company.
 */
const person = (nome: string) => of({ nome, cfisc: nome, piva: null });
/**
 * Holder 501 and signatory 502 differ, so this account leads to 'SI' in `IntestatarioNoReferente`.
 * In `OTHER_BANK` both are 501, which leads to 'NO'.
 */
const BANK = {
  idbanca: 601,
  iban: 'IT60X0542811101000000123601',
  idintestatario: 501,
  idreferente: 502,
  idtipoMandatoSdd: 2,
};
const OTHER_BANK = { ...BANK, idbanca: 602, iban: 'IT60X0542811101000000123602', idreferente: 501 };

describe.each([
  ['first', FormConfigurationService, 'customError'],
  ['second', SpecializedFormConfigurationServiceV2, 'ibanCustomError'],
])('the form for a bank account, of the %s generation', (_, forms, errorKey) => {
  // The fakes read these variables when a request or its delay runs, so a test can also change an
  // answer after `open`.
  let contatti: Record<string, Observable<object | null>>;
  let isDisabled: BehaviorSubject<boolean>;
  let ibanAnswers: Record<string, boolean>;
  let banksCome: Observable<unknown>;
  let linesCome: Observable<unknown>;

  // The address decides the answer: payment types, an IBAN check, the states of the accounts, or
  // the accounts themselves.
  const get = (address: string) => {
    const path = address.split('/api/')[1];
    if (path.endsWith('tipi-pagamento')) {
      return of([1, 3].map((idtipoPagamento) => ({ idtipoPagamento, descrizione: '' })));
    }
    // Finds the check whose key occurs in the path. The result is undefined for other addresses,
    // which must stay distinct from false, the answer of a failed check.
    const isValid = Object.entries(ibanAnswers).find(([part]) => path.includes(part))?.[1];
    const states = [601, 602].map((idBanca) => ({ idBanca, idStatoDomiciliazione: 3 }));
    // `delayWhen` holds the accounts back until `banksCome` emits; with `NEVER` they don't arrive
    // at all.
    return isValid === undefined
      ? of({ data: path.endsWith('stato') ? states : [BANK, OTHER_BANK] }).pipe(delayWhen(() => banksCome))
      : of({ data: { isValid } });
  };
  // A query that names a contact id is answered with that contact, and another one with the two
  // contract lines: 11 for electricity code 'EE' and 12 for 'GAS'.
  const query = (text: string) => {
    const id = /idcontatto: (\d+)/.exec(text)?.[1];
    const lines = { contratti: [line(11, 'EE'), line(12, 'GAS')] };
    return id
      ? contatti[id].pipe(map((contatto) => ({ data: { contatto } })))
      : of({ data: lines }).pipe(delayWhen(() => linesCome));
  };

  // The defaults allow payment type 3 alone, prefill mandate type '1', and permit both new and
  // known accounts through mode '2'. A test overrides single settings with `dynamicConfig`.
  function open(dynamicConfig = {}, tipoPersona = 'F', applicationFieldDefinitions = FIELDS): Form {
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpService, useValue: { get } },
        { provide: AuthHttpService, useValue: { get, query } },
      ],
    });
    // Both service classes are used through the same `get` signature, which lets one suite cover
    // them.
    const created = TestBed.inject<Pick<FormConfigurationService, 'get'>>(forms).get(
      TicketGuid.ContiCorrenti,
      'user',
      {
        isDisabled,
        anagrafica: { idAnagrafica: 7, ragSoc: '', tipoPersona },
        dynamicConfig: {
          TipiPagamentoSelezionabili: '["3"]',
          MandatoSepaTipoPredefinito: '1',
          TipologiaIncassoPredefinito: '1',
          IDBancaSelectionMode: '2',
          ...dynamicConfig,
        },
        applicationFieldDefinitions,
      },
    );
    return created?.formGroup as Form;
  }

  /** Sets a value as a customer does. */
  function choose(form: Form, name: string, value: unknown): void {
    // The control is marked first, because `setValue` notifies its listeners at once and they
    // should already find it dirty.
    form.controls[name].markAsDirty();
    form.controls[name].setValue(value);
  }
  const shown = (form: Form, names: string[]) => names.filter((name) => !form.controls[name].hidden());

  // The answers are rebuilt for each test, since tests overwrite single entries. By default
  // everything arrives immediately and both IBAN checks succeed.
  beforeEach(() => {
    isDisabled = new BehaviorSubject(false);
    banksCome = of(true);
    linesCome = of(true);
    ibanAnswers = { 'check-iban': true, validation: true };
    contatti = {
      501: person('Maria'),
      502: person('Luca'),
      503: of({ ragSoc: 'Sartoria', piva: '01234560357' }),
    };
  });

  it('asks for a payment type for each utility of the chosen lines, and stores the lines as text', () => {
    const form = open();
    const ways = ['ModalitaPagamentoEE', 'ModalitaPagamentoGAS'];
    expect(shown(form, ways)).toEqual([]);
    choose(form, 'RigheContrattoDaAssociare', ['12']);
    expect(shown(form, ways)).toEqual(['ModalitaPagamentoGAS']);
    // The server knows types 1 and 3, but the settings allow '3' alone, so one choice is left.
    expect(form.controls['ModalitaPagamentoGAS'].items()).toEqual([{ value: 3, label: '' }]);

    choose(form, 'ModalitaPagamentoGAS', 3);
    choose(form, 'RigheContrattoDaAssociare', ['11']);
    expect(shown(form, ways)).toEqual(['ModalitaPagamentoEE']);
    // The field for 'GAS' is hidden by now, yet it keeps its answer 3 in the raw value.
    expect(form.getRawValue()).toMatchObject({
      RigheContrattoDaAssociare: '["11"]',
      ModalitaPagamentoGAS: 3,
    });
  });

  // Stored lines are just ids. Until the contract lines arrive, '11' can't be matched to 'EE', so
  // no payment field appears and the field for the lines stays pending, which keeps the form from
  // counting as valid too early.
  it('asks for no payment type until the utility of stored lines is known, and waits for it', () => {
    const come = new Subject<void>();
    linesCome = come;
    const form = open();
    const ways = ['ModalitaPagamentoEE', 'ModalitaPagamentoGAS'];
    expect(shown(form, ways)).toEqual([]);
    patchStored(form, { RigheContrattoDaAssociare: '["11"]' });
    expect(shown(form, ways)).toEqual([]);
    expect(form.get('RigheContrattoDaAssociare')?.pending).toBe(true);
    come.next();
    expect(shown(form, ways)).toEqual(['ModalitaPagamentoEE']);
  });

  it('fills in the data of a known bank account, and clears them for a new one', () => {
    const form = open();
    choose(form, 'IDBanca', BANK.idbanca);
    // The values come from `BANK`: its mandate type 2 becomes the text '2', and its differing
    // signatory gives 'SI' along with the data of contact 502.
    expect(form.getRawValue()).toMatchObject({
      IBAN: BANK.iban,
      MandatoSepaTipo: '2',
      MandatoSepaLuogo: '-',
      IDIntestatario: '501',
      Nome: 'Maria',
      IntestatarioNoReferente: 'SI',
      IDReferente: '502',
      Nome_Referente: 'Luca',
    });
    // For a known account the IBAN is locked and the questions about people are hidden, because
    // the account already answers them.
    expect(form.controls['IBAN'].disabled).toBe(true);
    expect(shown(form, ['IDIntestatario', 'IntestatarioNoReferente', 'IDReferente'])).toEqual([]);

    choose(form, 'IDBanca', OTHER_BANK.idbanca);
    // Holder and signatory are the same contact here, so the answer flips to 'NO' while
    // `IDReferente` still names contact 501.
    expect(form.getRawValue()).toMatchObject({
      IBAN: OTHER_BANK.iban,
      IntestatarioNoReferente: 'NO',
      IDReferente: '501',
    });

    // The value -1 means a new account. The mandate type returns to '1', the preset from `open`,
    // instead of staying at the '2' of the earlier account.
    choose(form, 'IDBanca', -1);
    expect(form.getRawValue()).toMatchObject({
      IBAN: null,
      MandatoSepaTipo: '1',
      IDIntestatario: null,
      IDReferente: null,
      Nome_Referente: null,
    });
    expect(form.controls['IBAN'].enabled).toBe(true);
  });

  // A null contact and a 403 are both final answers. Neither may block the form, since the
  // customer can't correct the signatory of a known account.
  it.each<[string, Observable<null>]>([
    ['the retailer no longer has', of(null)],
    ['the server refuses to show', throwError(() => new HttpErrorResponse({ status: 403 }))],
  ])('can be sent with a known account whose signatory %s', (__, answer) => {
    contatti['502'] = answer;
    const form = open();
    choose(form, 'IDBanca', BANK.idbanca);
    choose(form, 'RigheContrattoDaAssociare', ['11']);
    choose(form, 'ModalitaPagamentoEE', 3);
    expect(form.status).toBe('VALID');
  });

  // Mode '1' leaves no way to enter a new account: a choice is required, and the IBAN stays locked
  // even though nothing is chosen yet.
  it('is invalid without a bank account if only known ones are allowed', () => {
    const form = open({ IDBancaSelectionMode: '1' });
    expect([form.controls['IDBanca'].valid, form.controls['IBAN'].disabled]).toEqual([false, true]);
  });

  it('asks for the data of a new holder', () => {
    const form = open();
    const fields = ['TipoPersona', 'Nome', 'CodiceFiscale', 'PIVA', 'RagSoc', 'Telefono'];
    expect(shown(form, fields)).toEqual([]);
    choose(form, 'IDIntestatario', '501');
    // Contact 501 is known as a person, so the fields for a company stay hidden and the name is
    // filled in but locked.
    expect(shown(form, fields)).toEqual(['Nome', 'CodiceFiscale', 'Telefono']);
    expect(form.controls['Nome'].disabled).toBe(true);

    choose(form, 'IDIntestatario', '-1');
    // For a new holder the kind has to be chosen first; until then neither the fields of a person
    // nor those of a company appear.
    expect(shown(form, fields)).toEqual(['TipoPersona', 'Telefono']);
    choose(form, 'TipoPersona', 'G');
    expect(shown(form, fields)).toEqual(['TipoPersona', 'PIVA', 'RagSoc', 'Telefono']);
    expect(form.getRawValue().Nome).toBeNull();
    choose(form, 'TipoPersona', 'F');
    choose(form, 'Nome', 'A');
    // One letter is too short for a name, while the two letters of 'Bo' are enough.
    expect(form.controls['Nome'].errors).toMatchObject({ minlength: {} });
    choose(form, 'Nome', 'Bo');
    expect(form.controls['Nome'].valid).toBe(true);
  });

  // Contact 502 is answered only after 503 has been chosen. The old name must go as soon as the
  // choice changes, and the late answer for 502 must be ignored.
  it('never shows one holder under the name of another', () => {
    const form = open();
    choose(form, 'IDIntestatario', '501');
    const late = new Subject<object>();
    contatti['502'] = late;
    choose(form, 'IDIntestatario', '502');
    expect(form.getRawValue().Nome).toBeNull();
    choose(form, 'IDIntestatario', '503');
    late.next({ nome: 'Luca', piva: null });
    expect(form.getRawValue()).toMatchObject({ Nome: null, RagSoc: 'Sartoria' });
  });

  // The arrival of the holder's data sets related fields, but it may not overwrite an answer that
  // the customer gave in the meantime.
  it('keeps the choice for another signatory that was made before the data of the holder came', () => {
    const form = open();
    const late = new Subject<object>();
    contatti['501'] = late;
    choose(form, 'IDIntestatario', '501');
    choose(form, 'IntestatarioNoReferente', 'SI');
    late.next({ nome: 'Maria', piva: null });
    expect(form.getRawValue()).toMatchObject({ Nome: 'Maria', IntestatarioNoReferente: 'SI' });
  });

  it('offers contacts that can not be loaded, and removes companies from the signatories once they are loaded', () => {
    const company = contatti['503'];
    let isBack = false;
    // `defer` looks at `isBack` again on each subscription, so the same observable fails at first
    // and succeeds on a retry.
    contatti['503'] = defer(() => (isBack ? company : throwError(() => new Error())));
    const { IDIntestatario, IDReferente } = open().controls;
    const offered = () =>
      [IDIntestatario, IDReferente].map((field) => field.items().map(({ value }) => value));
    const everybody = ['501', '502', '503', '-1'];
    // While contact 503 can't be loaded, nobody knows that it is a company, so it stays in both
    // lists.
    expect(offered()).toEqual([everybody, everybody]);
    isBack = true;
    // The browser's `online` event makes the form try again. Contact 503 then turns out to be a
    // company and leaves the signatories, but it may still be the holder.
    window.dispatchEvent(new Event('online'));
    expect(offered()).toEqual([everybody, ['501', '502', '-1']]);
  });

  // Without a definition there is no list to wait for. The field must not stay pending, and it is
  // invalid simply because nothing is chosen.
  it('does not wait for holders if the request type has none', () => {
    const { IDIntestatario } = open({}, 'F', []).controls;
    expect([IDIntestatario.isListPending(), IDIntestatario.valid]).toEqual([false, false]);
  });

  it('requires a signatory for a company', () => {
    const form = open();
    const { IDReferente, IntestatarioNoReferente } = form.controls;
    choose(form, 'IDIntestatario', '503');
    // A company can't sign for itself, so the answer is fixed to 'SI' and the question is hidden.
    expect([IntestatarioNoReferente.value, IntestatarioNoReferente.hidden()]).toEqual(['SI', true]);
    // The field is marked as touched as well, so its error can show before the customer has
    // visited it.
    expect([IDReferente.hidden(), IDReferente.errors, IDReferente.touched]).toEqual([
      false,
      { required: true },
      true,
    ]);
    expect(IDReferente.items().map(({ value }) => value)).toEqual(['501', '502', '-1']);
    choose(form, 'IDReferente', '502');
    expect([IDReferente.valid, form.getRawValue().Nome_Referente]).toEqual([true, 'Luca']);

    choose(form, 'IntestatarioNoReferente', 'NO');
    expect(form.getRawValue()).toMatchObject({ IDReferente: null, Nome_Referente: null });
  });

  // Account 601 fills in signatory 502. Switching to a new account has to remove that value and
  // still leave the field required once 'SI' is chosen.
  it('requires a signatory also after a bank account that had one', () => {
    const form = open();
    choose(form, 'IDBanca', BANK.idbanca);
    choose(form, 'IDBanca', -1);
    choose(form, 'IntestatarioNoReferente', 'SI');
    expect(form.controls['IDReferente'].errors).toEqual({ required: true });
  });

  // The ids are stored partly as text and partly as numbers, and each field turns them into its
  // own type: the payment type '3' becomes 3, while the holder -1 becomes '-1'. All other stored
  // values must come back unchanged.
  it('keeps the values of a stored request', () => {
    const stored = {
      RigheContrattoDaAssociare: '["11"]',
      ModalitaPagamentoEE: '3',
      IDBanca: '-1',
      MandatoSepaLuogo: 'Carpi',
      IBAN: 'IT60X0542811101000000123456',
      IDIntestatario: -1,
      TipoPersona: 'F',
      Nome: 'Anna',
      IntestatarioNoReferente: 'SI',
      IDReferente: -1,
      Nome_Referente: 'Piero',
    };
    const form = open();
    form.load(stored);
    const expected = {
      ...stored,
      ModalitaPagamentoEE: 3,
      IDBanca: -1,
      IDIntestatario: '-1',
      IDReferente: '-1',
    };
    expect(form.getRawValue()).toMatchObject(expected);
    // Locked while it is sent, unlocked after a failure.
    isDisabled.next(true);
    form.setReadonly(true);
    // Unlocking happens in two steps, and neither may start the automatic filling that would
    // replace the stored values.
    isDisabled.next(false);
    form.setReadonly(false);
    expect(form.getRawValue()).toMatchObject(expected);
  });

  // The stored 'SI' survives the late data of holder 501. It is a property of that holder, though:
  // choosing 502 resets it to 'NO', and a stored company turns 'NO' into 'SI'.
  it.each(['501', '-1'])('keeps the stored signatory of the holder %s', (IDIntestatario) => {
    const holder = new Subject<object>();
    contatti['501'] = holder;
    const form = open();
    patchStored(form, { IDBanca: -1, IDIntestatario, TipoPersona: 'F', IntestatarioNoReferente: 'SI' });
    holder.next({ nome: 'Maria', piva: null });
    expect(form.getRawValue().IntestatarioNoReferente).toBe('SI');
    choose(form, 'IDIntestatario', '502');
    expect(form.getRawValue().IntestatarioNoReferente).toBe('NO');
    patchStored(form, { IDBanca: -1, IDIntestatario: '503', IntestatarioNoReferente: 'NO' });
    expect(form.getRawValue().IntestatarioNoReferente).toBe('SI');
  });

  // Collection type 9 isn't among the choices, which offer '1' alone. A draft falls back to the
  // preset '1', while a sent request keeps '9' as a record of what was sent. Mandate type 2 is
  // offered, so it stays in both cases.
  it.each([
    ['a draft takes', false, '1'],
    ['a sent request keeps', true, '9'],
  ])('%s what only the retailer sets and no longer offers', (__, isSent, expected) => {
    isDisabled.next(isSent);
    const form = open();
    form.setReadonly(isSent);
    patchStored(form, { IDBanca: -1, MandatoSepaTipo: 2, IDTipologiaIncasso: 9 });
    expect(form.getRawValue()).toMatchObject({ MandatoSepaTipo: '2', IDTipologiaIncasso: expected });
  });

  it.each([
    ['a person', { CodiceFiscale: 'VCCLCU80A41H223O', Cognome: 'Vecchioni' }, ['Cognome']],
    ['a company', { PIVA: '01234560357', RagSoc: 'Sartoria' }, ['RagSoc']],
  ])(
    'keeps of a sent request %s whom the retailer no longer has, and the bank as it was',
    (__, of, shown) => {
      isDisabled.next(true);
      const form = open();
      form.setReadonly(true);
      const stored = {
        IDBanca: BANK.idbanca,
        IBAN: 'IT60X0542811101000000999999',
        IDIntestatario: '502',
        ...of,
      };
      // The contact never answers from here on, so what is shown can rest on the stored fields
      // alone: a `PIVA` and `RagSoc` for the company, a `Cognome` for the person.
      contatti['502'] = NEVER;
      patchStored(form, stored);
      expect(form.getRawValue()).toMatchObject(stored);
      const isShown = (name: string) => !form.controls[name].hidden();
      expect(['Cognome', 'RagSoc'].filter(isShown)).toEqual(shown);
    },
  );

  // Both a person's and a company's name are stored. `TipoPersona` decides between them, so 'F'
  // shows `Nome` and hides `RagSoc`.
  it('shows the new holder of a sent request as the kind that the customer chose', () => {
    isDisabled.next(true);
    const form = open();
    form.setReadonly(true);
    patchStored(form, {
      IDBanca: -1,
      IDIntestatario: '-1',
      TipoPersona: 'F',
      Nome: 'Anna',
      RagSoc: 'Sartoria',
    });
    expect(shown(form, ['Nome', 'RagSoc'])).toEqual(['Nome']);
  });

  // Account 602 now has signatory 501, whose data never come. The stored name 'Luca' belongs to
  // 502 and must be emptied, or it would appear beside the wrong id.
  it('fills in the current data of a stored bank account, without the name of its former signatory', () => {
    const form = open();
    contatti['501'] = NEVER;
    const stored = { IDBanca: OTHER_BANK.idbanca, IDReferente: '502', Nome_Referente: 'Luca' };
    patchStored(form, { ...stored, IntestatarioNoReferente: 'SI' });
    expect(form.getRawValue()).toMatchObject({
      IBAN: OTHER_BANK.iban,
      IntestatarioNoReferente: 'NO',
      IDReferente: '501',
      Nome_Referente: null,
    });
  });

  // Contact 599 is missing from the offered choices but can still be loaded. Its data have to
  // disappear as well when the answer becomes 'NO'.
  it('empties the data of a signatory who is no longer offered, once the holder signs', () => {
    contatti['599'] = person('Piero');
    const form = open();
    const signatory = { IDReferente: '599', Nome_Referente: 'Piero' };
    patchStored(form, { IDBanca: -1, IDIntestatario: '501', IntestatarioNoReferente: 'SI', ...signatory });
    form.controls['IntestatarioNoReferente'].setValue('NO');
    expect(form.getRawValue()).toMatchObject({ IDReferente: null, Nome_Referente: null });
  });

  // A typed IBAN is compared with the customer's accounts. It stays invalid until they are there,
  // because a duplicate couldn't be noticed before; this one belongs to account 601 and is then
  // refused for good.
  it('refuses an IBAN until the bank accounts of the customer have loaded', () => {
    const come = new Subject<void>();
    banksCome = come;
    const { IBAN } = open().controls;
    IBAN.markAsDirty();
    IBAN.setValue(BANK.iban);
    expect(IBAN.errors).toEqual({ [errorKey]: 'IBAN in fase di controllo' });
    come.next();
    expect(IBAN.errors).toEqual({ [errorKey]: 'IBAN già censito, selezionarlo dal menù a tendina' });
  });

  // The IBAN isn't marked as dirty here, so it counts as stored. It passes although the comparison
  // can't be made, and `isUnchecked` records that.
  it('accepts a stored IBAN while the bank accounts of the customer can not be loaded', async () => {
    banksCome = NEVER;
    const { IBAN } = open().controls;
    IBAN.setValue('IT60X0542811101000000123456');
    expect([await firstValueFrom(validityAfterChecks(IBAN)), isUnchecked(IBAN)]).toEqual([true, true]);
  });

  // Each name is a key of `ibanAnswers` and part of an address. Switching one of them to false
  // shows that the two checks lead to different messages.
  it.each([
    ['check-iban', 'Il codice IBAN inserito non è valido'],
    ['validation', 'Il codice IBAN inserito è in elaborazione'],
  ])('refuses an IBAN that %s refuses', async (part, text) => {
    ibanAnswers[part] = false;
    const form = open();
    const { IBAN } = form.controls;
    choose(form, 'IBAN', 'IT60X0542811101000000123456');
    // The checks run asynchronously, so the error is read after `validityAfterChecks` has given
    // its result.
    expect(await firstValueFrom(validityAfterChecks(IBAN))).toBe(false);
    expect(IBAN.errors).toEqual({ [errorKey]: text });
  });
});
