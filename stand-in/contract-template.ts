import { randomUUID } from 'node:crypto';
import {
  type ContractTemplateModel,
  type CustomElementType,
  type FieldTemplateSettings,
  type LayoutSizes,
  OfferSummarySection,
} from '../vesk-common/src/lib/adesione/models/contract-template.ts';
import { AdesioneOperazione } from '../vesk-common/src/lib/enums/contratto/operazione.ts';

/** Something of a step: a field of the contract, such as "EE.Pod", or an element with an id of its own. */
type Element =
  { place: string; settings: object } | { type: CustomElementType; id: string; settings: object };

const section = (title: string, ...rows: Element[][]) => ({ title, rows });

const field = (place: string, label: string, settings: FieldTemplateSettings = {}): Element => ({
  place,
  settings: { used: true, label, ...settings },
});
const must = (place: string, label: string, settings: FieldTemplateSettings = {}) =>
  field(place, label, { required: true, ...settings });
const element = (type: CustomElementType, settings: object = {}, id: string = randomUUID()): Element => ({
  type,
  id,
  settings,
});

const address = (entity: string): Element[][] => [
  [
    must(`${entity}.IdDug`, 'Tipo di indirizzo'),
    must(`${entity}.Toponimo`, 'Indirizzo'),
    must(`${entity}.Civico`, 'Numero civico'),
  ],
  [must(`${entity}.Luogo`, 'Comune'), must(`${entity}.Cap`, 'CAP')],
];

const { Switch, VolturaTitoloIII } = AdesioneOperazione;
/** For what only matters where a supply is taken over. */
const ofTransfer: FieldTemplateSettings = {
  hiddenExpressionFormula: `Info.Operazione != '${VolturaTitoloIII}'`,
};

const you = [
  section(
    'La tua offerta',
    [element('offerSummary', { showSections: Object.values(OfferSummarySection) })],
    [
      must('Info.Operazione', 'Cosa vuoi fare?', {
        optionsOverride: [
          { label: 'Cambiare fornitore', value: Switch },
          { label: 'Subentrare a chi ha la fornitura', value: VolturaTitoloIII },
        ],
      }),
    ],
  ),
  section(
    'Chi sei',
    [
      must('ContattoLegale.Nome', 'Nome'),
      must('ContattoLegale.Cognome', 'Cognome'),
      must('ContattoLegale.CFisc', 'Codice fiscale', { validaCognomeNome: true }),
    ],
    [
      must('ContattoLegale.NascitaData', 'Data di nascita'),
      must('ContattoLegale.NascitaLuogo', 'Luogo di nascita'),
      must('ContattoLegale.Sesso', 'Sesso'),
    ],
    [
      field('Anagrafica.CodiceTesseraDorv', 'Codice tessera Dorv', {
        description: 'Dove lo trovo?',
        tooltip: 'È scritto sul retro della tessera, sotto il codice a barre.',
      }),
    ],
  ),
  section('Come ti contattiamo', [
    must('ContattoLegale.Email', 'Email'),
    must('ContattoLegale.EmailConferma', 'Ripeti l’email'),
    must('ContattoLegale.Cellulare', 'Cellulare'),
  ]),
  section('Dove abiti', ...address('SedeLegale')),
  section('La tua area clienti', [
    must('Utente.Username', 'Username'),
    must('Utente.Password', 'Password'),
    must('Utente.RipetiPassword', 'Ripeti la password'),
  ]),
];

const supply = [
  section(
    'Dove ti serve',
    [must('CoincidenzaSedi.pdp1', 'La fornitura è dove abiti?', { defaultValue: 'LEG' })],
    ...address('SedeFornitura'),
  ),
  section(
    'Chi ha la fornitura adesso',
    [
      must('Volturato.TipoPersona', 'Tipo di cliente', ofTransfer),
      field('Volturato.CFisc', 'Codice fiscale', {
        ...ofTransfer,
        requiredExpressionFormula: "Volturato.TipoPersona == 'F'",
      }),
      field('Volturato.Piva', 'Partita IVA', ofTransfer),
    ],
    [
      must('VolturaTitoloIII.IdTipoVoltura', 'Motivo', ofTransfer),
      must('VolturaTitoloIII.LetturaContatore', 'Lettura del contatore', ofTransfer),
      must('VolturaTitoloIII.DataLettura', 'Data della lettura', ofTransfer),
    ],
  ),
  section(
    'Luce',
    [
      must('EE.Pod', 'POD', { description: 'Inizia con IT: è sulla tua bolletta della luce' }),
      must('EE.PotenzaImpegnataSelezione', 'Potenza impegnata', {
        valoriAmmessi: [3, 4.5, 6].map((value) => ({
          label: `${String(value).replace('.', ',')} kW`,
          value,
        })),
        gestisciValoreLibero: true,
      }),
      must('EE.PotenzaImpegnataLibero', 'Altra potenza (kW)', {
        minValue: 1,
        maxValue: 15,
        allowDecimal: true,
        maxDecimal: 1,
      }),
    ],
    [
      must('EE.IdTensione', 'Tensione', { valoriAmmessi: [1, 2] }),
      field('EE.EnergiaAnno', 'Consumo annuo (kWh)'),
      must('EE.IdMercatoProvenienza', 'Mercato di provenienza'),
    ],
  ),
  section(
    'Gas',
    [
      must('GAS.Pdr', 'PDR', { description: 'Sono 14 cifre: è sulla tua bolletta del gas' }),
      must('GAS.IdDistributore', 'Distributore'),
      must('GAS.IdGasCategoriaUso', 'Come usi il gas'),
    ],
    [field('GAS.GasAnno', 'Consumo annuo (Smc)')],
  ),
  section('Servizi in più', [
    field('VociOpzionali.VociEE', 'Per la luce'),
    field('VociOpzionali.VociGAS', 'Per il gas'),
  ]),
];

