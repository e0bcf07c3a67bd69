import { daysFromToday } from '../dates.ts';
import { type Feature, Refusal, envelope } from '../feature.ts';
import { type World, perWorld } from '../world.ts';

/** A document of a request type: the customer reads or uploads it. */
interface DocumentSlot {
  idMotiviReclamoDocumenti: number;
  documentDefinitionId: number;
  descrizione: string;
  obbligatorio: boolean;
  documentDefinition: Record<string, unknown> & { isUpload: boolean };
}

/** A type of request, with the settings of its form. */
export interface RequestType {
  idMotivoReclamo: number;
  idMotiviReclamoConfig: number;
  descrizione: string;
  motivoGuid?: string;
  /** Overrides the defaults in `configResource`. */
  config?: Record<string, unknown> & { motiviReclamoDocumenti?: DocumentSlot[] };
  dynamicConfig?: Record<string, unknown>;
  fields?: Record<string, unknown>[];
}

const slot = (
  idMotiviReclamoDocumenti: number,
  descrizione: string,
  obbligatorio: boolean,
  documentDefinition: DocumentSlot['documentDefinition'],
): DocumentSlot => ({
  idMotiviReclamoDocumenti,
  documentDefinitionId: 100 + idMotiviReclamoDocumenti,
  descrizione,
  obbligatorio,
  documentDefinition,
});

/** The form has only a subject and a description. */
const PLAIN = { maxNumeroSedi: 0 };
/** Automated types have fields of their own, without a subject and a description. */
const OWN_FORM = { ...PLAIN, oggettoHidden: true, descrizioneHidden: true };

/** In bytes: enough for a photo from a phone. */
const PHOTO = 10_000_000;

const meterPhoto = (idMotiviReclamoDocumenti: number) =>
  slot(idMotiviReclamoDocumenti, 'Foto del contatore', false, {
    isUpload: true,
    fileExtensionAllowed: 'jpg,png',
    maxFileSize: PHOTO,
  });

const choices = (name: string, caption: string, evaluatedChoice: Record<string, string>) => ({
  name,
  caption,
  dataType: 'nvarchar',
  hasChoice: true,
  evaluatedChoice,
  evaluatedChoiceVerbose: Object.fromEntries(
    Object.entries(evaluatedChoice).map(([key, label]) => [key, [label]]),
  ),
  hidden: false,
});

export const requestTypes = perWorld('request-types', (): Record<number, RequestType> => ({
  19: {
    idMotivoReclamo: 19,
    idMotiviReclamoConfig: 319,
    descrizione: 'Richiesta di informazioni',
    config: PLAIN,
  },
  21: {
    idMotivoReclamo: 21,
    idMotiviReclamoConfig: 321,
    descrizione: 'Chiarimenti su una bolletta',
    config: {
      statoPagamento: 3,
      minNumeroFatture: 1,
      maxNumeroFatture: 2,
      otpRequired: true,
      motiviReclamoDocumenti: [meterPhoto(10)],
    },
  },
  22: {
    idMotivoReclamo: 22,
    idMotiviReclamoConfig: 322,
    descrizione: 'Reclamo sulla fornitura',
    config: {
      minNumeroSedi: 1,
      maxNumeroSedi: 2,
      sediInFornitura: true,
      calculateUtility: true,
      motiviReclamoDocumenti: [
        slot(7, 'Modulo di reclamo', true, { isUpload: false }),
        slot(8, "Documento d'identità", true, {
          isUpload: true,
          fileExtensionAllowed: 'pdf,jpg',
          maxFileSize: PHOTO,
          maxNumFile: 2,
        }),
        meterPhoto(9),
      ],
    },
    fields: [
      {
        name: 'DataGuasto',
        caption: 'Data del guasto',
        category: 'Guasto',
        dataType: 'datetime',
        required: true,
        ordinalPosition: 1,
      },
      {
        ...choices('Segnalato', 'Già segnalato al distributore', { '0': 'NO', '1': 'SI' }),
        category: 'Guasto',
        choiceEnumeration: '0=NO;1=SI',
        ordinalPosition: 2,
      },
      {
        name: 'TelefonoReperibilita',
        caption: 'Telefono per il sopralluogo',
        category: 'Sopralluogo',
        dataType: 'nvarchar',
        maxLength: 20,
        ordinalPosition: 1,
      },
    ],
  },
  31: {
    idMotivoReclamo: 31,
    idMotiviReclamoConfig: 331,
    descrizione: 'Cambio modalità invio fattura',
    motivoGuid: '40103d95-a888-4a53-84cd-f45c08dc242b',
    config: OWN_FORM,
    dynamicConfig: {
      disabilitazioneAperturaTicketAnagrafica: [4],
      modalitaInvioFatturaVisibile: true,
      modalitaInvioFatturaDisponibili: [1, 2],
      modalitaInvioFatturaPredefinito: 1,
      modalitaDiAggiornamentoHidden: false,
      modalitaDiAggiornamentoPrevalorizzata: '1',
    },
  },
  32: {
    idMotivoReclamo: 32,
    idMotiviReclamoConfig: 332,
    descrizione: 'Domiciliazione bancaria',
    motivoGuid: 'ee0172f8-18b3-4d15-be49-3c09ffa5b4ff',
    config: OWN_FORM,
    dynamicConfig: {
      TipiPagamentoSelezionabili: '["3"]',
      MandatoSepaTipoPredefinito: '1',
      IsTipoMandatoEditable: true,
      MandatoSepaTipoBusiness: '2',
      IsTipoMandatoBusinessEditable: false,
      IsInizioValiditaEditable: true,
      IsDataSottoscrizioneEditable: true,
      TipologiaIncassoPredefinito: '1',
      IsTipologiaIncassoEditable: false,
      IntestatarioSelectionMode: '2',
      IntestatarioTipoPersona: '2',
      ReferenteSelectionMode: '2',
      IDBancaSelectionMode: '2',
    },
    fields: [
      choices('IDIntestatario', 'Intestatario', {
        '501': 'BELLINCIONI MARIA',
        '502': 'BELLINCIONI LUCA',
        '503': 'SARTORIA BELLINCIONI',
        '-1': 'Nuovo contatto',
      }),
      choices('MandatoSepaTipo', 'Tipo mandato', { '1': 'CORE', '2': 'B2B' }),
      choices('IDTipologiaIncasso', 'Tipo di incasso', { '1': 'Ricorrente', '2': 'Singolo' }),
    ],
  },
  33: {
    idMotivoReclamo: 33,
    idMotiviReclamoConfig: 333,
    descrizione: 'Indirizzo di fatturazione',
    motivoGuid: 'da91972c-5ac2-4381-8d18-1a1f74ad0ce5',
    config: OWN_FORM,
    dynamicConfig: {},
  },
  34: {
    idMotivoReclamo: 34,
    idMotiviReclamoConfig: 334,
    descrizione: 'Cambio di residenza o sede legale',
    motivoGuid: '8f8705c7-8e09-4c34-a3d8-a759831eeab2',
    config: OWN_FORM,
    dynamicConfig: {},
  },
  35: {
    idMotivoReclamo: 35,
    idMotiviReclamoConfig: 335,
    descrizione: 'Cambio della carica mensile',
    motivoGuid: '3c899f22-e32d-49c2-8a73-96dbb2b4b226',
    config: OWN_FORM,
    dynamicConfig: {},
  },
}));

