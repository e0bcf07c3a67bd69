/*
 * Loads a stored draft into the forms of both generations, reads the values that would be sent and
 * compares them with the stored ones. `save` does one such round: it builds the form for a type,
 * fills it through `LOAD` and turns the raw value into JSON-like fields; a type without a form of
 * its own goes through `EXTRA_FIELDS_OF` instead. The ids in the drafts have to match those in the
 * faked answers and settings, so a change to one side needs the same change on the other.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, of } from 'rxjs';
import { toDateTimeText } from '@qor/dates/date-text';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormGroup } from '@qor/forms/form-group';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { AnagraficaInfo } from '@vesk-common/auth/auth.models';
import { FormConfigurationService } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/providers/form-configuration.service';
import { SpecializedFormConfigurationServiceV2 } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/providers/specialized-form-configuration-v2.service';
import { patchStored } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/utils/patch-stored';
import { SubjectControls } from '@vesk-front/requests/services/subject-controls.service';
import { requestForm } from '@vesk-front/ticketing/components/reclamo-form/request-form';
import { TicketAidFieldsControlFactory } from '../control-factories/ticket-aid-fields-control.factory';
import { TicketFormFactory } from '../control-factories/ticket-form.factory';
import { TicketFormConditions } from '../models/ticket-form-conditions';
import { TicketRemoteData } from '../models/ticket-remote-data';
import { DocumentDownloader } from './document-downloader.service';

type Fields = Record<string, unknown>;

/**
 * The id keeps its type while the description becomes text: `named(1)` gives id 1 with description
 * '1'.
 */
const named = (...names: (string | number)[]) => names.map((id) => ({ id, description: String(id) }));
/**
 * The verbose form holds each label in a list: `{ '1': 'CORE' }` becomes `{ '1': ['CORE'] }`.
 */
const choices = (name: string, evaluatedChoice: Record<string, string>, dataType?: string) => ({
  name,
  caption: name,
  dataType,
  hasChoice: true,
  evaluatedChoice,
  evaluatedChoiceVerbose: Object.fromEntries(
    Object.entries(evaluatedChoice).map(([key, label]) => [key, [label]]),
  ),
});
const field = (name: string, dataType?: string) => ({ name, caption: name, dataType });

const FIELDS = [
  choices('IDIntestatario', { '-1': 'Nuovo' }),
  choices('MandatoSepaTipo', { '1': 'CORE' }),
  choices('IDTipologiaIncasso', { '1': 'Ricorrente' }),
];
/**
 * One field for each data type in the test, with its value under the same name in `EXTRA`.
 */
const EXTRA_FIELDS = [
  field('Potenza', 'decimal'),
  field('Consumo', 'float'),
  field('Persone', 'int'),
  field('Dal', 'datetime'),
  field('Residente', 'bit'),
  field('Note', 'varchar'),
];
/**
 * The payment type 3 and the delivery mode 1 are also what `get` answers, so the drafts can choose
 * them.
 */
const SETTINGS = {
  IDBancaSelectionMode: '2',
  TipiPagamentoSelezionabili: '["3"]',
  modalitaInvioFatturaDisponibili: [1],
  modalitaInvioFatturaPredefinito: 1,
};
const TYPE = { idMotivoReclamo: 1, useFieldDefinition: true };
const ANAGRAFICA = { idAnagrafica: 7, tipoPersona: 'F' } as AnagraficaInfo;

const ADDRESS = {
  Provincia: 'MO',
  Localita: 'Carpi',
  CAP: '41012',
  IDDUG: 1,
  Toponimo: 'Verdi',
  Civico: '5',
};
/**
 * Contract row 11 comes from `query`, payment type 3 from `get`, and the choices '1' and '-1' from
 * `FIELDS`.
 */
const BANK = {
  RigheContrattoDaAssociare: '["11"]',
  ModalitaPagamentoEE: 3,
  IDBanca: -1,
  MandatoSepaTipo: '1',
  MandatoSepaDal: '2026-03-05T00:00:00',
  IBAN: 'IT60X0542811101000000123456',
  IDTipologiaIncasso: '1',
  IDIntestatario: '-1',
  TipoPersona: 'F',
  Nome: 'Anna',
  IntestatarioNoReferente: 'NO',
};
/**
 * `query` lists both sites, 81 and 12. Site 12 is also in the answer for sites that aren't
 * associated.
 */