const conditions = randomUUID();

const payment = [
  section(
    'Come paghi',
    [
      must('Pagamento.IdTipoPagamento', 'Metodo di pagamento'),
      must('Pagamento.IdPagamentoFrequenza', 'Periodo di fatturazione', { valoriAmmessi: [1, 2] }),
      field('Pagamento.Carica', 'Carica mensile', { valoriAmmessi: [50, 100] }),
    ],
    [
      must('Pagamento.CodiceIBAN', 'IBAN'),
      must('Pagamento.DataSottoscrizione', 'Data di sottoscrizione', { defaultAsTimestamp: true }),
      must('Pagamento.ConfermaAutorizzazioneMandatoSDD', 'Autorizzo l’addebito sul mio conto'),
    ],
    [
      must('Pagamento.ConfermaPagamentoRicorrente', 'Autorizzo il pagamento ricorrente con carta'),
      element('activateRecurringPayment', { label: 'Registra la carta' }),
    ],
    [must('Anagrafica.ModalitaInvioFattura', 'Come vuoi la bolletta', { valoriAmmessi: [1, 2] })],
  ),
  section(
    'I documenti',
    [
      element('download', { label: 'Condizioni di fornitura.pdf', required: true }, conditions),
      element('downloadConfirm', {
        label: 'Ho letto le condizioni di fornitura',
        idDownloadSettings: conditions,
        required: true,
      }),
    ],
    [element('divider')],
    [
      element('upload', {
        label: 'Documento di identità',
        description: 'Fronte e retro, in formato PDF, JPG o PNG',
        required: true,
        fileExtensionAllowed: ['pdf', 'jpg', 'png'],
        maxFileSize: 5 * 1024 * 1024,
        maxNumFile: 2,
      }),
    ],
  ),
  section(
    'I consensi',
    [
      must('Anagrafica.PrivacyContratto', 'Ho letto l’informativa sulla privacy', {
        requiredErrorMessage: 'Senza questo consenso non possiamo attivare la fornitura',
      }),
      field('Anagrafica.PrivacyCommerciale', 'Vuoi ricevere le nostre offerte?'),
      field('ContattoLegale.CanaliContatto', 'Con quali mezzi?'),
    ],
    [
      must('AidRighe.ConfermaRecesso', 'So che posso recedere entro 14 giorni', {
        modalitaVisualizzazione: 'Button',
      }),
    ],
  ),
];

const sizes = (xs: number, sm: number, lg: number): LayoutSizes => ({
  xs: String(xs),
  sm: String(sm),
  md: String(sm),
  lg: String(lg),
});

const WIDE: CustomElementType[] = ['offerSummary', 'divider', 'upload'];

function layoutOf(one: Element) {
  const isWide = 'type' in one && WIDE.includes(one.type);
  const room = { size: isWide ? sizes(12, 12, 12) : sizes(12, 6, 4), offset: sizes(0, 0, 0) };
  if ('type' in one) {
    return { type: one.type, id: one.id, ...room };
  }
  const [entity, name] = one.place.split('.');
  return { type: 'field' as const, entity, field: name, ...room };
}

/** The settings of one kind of element, by id. */
const settingsOf = <T>(elements: Element[], type: CustomElementType) =>
  Object.fromEntries(
    elements.flatMap((one) => ('type' in one && one.type === type ? [[one.id, one.settings as T]] : [])),
  );

function settingsByField(elements: Element[]): ContractTemplateModel['settings'] {
  const settings: Record<string, Record<string, FieldTemplateSettings>> = {};
  for (const one of elements) {
    if ('place' in one) {
      const [entity, name] = one.place.split('.');
      settings[entity] = { ...settings[entity], [name]: one.settings };
    }
  }
  return settings;
}

/** How a household signs up to light and gas: who they are, what they are supplied with, how they pay. */
export function householdTemplate(template: string, eSignatureToComplete = false): ContractTemplateModel {
  const steps = [you, supply, payment];
  const elements = steps.flat().flatMap(({ rows }) => rows.flat());
  return {
    header: {
      template,
      numeroStep: steps.length,
      tipoPersona: 'F',
      utility: ['EE', 'GAS'],
      operazione: [Switch, VolturaTitoloIII],
    },
    layout: steps.map((sections) => ({
      type: 'step',
      children: sections.map(({ title, rows }) => ({
        type: 'section',
        title,
        description: null,
        hr: null,
        children: rows.map((row) => ({ type: 'row', children: row.map(layoutOf) })),
      })),
    })),
    settings: settingsByField(elements),
    downloads: settingsOf(elements, 'download'),
    downloadConfirms: settingsOf(elements, 'downloadConfirm'),
    uploads: settingsOf(elements, 'upload'),
    activateRecurringPayments: settingsOf(elements, 'activateRecurringPayment'),
    offerSummarys: settingsOf(elements, 'offerSummary'),
    configurations: { sendRecoveryEmailUsingAButton: true },
    validations: { eSignatureToComplete },
  };
}
