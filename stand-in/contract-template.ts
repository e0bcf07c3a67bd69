import { randomUUID } from 'node:crypto';
import {
  type ContractTemplateModel,
  type CustomElementType,
  type FieldTemplateSettings,
  type LayoutSizes,
  OfferSummarySection,
} from '../vesk-common/src/lib/adesione/models/contract-template.ts';
import { AdesioneOperazione } from '../vesk-common/src/lib/enums/contratto/operazione.ts';

/** A part of a step: a field of the contract, whose path is "EE.Pod" for instance, or another element with an id. */
type Element = { path: string; settings: object } | { type: CustomElementType; id: string; settings: object };

const section = (title: string, ...rows: Element[][]) => ({ title, rows });

const field = (path: string, label: string, settings: FieldTemplateSettings = {}): Element => ({
  path,
  settings: { used: true, label, ...settings },
});
const required = (path: string, label: string, settings: FieldTemplateSettings = {}) =>
  field(path, label, { required: true, ...settings });
const element = (type: CustomElementType, settings: object = {}, id: string = randomUUID()): Element => ({
  type,
  id,
  settings,
});

const address = (entity: string): Element[][] => [
  [
    required(`${entity}.IdDug`, 'Tipo di indirizzo'),
    required(`${entity}.Toponimo`, 'Indirizzo'),
    required(`${entity}.Civico`, 'Numero civico'),
  ],
  [required(`${entity}.Luogo`, 'Comune'), required(`${entity}.Cap`, 'CAP')],
];

const { Switch, VolturaTitoloIII } = AdesioneOperazione;
/** Shows a field only when the customer takes over the supply of another customer. */
const onlyForTransfer: FieldTemplateSettings = {
  hiddenExpressionFormula: `Info.Operazione != '${VolturaTitoloIII}'`,
};