const BILLING = { ...ADDRESS, SEDE: 81, SediDaAssociare: '["12"]' };
const DELIVERY = { ModalitaInvioFatturaSelectMode: 1, Email: 'a@b.it', SpecificaModalitaAggiornamento: '1' };
/**
 * `Note` looks like a number but is a varchar, so it has to stay the text '1.500' and not become
 * 1.5.
 */
const EXTRA = {
  Potenza: 12.345,
  Consumo: 1.5,
  Persone: 4,
  Dal: '2026-03-05T00:00:00',
  Residente: true,
  Note: '1.500',
};

/**
 * These answers come synchronously through `of`. `save` reads the form right after filling it and
 * waits for nothing, so a later answer would be missed.
 */
const lookups = {
  getProvinces: () => of(named('MO')),
  getComuni: () => of(named('Carpi')),
  getCap: () => of([{ id: 'Carpi', description: '41012' }]),
  getFrazioni: () => of([]),
  getTipoIndirizzi: () => of(named(1)),
} satisfies Partial<LookupService>;

/**
 * Answers by the first known path that occurs in the address. An IBAN request completes without a
 * value, and other addresses get an empty list.
 */
const get = (address: string) => {
  const answers: Record<string, unknown> = {
    'tipi-pagamento': [{ idtipoPagamento: 3, descrizione: '' }],
    'tipi-invio-fattura': [{ valoreFlags: 1, descrizione: '', hasEmail: true, visibile: true }],
    'sedi-fornitura-non-associate': [{ idSede: 12, descrizione: '' }],
  };
  const answer = Object.entries(answers).find(([path]) => address.includes(path))?.[1];
  return answer ? of(answer) : address.includes('iban') ? EMPTY : of({ data: [] });
};
const query = () =>
  of({
    data: {
      sedi: [{ idsede: 81 }, { idsede: 12 }],
      contratti: [{ idrigaContratto: 11, codUtility: 'EE', indirizzo: '' }],
    },
  });

const SPECIALIZED_FORMS = { first: FormConfigurationService, second: SpecializedFormConfigurationServiceV2 };

/**
 * Gives both generations the same signature, so that `save` can pick one by its key.
 */
const LOAD = {
  first: patchStored,
  // `fill` works on the form of a whole request, so the specialized form is put into a group under
  // its own name first.
  second: (specializedForm: QorFormGroup, aidFields: Fields) =>
    TestBed.inject(TicketFormFactory).fill(new QorFormGroup({ specializedForm }), {
      specializedForm: aidFields,
    }),
};

/**
 * The same extra fields and draft go through each generation's own way of building the form. The
 * first finds them in the group '0' of `fields`, the second in a control of their own.
 */
const EXTRA_FIELDS_OF = {
  first(aidFields: Fields): Fields {
    const config = {
      motiviReclamoConfigResource: {
        motiviReclamoConfig: {},
        motiviReclamoDynamicConfig: null,
        applicationFieldDefinitions: EXTRA_FIELDS,
      },
    };
    const stored = { reclamo: {}, aidFields } as never;
    const form = requestForm(TestBed.inject(QorFormBuilder), config, TYPE, stored, {});
    return form.getRawValue().fields['0'];
  },

  second(aidFields: Fields): Fields {
    const ticket: TicketRemoteData = {
      isCreation: false,
      ticketInformations: { reclamo: {} as never, aidFields, isDraft: true, isUpdatable: true },
      ticketSystemConfiguration: { motiviReclamoConfig: {}, aidFieldsDefinition: EXTRA_FIELDS },
      motivoReclamo: TYPE,
    };
    const { ticketInformations, ticketSystemConfiguration: config } = ticket;
    const factory = TestBed.inject(TicketAidFieldsControlFactory);
    const form = factory.getControl(config, ticketInformations, TYPE, false);
    // The control is built first and then loaded, with the values that the factory reads from the
    // draft.
    form.load(factory.getControlValue(ticketInformations!, new TicketFormConditions(ticket), config));
    return form.getRawValue();
  },
};

