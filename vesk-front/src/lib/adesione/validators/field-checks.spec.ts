/*
 * Tests the rules in `FIELDS_SETTINGS` through real form controls and a real store, with mocks in
 * place of the services that call the server. A test puts contract data into the store with
 * `fill`, builds controls with `form`, moves the fake clock past the debounce and reads the
 * errors. Form and store are not connected here: a test that needs a value in both must set it
 * twice. The cases cover formats, answers of the server, failed calls, and fields that depend on
 * other fields.
 */
import { Injector, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store, provideStore } from '@ngrx/store';
import { of, throwError } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { QorErrorMessagesService } from '@qor/error-messages/error-messages.service';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { REFUSED_UNCHECKED } from '@qor/forms/unchecked';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { AdesioneConfig } from '@vesk-common/adesione/models/adesione';
import { RegistrazioneService } from '../../profilo/services/registrazione.service';
import { FIELDS_SETTINGS } from '../const/fields-settings';
import { ZelkErrorMessageService } from '../services/zelk-error-message.service';
import { ZelkStageAuthEnsurerService } from '../services/zelk-stage-auth-ensurer.service';
import { LoadConfigSuccess, PrefillPropertiesFromUrl } from '../stores/adesione-store/adesione.actions';
import { ContrattoAdesione } from '../stores/adesione-store/adesione.models';
import { AdesioneStore } from '../stores/adesione-store/adesione.store';

/**
 * Needed to construct a control, but nothing is rendered in these tests.
 */
const drawn = { configuration: null, controlComponent: Type, controlReadonlyComponent: Type };
/**
 * Fails anew for each subscriber, so one constant can serve all mocks.
 */
const fault = throwError(() => new Error('The server fails.'));

const NascitaData = new Date(1980, 0, 1);
/**
 * Only `ContattoLegale` asks for the tax code to match the person. The only product is for gas,
 * and its id 8 is also what the check of a supply code must send.
 */
const CONFIG = {
  adesione: { idAdesione: 5, adesioneProdotti: [{ idProdottoGAS: 8 }] },
  template: { settings: { ContattoLegale: { CFisc: { validaCognomeNome: true } } } },
} as unknown as AdesioneConfig;

