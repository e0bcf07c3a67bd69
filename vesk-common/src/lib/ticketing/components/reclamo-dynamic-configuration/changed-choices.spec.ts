import { TestBed } from '@angular/core/testing';
import { Observable, defer, delayWhen, of, timer } from 'rxjs';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { FormConfigurationService } from './providers/form-configuration.service';
import { SpecializedFormConfigurationServiceV2 } from './providers/specialized-form-configuration-v2.service';

type Form = QorFormGroup<Record<string, QorFormControl>>;

const named = (...ids: (string | number)[]) => ids.map((id) => ({ id, description: String(id) }));
const choices = (name: string, ...values: string[]) => ({
  name,
  caption: '',
  evaluatedChoice: Object.fromEntries(values.map((value) => [value, value])),
});

const CONTACTS: Partial<Record<string, object>> = {
  501: { nome: 'Maria', piva: null },
  502: { nome: 'Luca', piva: null },
  503: { ragSoc: 'Sartoria', piva: '01234560357' },
  // Known to the retailer, but not among the choices.
  599: { nome: 'Piero', piva: null },
};
const FIELDS = [
  choices('IDIntestatario', '-1', '501', '502', '503'),
  choices('MandatoSepaTipo', '1', '2'),
  choices('IDTipologiaIncasso', '1', '2'),
];
const BANKS = [
  [501, 501],
  [503, 502],
  [501, 599],
  [599, 599],
].map(([idintestatario, idreferente], index) => ({
  idbanca: 601 + index,
  iban: `IT60X054281110100000012360${index}`,
  idintestatario,
  idreferente,
  idtipoMandatoSdd: 2,
  idtipoIncassoSdd: 2,
  mandatoValidoDal: '2020-01-01T00:00:00',
  dataSottoscrizioneMandato: '2020-01-01T00:00:00',
  luogoSottoscrizioneMandato: 'Carpi',
}));
const SITES = [
  {
    idsede: 81,
    provincia: 'RE',
    localita: 'Correggio',
    cap: '42015',
    iDDUG: 1,
    toponimo: 'Roma',
    civico: '1',
  },
  { idsede: 82, provincia: 'MO', localita: 'Carpi', cap: '41012', iDDUG: 1, indirizzo: 'Corso Italia' },
];
const LINES = [
  { idrigaContratto: 11, codUtility: 'EE', indirizzo: '' },
  { idrigaContratto: 12, codUtility: 'GAS', indirizzo: '' },
];
const SETTINGS = {
  IDBancaSelectionMode: '2',
  IsTipoMandatoEditable: true,
  MandatoSepaTipoPredefinito: '1',
  TipologiaIncassoPredefinito: '1',
  TipiPagamentoSelezionabili: '["3","4"]',
  modalitaInvioFatturaDisponibili: [1, 2],
};

const AT_ONCE = of(0);
/** The server answers each call when this emits. */
let delay: Observable<unknown> = AT_ONCE;
const answer = <T>(value: T) => defer(() => of(value).pipe(delayWhen(() => delay)));

function get(address: string, { params }: { params?: { idSede?: number } } = {}) {
  const answers: Record<string, unknown> = {
    iban: { data: { isValid: true } },
    'tipi-pagamento': [3, 4].map((idtipoPagamento) => ({ idtipoPagamento, descrizione: '' })),
    'tipi-invio-fattura': [1, 2].map((valoreFlags) => ({
      valoreFlags,
      descrizione: '',
      hasEmail: valoreFlags === 1,
      visibile: true,
    })),
    // Each billing site offers others.
    'sedi-fornitura-non-associate': [12, params?.idSede ?? 13].map((idSede) => ({ idSede, descrizione: '' })),
    '/stato': { data: BANKS.map(({ idbanca }) => ({ idBanca: idbanca, idStatoDomiciliazione: 3 })) },
    banche: { data: BANKS },
  };
  return answer(Object.entries(answers).find(([path]) => address.includes(path))?.[1]);
}

function query(text: string) {
  const id = /idcontatto: (\d+)/.exec(text)?.[1];
  return answer({ data: { contatto: CONTACTS[id ?? ''], sedi: SITES, contratti: LINES } });
}

const lookups = {
  getProvinces: () => answer(named('MO', 'RE')),
  getComuni: (provincia: string) => answer(named(provincia === 'MO' ? 'Carpi' : 'Correggio')),
  getCap: () =>
    answer([
      { id: 'Carpi', description: '41012' },
      { id: 'Correggio', description: '42015' },
    ]),
  getFrazioni: () => answer(named('Centro')),
  getTipoIndirizzi: () => answer(named(1)),
} satisfies Partial<LookupService>;

/** Fields that keep the customer's choice while they are hidden. */
const KEPT = ['ModalitaPagamentoEE', 'ModalitaPagamentoGAS', 'SpecificaModalitaAggiornamento', 'TipoPersona'];

/** An emptied text counts as none. */
const written = ({ value }: QorFormControl) => JSON.stringify(value || null);
const isShown = ({ enabled, hidden }: QorFormControl) => enabled && !hidden();

function choose(form: Form, name: string, value: unknown): void {
  form.controls[name].markAsDirty();
  form.controls[name].setValue(value);
}