/** The values that are sent for a stored draft without changes. */
function save(
  generation: keyof typeof SPECIALIZED_FORMS,
  motivoGuid: string | undefined,
  aidFields: Fields,
): Fields {
  // Both services are typed by the `get` that they share, so one call serves either generation.
  const specializedForm = TestBed.inject<Pick<FormConfigurationService, 'get'>>(
    SPECIALIZED_FORMS[generation],
  ).get(motivoGuid, 'user', {
    anagrafica: ANAGRAFICA,
    isDisabled: of(false),
    dynamicConfig: SETTINGS,
    applicationFieldDefinitions: FIELDS,
  })?.formGroup;
  // The cases without a guid end up here: there is no specialized form, and the extra fields are
  // the whole content.
  if (!specializedForm) {
    return asJson(EXTRA_FIELDS_OF[generation](aidFields));
  }
  LOAD[generation](specializedForm, aidFields);
  return asJson(specializedForm.getRawValue());
}

/**
 * Dates become text as in a stored draft, such as '2026-03-05T00:00:00'. Other values pass through
 * `write`, which changes nothing by default. Nested values aren't visited.
 */
const asJson = (fields: Fields, write: (value: unknown) => unknown = (value) => value) =>
  Object.fromEntries(
    Object.entries(fields).map(([name, value]) => [
      name,
      value instanceof Date ? toDateTimeText(value) : write(value),
    ]),
  );
/**
 * Turns 12.345 into '12.345' and leaves booleans, null and texts as they are.
 */
const asText = (value: unknown) => (typeof value === 'number' ? String(value) : value);

beforeEach(() =>
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpService, useValue: { get } },
      { provide: AuthHttpService, useValue: { get, query } },
      { provide: LookupService, useValue: lookups },
      // These drafts have no sites, invoices or documents.
      { provide: SubjectControls, useValue: {} },
      { provide: DocumentDownloader, useValue: {} },
    ],
  }),
);

// Residence and monthly charge are tried in the second generation alone; the other cases run in
// both.
it.each<[keyof typeof SPECIALIZED_FORMS, string, string | undefined, Fields]>([
  ['first', 'bank account', TicketGuid.ContiCorrenti, BANK],
  ['first', 'billing address', TicketGuid.IndirizzoFatturazione, BILLING],
  ['first', 'delivery of bills', TicketGuid.ModalitaInvioFattura, DELIVERY],
  ['first', 'extra fields', undefined, EXTRA],
  ['second', 'bank account', TicketGuid.ContiCorrenti, BANK],
  ['second', 'billing address', TicketGuid.IndirizzoFatturazione, BILLING],
  ['second', 'delivery of bills', TicketGuid.ModalitaInvioFattura, DELIVERY],
  [
    'second',
    'residence',
    TicketGuid.Residenza,
    { ...ADDRESS, SEDE: 81, DataCambioResidenza: '2026-03-05T00:00:00' },
  ],
  ['second', 'monthly charge', TicketGuid.CanoneMensile, { FasciaTaglia: -1, ImportoTaglio: 450 }],
  ['second', 'extra fields', undefined, EXTRA],
])(
  'a draft of the %s generation keeps its values when it is saved again without a change: %s',
  (generation, _, guid, held) => {
    const saved = save(generation, guid, held);
    // Fields that the form adds are allowed here, but each field of the draft must come back with
    // its value.
    expect(saved).toMatchObject(held);
    // The second round starts from what the first one gave, with numbers as text. '12.345' must be
    // read as 12.345 again, and nothing may be added or lost.
    expect(save(generation, guid, asJson(saved, asText))).toEqual(saved);
  },
);

// The draft holds just the address, under `EMAIL`, and both generations must give it back as
// `Email`. For the missing mode the first sends null, while the second keeps 1, the value of
// `modalitaInvioFatturaPredefinito` in `SETTINGS`.
it.each<[keyof typeof SPECIALIZED_FORMS, string, number | null]>([
  ['first', 'empties', null],
  ['second', 'keeps', 1],
])('a draft of the %s generation %s fields that it has no value for', (generation, _, mode) => {
  const saved = save(generation, TicketGuid.ModalitaInvioFattura, { EMAIL: 'a@b.it' });
  expect(saved).toMatchObject({ Email: 'a@b.it', ModalitaInvioFatturaSelectMode: mode });
});