describe('the value of a contract field', () => {
  // One object stands in for three services, so the tests can address a call by its name alone.
  const server = {
    getPpdExists: vi.fn(),
    getCfiscIsValid: vi.fn(),
    getIbanIsValid: vi.fn(),
    getEmailIsValid: vi.fn(),
    getUsernameExists: vi.fn(),
    pdpIsVolturabile: vi.fn(),
    checkCodiceTesseraDorv: vi.fn(),
    checkPasswordPolicy: vi.fn(),
    ensureStageAuth: vi.fn(),
  };

  beforeEach(() => {
    vi.useFakeTimers();
    // Calls fail unless a test gives them an answer. A forgotten answer thus shows up as an
    // unchecked value instead of passing as valid.
    Object.values(server).forEach((call) => call.mockReset().mockReturnValue(fault));
    // The exception: the user name check needs an `IdStage` before it can ask about the name.
    server.ensureStageAuth.mockReturnValue(of({ IdStage: 3 }));
    TestBed.configureTestingModule({
      providers: [
        ZelkErrorMessageService,
        provideStore({ adesione: createStateReducer(AdesioneStore) }),
        ...[AdesioneRepository, RegistrazioneService, ZelkStageAuthEnsurerService].map((provide) => ({
          provide,
          useValue: server,
        })),
      ],
    });
    TestBed.inject(Store).dispatch(new LoadConfigSuccess(CONFIG));
  });
  afterEach(() => vi.useRealTimers());

  // Later calls add to earlier ones: the tests rely on fields that are left out keeping their
  // values.
  const fill = (model: ContrattoAdesione) =>
    TestBed.inject(Store).dispatch(new PrefillPropertiesFromUrl(model));

  /** A form with these fields, by paths such as "EE.Pod". */
  const form = (values: Record<string, unknown>) => {
    const groups: Record<string, Record<string, QorFormControl>> = {};
    for (const [path, value] of Object.entries(values)) {
      const [entity, field] = path.split('.');
      // Takes the rules from the settings of the real field, so the tests also cover which factory
      // a field uses. Fields without a factory get no rules.
      const rules = FIELDS_SETTINGS[entity][field].validatorFactory?.(TestBed.inject(Injector));
      (groups[entity] ??= {})[field] = new QorFormControl(value, '', drawn, rules);
    }
    // One group per entity below a common root, because the check of a supply code looks up fields
    // such as "Volturato.Piva" from the root.
    return new QorFormGroup(
      Object.fromEntries(
        Object.entries(groups).map(([entity, fields]) => [entity, new QorFormGroup(fields)]),
      ),
    );
  };
  const errorsOf = async (path: string, value: unknown) => {
    const control = form({ [path]: value }).get(path);
    // As long as `VALIDATION_DEBOUNCE`. The async variant also lets pending promises finish
    // between timers.
    await vi.advanceTimersByTimeAsync(300);
    return control?.errors ?? null;
  };

  it.each([
    [
      'Anagrafica.CFisc',
      ['', 'RSSMRA80A01H501U', 'rssmralmalmhlmnu', '12345678903'],
      ['RSSMRA80A01H501', 'RSSMRA80F01H501U', '12345678904', '1234567890'],
    ],
    ['Volturato.CFisc', ['', 'RSSMRA80A01H501U', '12345678903'], ['12345678904']],
    ['SwitchInConVoltura.CFisc', ['RSSMRA80A01H501U', '12345678903'], ['12345678904']],
    ['ContattoLegale.CFisc', ['', 'RSSMRA80A01H501U'], ['12345678903']],
    ['Anagrafica.Piva', ['', '00000000000', '12345678903'], ['12345678904', '1234567890', '1234567890a']],
    [
      'EE.Pod',
      ['', 'IT001E12345678', 'it001e123456789'],
      ['IT001E123456', 'IT01E12345678', 'FR001E12345678'],
    ],
    ['GAS.Pdr', ['', '01234567890123'], ['0123456789012', '012345678901234', '0123456789012A']],
    ['Utente.Username', ['', 'm.b_1@x y', 'a\\]^'], ['ab', 'mario-rossi', 'a'.repeat(21)]],
    ['Pagamento.CodiceIBAN', ['', 'it60x0542811101000000123456'], ['IT60 X0542811101', 'IT60X054281']],
    ['GAS.CodiceDestinatarioSDI', ['', 'abc1234'], ['abc123', 'abc12345']],
    ['ContattoLegale.Email', ['', 'a@b.it'], ['a'.repeat(51)]],
  ])('%s must have the right format, and its error says what is right', (path, right, wrong) => {
    // Must run before the texts are read, as the last expectation looks for errors that have only
    // the general message.
    TestBed.inject(ZelkErrorMessageService).initErrorMessages();
    const messages = TestBed.inject(QorErrorMessagesService);
    // The clock does not move here, so the delayed server checks have not answered and the errors
    // come from the synchronous validators.
    const errors = (value: string) => form({ [path]: value }).get(path)?.errors ?? null;
    // Both lists keep only the values that were judged wrongly, so a failing test names them.
    expect(right.filter(errors)).toEqual([]);
    expect(wrong.filter((value) => !errors(value))).toEqual([]);
    expect(wrong.map((value) => messages.text(errors(value)!))).not.toContain('Valore non valido');
  });

  it.each([
    ['EE.Pod', 'IT001E12345678', { getPpdExists: true }, { podExists: true }],
    ['GAS.Pdr', '01234567890123', { getPpdExists: true }, { pdrExists: true }],
    ['GAS.Pdr', '01234567890123', { getPpdExists: false }, null],
    ['ContattoLegale.CFisc', 'RSSMRA80A01H501U', { getCfiscIsValid: false }, { cfiscValid: false }],
    ['ContattoLegale.CFisc', 'RSSMRA80A01H501U', { getCfiscIsValid: true }, null],
    // The template doesn't require this check.
    ['Volturato.CFisc', 'RSSMRA80A01H501U', { getCfiscIsValid: false }, null],
    ['Pagamento.CodiceIBAN', 'IT60X0542811101', { getIbanIsValid: false }, { ibanValid: false }],
    ['ContattoLegale.Email', 'a@b.it', { getEmailIsValid: false }, { emailValid: false }],
    ['Utente.Username', 'mario', { getUsernameExists: false }, { usernameExists: false }],
    ['Utente.Username', 'mario', { getUsernameExists: true }, null],
    [
      'Utente.Password',
      'x',
      { checkPasswordPolicy: { data: { minLength: 8 } } },
      { policy: { minLength: 8 } },
    ],
    ['Utente.Password', 'x', { checkPasswordPolicy: {} }, null],
    ...[
      [11, 'codiceTesseraDorvInputMatch'],
      [12, 'codiceTesseraDorvNotFound'],
      [13, 'codiceTesseraDorvValid'],
    ].map(([esito, error]): [string, string, object, object] => [
      'Anagrafica.CodiceTesseraDorv',
      '77',
      { checkCodiceTesseraDorv: { isValid: false, esito } },
      { [error]: esito },
    ]),
  ])('%s, "%s": the server answers %o', async (path, value, answers, errors) => {
    // Without both names the tax code would not be sent at all. `Volturato` has them too, so that
    // its case passes because of the template and not because of missing data.
    const person = { Nome: 'Mario', Cognome: 'Rossi' };
    fill({ ContattoLegale: person, Volturato: person });
    Object.entries(answers).forEach(([call, answer]) =>
      server[call as keyof typeof server].mockReturnValue(of(answer)),
    );
    expect(await errorsOf(path, value)).toEqual(errors);
  });

  it.each([
    ['EE.Pod', 'IT001E12345678', { getPpdExists: false }],
    ['EE.Pod', 'IT001E12345678', { pdpIsVolturabile: true }],
    ['ContattoLegale.CFisc', 'RSSMRA80A01H501U', { getCfiscIsValid: true }],
    ['ContattoLegale.Email', 'a@b.it', { getEmailIsValid: true }],
    ['Pagamento.CodiceIBAN', 'IT60X0542811101', { getIbanIsValid: true }],
    ['Anagrafica.CodiceTesseraDorv', '77', { checkCodiceTesseraDorv: { isValid: true } }],
    ['Utente.Password', 'secret', { checkPasswordPolicy: {} }],
    ['Utente.Username', 'mario', { getUsernameExists: true }],
    ['Utente.Username', 'mario', { ensureStageAuth: { IdStage: 3 }, getUsernameExists: true }],
  ])('%s, "%s" can be saved only after the server has checked it: %o', async (path, value, answers) => {
    // Enough data for each of the checks in the table. `Operazione` is set only in the case for
    // `pdpIsVolturabile`; without it the same code is checked with `getPpdExists`.
    fill({
      ContattoLegale: { Nome: 'Mario', Cognome: 'Rossi' },
      Volturato: { IdAnagrafica: '4' },
      VolturaTitoloIII: { IdTipoVoltura: 2 },
      ...('pdpIsVolturabile' in answers && { Info: { Operazione: 'VolturaTitoloIII' } }),
    });
    // The order of the keys matters: the first call is the one that fails. In the last case that
    // is `ensureStageAuth`, before the name is asked about.
    const calls = Object.entries(answers).map(([name, answer]) => ({
      call: server[name as keyof typeof server],
      answer,
    }));
    calls[0].call.mockReturnValue(fault);
    const checked = form({ [path]: value });
    await vi.advanceTimersByTimeAsync(300);
    expect(checked.get(path)?.errors).toEqual({ unchecked: true });

    // The server recovers, but the value stays the same, so only `check()` can lead to a new
    // request.
    calls.forEach(({ call, answer }) => call.mockReturnValue(of(answer)));
    const sendable = vi.fn();
    checked.check().subscribe(sendable);
    await vi.advanceTimersByTimeAsync(300);
    // One `true` after the debounce: the failed attempt must leave no second or earlier answer
    // behind.
    expect(sendable).toHaveBeenCalledExactlyOnceWith(true);
  });

  it.each(['EE.Pod', 'GAS.Pdr'])('%s can be saved empty although its check fails', async (path) => {
    // No answer is set, so the request about the empty code fails, and the field must still have
    // no error.
    expect(await errorsOf(path, null)).toBeNull();
  });

  it("is checked together with the person's data, and again when they change", async () => {
    // The surname is missing, so the check has to pass without a request, although the server
    // would answer `false`.
    fill({ ContattoLegale: { Nome: 'Mario', NascitaData, NascitaLuogo: 'IT|RM|7', Sesso: 'M' } });
    server.getCfiscIsValid.mockReturnValue(of(false));
    const control = form({ 'ContattoLegale.CFisc': 'RSSMRA80A01H501U' }).get('ContattoLegale.CFisc');
    await vi.advanceTimersByTimeAsync(300);
    expect([control?.valid, server.getCfiscIsValid.mock.calls.length]).toEqual([true, 0]);

    // Two changes within one debounce: "Ross" must never reach the server, and the single request
    // has "Rossi".
    fill({ ContattoLegale: { Cognome: 'Ross' } });
    fill({ ContattoLegale: { Cognome: 'Rossi' } });
    await vi.advanceTimersByTimeAsync(300);
    expect(control?.invalid).toBe(true);
    // The control was not touched after it was created; the request comes from the change in the
    // store and joins data from both steps of filling.
    expect(server.getCfiscIsValid.mock.calls).toEqual([
      [
        {
          codiceFiscale: 'RSSMRA80A01H501U',
          nome: 'Mario',
          cognome: 'Rossi',
          dataNascita: NascitaData,
          nazione: 'IT',
          codiceComune: '7',
          sesso: 'M',
        },
      ],
    ]);
  });

  it('is compared with fields on other steps', () => {
    // The store is still empty. "b" passes because there is no first password, the two tax fields
    // lack each other, and "abc123" has 6 characters where 7 are expected.
    const checked = form({
      'Utente.RipetiPassword': 'b',
      'SwitchInConVoltura.Piva': '',
      'SwitchInConVoltura.CFisc': null,
      'EE.CodiceDestinatarioSDI': 'abc123',
    });
    // Gives the names of the invalid fields in this fixed order.
    const wrong = () =>
      [
        'Utente.RipetiPassword',
        'SwitchInConVoltura.Piva',
        'SwitchInConVoltura.CFisc',
        'EE.CodiceDestinatarioSDI',
      ]
        .filter((path) => checked.get(path)?.invalid)
        .map((path) => path.split('.')[1]);
    expect(wrong()).toEqual(['Piva', 'CFisc', 'CodiceDestinatarioSDI']);

    // "b" now differs from "a", and "PA" makes 6 characters right.
    fill({ Utente: { Password: 'a' }, Anagrafica: { IdAnaForma: 'PA' } });
    // Only the store gets the tax code. `Piva` is satisfied by it, while the `CFisc` control
    // itself is still empty and finds no `Piva` in the store, so it stays wrong.
    fill({ SwitchInConVoltura: { CFisc: 'RSSMRA80A01H501U' } });
    expect(wrong()).toEqual(['RipetiPassword', 'CFisc']);
  });

  it('can be the code of an existing supply only if the server lets the customer take it over', async () => {
    // Both answers are unfavourable, so a missing error below means that the server was not asked.
    server.getPpdExists.mockReturnValue(of(true));
    server.pdpIsVolturabile.mockReturnValue(of(false));
    // `Volturato.Piva` is in the same form because the check looks at the validity of that
    // control, not only at its value in the store.
    const checked = form({ 'GAS.Pdr': '01234567890123', 'Volturato.Piva': null });
    const pdr = checked.get('GAS.Pdr');
    const after = async (model: ContrattoAdesione) => {
      fill(model);
      await vi.advanceTimersByTimeAsync(300);
      return pdr?.errors;
    };

    // No transfer yet, so a supply that the retailer already has is an error.
    expect(await after({})).toEqual({ pdrExists: true });
    // The customer may choose the kind of transfer on the same step.
    expect(await after({ Info: { Operazione: 'VolturaTitoloIII' } })).toBeNull();
    // The kind of transfer is known, but nothing identifies the previous customer.
    expect(await after({ VolturaTitoloIII: { IdTipoVoltura: 2 } })).toBeNull();
    // Set in the form and then in the store: the control tells that "123" is malformed, the store
    // holds the value for the request. The code is refused without asking the server.
    checked.get('Volturato.Piva')?.setValue('123');
    expect(await after({ Volturato: { Piva: '123' } })).toEqual({ pdrNonVolturabile: false });
    expect(server.pdpIsVolturabile).not.toHaveBeenCalled();

    checked.get('Volturato.Piva')?.setValue('12345678903');
    expect(await after({ Volturato: { Piva: '12345678903' } })).toEqual({ pdrNonVolturabile: false });
    // Tax code and `IdAnagrafica` are not filled in, and undefined properties don't count in this
    // comparison. 5 and 8 come from `CONFIG`.
    expect(server.pdpIsVolturabile).toHaveBeenCalledExactlyOnceWith({
      pdp: '01234567890123',
      partitaIva: '12345678903',
      tipoVoltura: 2,
      idAdesione: 5,
      idProdotto: 8,
    });
    // The new answer takes effect only when a watched field changes, here `IdAnagrafica`.
    server.pdpIsVolturabile.mockReturnValue(of(true));
    expect(await after({ Volturato: { IdAnagrafica: '4' } })).toBeNull();
    // A value that could not be checked may be right.
    checked.get('Volturato.Piva')?.setErrors(REFUSED_UNCHECKED);
    // `isWrong` leaves out unchecked values, so the server is asked again instead of the code
    // being refused at once.
    expect(await after({ Volturato: { IdAnagrafica: '5' } })).toBeNull();
  });
});