/** The settings of a type's form, as the server sends them. */
export function configResource({ idMotivoReclamo, idMotiviReclamoConfig, ...type }: RequestType) {
  return {
    motiviReclamoConfig: {
      idMotiviReclamoConfig,
      idMotivoReclamo,
      validoDal: daysFromToday(-365),
      validoAl: null,
      idStep: 1,
      idStatoReclamo: 1,
      idReparto: 3,
      idCanaleIN: 5,
      codUtility: 'EE',
      ...type.config,
    },
    motiviReclamoDynamicConfig: type.dynamicConfig ?? null,
    applicationFieldDefinitions: type.fields ?? [],
  };
}

/** The type, as the server sends it. */
export const typeDefinition = ({
  idMotivoReclamo,
  idMotiviReclamoConfig,
  descrizione,
  motivoGuid,
  fields,
}: RequestType) => ({
  idMotivoReclamo,
  idMotiviReclamoConfig,
  descrizione,
  motivoGuid: motivoGuid ?? null,
  useFieldDefinition: Boolean(fields && !motivoGuid),
  idtMaster: 1,
  fieldDefinitions: fields ?? [],
});

export function findType(world: World, matches: (type: RequestType) => boolean): RequestType {
  const found = Object.values(requestTypes(world)).find(matches);
  if (!found) {
    throw new Refusal({ notFound: true }, 404);
  }
  return found;
}

export const feature: Feature = {
  types: `
    type MotivoReclamo { idmotivoReclamo: Int! }
    extend type Query { motiviReclamo(motivoGuid: String): [MotivoReclamo] }
  `,
  queries: {
    motiviReclamo: ({ motivoGuid = '' }: { motivoGuid?: string }, { world }) =>
      Object.values(requestTypes(world))
        .filter((type) => type.motivoGuid?.toUpperCase() === motivoGuid.toUpperCase())
        .map(({ idMotivoReclamo }) => ({ idmotivoReclamo: idMotivoReclamo })),
  },
  routes: {
    'GET api/motivireclamo/config/:id': ({ world, params }) =>
      envelope(configResource(findType(world, (type) => type.idMotiviReclamoConfig === Number(params.id)))),
    'GET api/motivireclamo/:id': ({ world, params }) =>
      envelope(typeDefinition(findType(world, (type) => type.idMotivoReclamo === Number(params.id)))),
    'GET api/lookup/reclami-stati': () => [
      { id: 1, description: 'Aperta' },
      { id: 2, description: 'Chiusa' },
      { id: 6, description: 'Risolta' },
    ],
    'GET api/lookup/motivo-reclamo-step/:id': () => [
      { id: 1, description: 'Presa in carico' },
      { id: 2, description: 'In attesa di documenti' },
      { id: 3, description: 'In lavorazione' },
    ],
    'GET api/lookup/sede/tipi': () => [
      { id: 1, description: 'Sede legale' },
      { id: 2, description: 'Sede operativa' },
      { id: 3, description: 'Invio fatture' },
      { id: 4, description: 'Invio documenti' },
      { id: 5, description: 'Energia' },
      { id: 6, description: 'Gas' },
    ],
  },
};