/** Gives each field of `fresh` that the customer can change its value in `form`. */
function chooseAtOnce(fresh: Form, form: Form): void {
  const names = Object.keys(form.controls);
  // One choice may show or empty other fields, so the first difference is looked for again after each.
  for (let choice = 0; choice < 2 * names.length; choice++) {
    const differing = names.find((name) => {
      const [before, after] = [fresh.controls[name], form.controls[name]];
      return isShown(before) && isShown(after) && written(before) !== written(after);
    });
    if (differing) {
      choose(fresh, differing, form.controls[differing].value);
    }
  }
}

function sent(form: Form): Record<string, unknown> {
  const values = Object.entries(form.getRawValue() as Record<string, unknown>);
  return Object.fromEntries(values.filter(([name]) => !KEPT.includes(name) || isShown(form.controls[name])));
}

/** Picks items as if at random, the same ones in each run. */
function picker(seed = 1): <T>(items: readonly T[]) => T {
  return (items) => {
    seed = (seed * 16807) % 2147483647;
    return items[seed % items.length];
  };
}

const TYPED: Record<string, unknown> = {
  IBAN: 'IT60X0542811101000000123456',
  CodiceFiscale: 'RSSMRA80A01H501U',
  CodiceFiscale_Referente: 'RSSMRA80A01H501U',
  PIVA: '12345678903',
  DataCambioResidenza: new Date(2026, 11, 1),
};

/** Chooses one of the items of a field, or types into it. */
function change(form: Form, name: string, pick: ReturnType<typeof picker>): string {
  const control = form.controls[name];
  const { multiple } = control.renderer.configuration as { multiple?: boolean };
  const value = control.items().length ? pick(control.items()).value : (TYPED[name] ?? 'a@b.it');
  choose(form, name, multiple ? [value] : value);
  return `${name} ${value}`;
}

/** Fills in the fields that have an error. */
function complete(form: Form, pick: ReturnType<typeof picker>): void {
  const names = Object.keys(form.controls);
  // One value may make other fields necessary, so the first lacking one is looked for again after each.
  names.forEach(() => {
    const lacking = names.find((name) => form.controls[name].invalid);
    if (lacking) {
      change(form, lacking, pick);
    }
  });
}

describe.each([
  ['bank account', 'first', FormConfigurationService, TicketGuid.ContiCorrenti],
  ['bank account', 'second', SpecializedFormConfigurationServiceV2, TicketGuid.ContiCorrenti],
  ['billing address', 'first', FormConfigurationService, TicketGuid.IndirizzoFatturazione],
  ['billing address', 'second', SpecializedFormConfigurationServiceV2, TicketGuid.IndirizzoFatturazione],
  ['delivery of bills', 'second', SpecializedFormConfigurationServiceV2, TicketGuid.ModalitaInvioFattura],
  ['residence', 'second', SpecializedFormConfigurationServiceV2, TicketGuid.Residenza],
])('%s, %s generation', (_, __, forms, guid) => {
  const open = () =>
    TestBed.inject<Pick<FormConfigurationService, 'get'>>(forms).get(guid, 'user', {
      anagrafica: { idAnagrafica: 7, ragSoc: '', tipoPersona: 'F' },
      isDisabled: of(false),
      dynamicConfig: SETTINGS,
      applicationFieldDefinitions: FIELDS,
    })!.formGroup as Form;

  beforeEach(() => {
    // New mandates begin with the current time.
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpService, useValue: { get } },
        { provide: AuthHttpService, useValue: { get, query } },
        { provide: LookupService, useValue: lookups },
      ],
    });
  });
  afterEach(() => {
    delay = AT_ONCE;
    vi.useRealTimers();
  });

  it('sends changed choices as if made at once', () => {
    const pick = picker();
    for (let sequence = 0; sequence < 40; sequence++) {
      const form = open();
      const choices = Array.from({ length: 5 }, () => {
        const [name, control] = pick(
          Object.entries(form.controls).filter(
            ([, field]) => isShown(field) && (field.items().length || !field.isRequired()),
          ),
        );
        if (control.items().length) {
          return change(form, name, pick);
        }
        choose(form, name, 'typed');
        choose(form, name, '');
        return `${name} typed and deleted`;
      });
      const fresh = open();
      chooseAtOnce(fresh, form);
      expect(sent(form), choices.join(', ')).toEqual(sent(fresh));
    }
  });

  it('sends the last choice with its data, also while answers are on their way', async () => {
    /** Completes a form, makes one more choice and sends it. `values` is false if the form shows an error. */
    const send = async (seed: number, delayOfLast: Observable<unknown>) => {
      vi.setSystemTime(0);
      delay = AT_ONCE;
      const form = open();
      const pick = picker(seed);
      const chooseAny = () => {
        const offered = Object.keys(form.controls).filter(
          (name) => isShown(form.controls[name]) && form.controls[name].items().length,
        );
        return change(form, pick(offered), pick);
      };
      const choices = [chooseAny()];
      complete(form, pick);
      vi.advanceTimersByTime(1000);
      delay = delayOfLast;
      choices.push(chooseAny());
      let values: unknown;
      form.check().subscribe((isValid) => (values = isValid && sent(form)));
      // Not `runAllTimers`: `check` also repeats failed calls that earlier specs left behind, and that may never end.
      vi.advanceTimersByTime(1000);
      await Promise.resolve();
      return { values, choices: choices.join(', ') };
    };
    let valid = 0;
    for (let seed = 1; seed <= 25; seed++) {
      const { values, choices } = await send(seed, timer(100));
      if (values) {
        valid++;
        expect(values, choices).toEqual((await send(seed, AT_ONCE)).values);
      }
    }
    expect(valid).toBeGreaterThan(10);
  });
});