const personalSections = [
  section(
    'La tua offerta',
    [element('offerSummary', { showSections: Object.values(OfferSummarySection) })],
    [
      required('Info.Operazione', 'Cosa vuoi fare?', {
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
      required('ContattoLegale.Nome', 'Nome'),
      required('ContattoLegale.Cognome', 'Cognome'),
      required('ContattoLegale.CFisc', 'Codice fiscale', {
        validaCognomeNome: true,
        description: 'Dove lo trovo?',
        tooltip: 'È scritto sulla tua tessera sanitaria.',
      }),
    ],
    [
      required('ContattoLegale.NascitaData', 'Data di nascita'),
      required('ContattoLegale.NascitaLuogo', 'Luogo di nascita'),
      required('ContattoLegale.Sesso', 'Sesso'),
    ],
    [
      field('Anagrafica.CodiceTesseraDorv', 'Codice tessera Dorv', {
        description: 'Dove lo trovo?',
        tooltip: 'È scritto sul retro della tessera, sotto il codice a barre.',
      }),
    ],
  ),
  section('Come ti contattiamo', [
    required('ContattoLegale.Email', 'Email'),
    required('ContattoLegale.EmailConferma', 'Ripeti l’email'),
    required('ContattoLegale.Cellulare', 'Cellulare'),
  ]),
  section('Dove abiti', ...address('SedeLegale')),
  section('La tua area clienti', [
    required('Utente.Username', 'Username'),
    required('Utente.Password', 'Password'),
    required('Utente.RipetiPassword', 'Ripeti la password'),
  ]),
];

const supplySections = [
  section(
    'Dove ti serve',
    [required('CoincidenzaSedi.pdp1', 'La fornitura è dove abiti?', { defaultValue: 'LEG' })],
    ...address('SedeFornitura'),
  ),
  section(
    'Chi ha la fornitura adesso',
    [
      required('Volturato.TipoPersona', 'Tipo di cliente', onlyForTransfer),
      field('Volturato.CFisc', 'Codice fiscale', {
        ...onlyForTransfer,
        requiredExpressionFormula: "Volturato.TipoPersona == 'F'",
      }),
      field('Volturato.Piva', 'Partita IVA', onlyForTransfer),
    ],
    [
      required('VolturaTitoloIII.IdTipoVoltura', 'Motivo', onlyForTransfer),
      required('VolturaTitoloIII.LetturaContatore', 'Lettura del contatore', onlyForTransfer),
      required('VolturaTitoloIII.DataLettura', 'Data della lettura', onlyForTransfer),
    ],
  ),
  section(
    'Luce',
    [
      required('EE.Pod', 'POD', { description: 'Inizia con IT: è sulla tua bolletta della luce' }),
      required('EE.PotenzaImpegnataSelezione', 'Potenza impegnata', {
        valoriAmmessi: [3, 4.5, 6].map((value) => ({
          label: `${String(value).replace('.', ',')} kW`,
          value,
        })),
        gestisciValoreLibero: true,
      }),
      required('EE.PotenzaImpegnataLibero', 'Altra potenza (kW)', {
        minValue: 1,
        maxValue: 15,
        allowDecimal: true,
        maxDecimal: 1,
      }),
    ],
    [
      required('EE.IdTensione', 'Tensione', { valoriAmmessi: [1, 2] }),
      field('EE.EnergiaAnno', 'Consumo annuo (kWh)'),
      required('EE.IdMercatoProvenienza', 'Mercato di provenienza'),
    ],
  ),
  section(
    'Gas',
    [
      required('GAS.Pdr', 'PDR', { description: 'Sono 14 cifre: è sulla tua bolletta del gas' }),
      required('GAS.IdDistributore', 'Distributore'),
      required('GAS.IdGasCategoriaUso', 'Come usi il gas'),
    ],
    [field('GAS.GasAnno', 'Consumo annuo (Smc)')],
  ),
  section('Servizi in più', [
    field('VociOpzionali.VociEE', 'Per la luce'),
    field('VociOpzionali.VociGAS', 'Per il gas'),
  ]),
];

const conditions = randomUUID();

const paymentSections = [
  section(
    'Come paghi',
    [
      required('Pagamento.IdTipoPagamento', 'Metodo di pagamento'),
      required('Pagamento.IdPagamentoFrequenza', 'Periodo di fatturazione', { valoriAmmessi: [1, 2] }),
      field('Pagamento.Carica', 'Carica mensile', { valoriAmmessi: [50, 100], defaultValue: 50 }),
    ],
    [required('Anagrafica.ModalitaInvioFattura', 'Come vuoi la bolletta', { valoriAmmessi: [1, 2] })],
    [
      required('Pagamento.CodiceIBAN', 'IBAN'),
      required('Pagamento.DataSottoscrizione', 'Data di sottoscrizione', { defaultAsTimestamp: true }),
      required('Pagamento.ConfermaAutorizzazioneMandatoSDD', 'Autorizzo l’addebito sul mio conto'),
    ],
    [
      required('Pagamento.ConfermaPagamentoRicorrente', 'Autorizzo il pagamento ricorrente con carta'),
      element('activateRecurringPayment', { label: 'Registra la carta' }),
    ],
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
    [element('download', { label: 'Informativa sulla privacy.pdf' })],
    [
      required('Anagrafica.PrivacyContratto', 'Ho letto l’informativa sulla privacy', {
        requiredErrorMessage: 'Senza questo consenso non possiamo attivare la fornitura',
      }),
      field('Anagrafica.PrivacyCommerciale', 'Vuoi ricevere le nostre offerte?'),
      field('ContattoLegale.CanaliContatto', 'Con quali mezzi?'),
    ],
    [
      required('AidRighe.ConfermaRecesso', 'So che posso recedere entro 14 giorni', {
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

function layoutOf(item: Element) {
  const isWide = 'type' in item && WIDE.includes(item.type);
  const layout = { size: isWide ? sizes(12, 12, 12) : sizes(12, 6, 4), offset: sizes(0, 0, 0) };
  if ('type' in item) {
    return { type: item.type, id: item.id, ...layout };
  }
  const [entity, name] = item.path.split('.');
  return { type: 'field' as const, entity, field: name, ...layout };
}

/** The settings of all elements of one type, by their ids. */
const settingsOf = <T>(elements: Element[], type: CustomElementType) =>
  Object.fromEntries(
    elements.flatMap((item) => ('type' in item && item.type === type ? [[item.id, item.settings as T]] : [])),
  );

function settingsByField(elements: Element[]): ContractTemplateModel['settings'] {
  const settings: Record<string, Record<string, FieldTemplateSettings>> = {};
  for (const item of elements) {
    if ('path' in item) {
      const [entity, name] = item.path.split('.');
      settings[entity] = { ...settings[entity], [name]: item.settings };
    }
  }
  return settings;
}

/** The form in which a household signs up for electricity and gas. */
export function householdTemplate(template: string, eSignatureToComplete = false): ContractTemplateModel {
  const steps = [personalSections, supplySections, paymentSections];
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
