/*
 * Lists the app's views as plain data. The function view builds each entry and lets the compiler
 * check the input values against the widget's class, while column, table and detail fill in what
 * the configurations have in common. ENTRY_COMPONENTS is imported as a type, so this module
 * doesn't load the registry when it runs. VIEW_CONFIGS is computed as the module loads, so the
 * constants and arrow functions that it uses must stand above it. The function view can stand
 * below, because function declarations are hoisted.
 */
import type { InputSignalWithTransform } from '@angular/core';
import { addressOf } from '../../navigation/models/nav-items';
import type { ENTRY_COMPONENTS } from '../entry-components';
import { ViewConfig } from './view-config';

/**
 * ENTRY_COMPONENTS is declared with satisfies, which keeps its exact keys and the class behind
 * each loader. As a plain Record with string keys it would accept any name, and the inputs
 * couldn't be checked.
 */
type Widgets = typeof ENTRY_COMPONENTS;
/**
 * Goes from a loader to its widget in three steps: what the loader returns, what that promise
 * resolves to, and an instance of that class. For 'StoricoLettureComponent' this gives the type
 * StoricoLettureComponent, whose fields InputsOf then goes through. A field that is no input gets
 * the type never there, so no value fits it.
 */
type Widget<Name extends keyof Widgets> = InstanceType<Awaited<ReturnType<Widgets[Name]>>>;

/** The inputs of a widget, with the type that each accepts. */
type InputsOf<W> = {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- an input may transform its value to any type
  [Name in keyof W]?: W[Name] extends InputSignalWithTransform<any, infer Value> ? Value : never;
};

const IN_ROW = 1;
const IN_DETAIL = 2;

/**
 * What a column may set differently from the defaults. The sizes take IN_ROW or IN_DETAIL. Medium
 * and large are left out on purpose of the type, so a column stays IN_ROW there.
 */
interface ColumnOptions {
  sortable?: boolean;
  searchable?: boolean;
  xsmallView?: number;
  smallView?: number;
}

/**
 * The options are spread last and so replace the defaults. For example, column(83, 'data',
 * SORTABLE) is sortable, not searchable, and IN_ROW at all four sizes.
 */
const column = (uid: number, fieldRef: string, options: ColumnOptions = {}) => ({
  uid,
  fieldRef,
  sortable: false,
  searchable: false,
  xsmallView: IN_ROW,
  smallView: IN_ROW,
  mediumView: IN_ROW,
  largeView: IN_ROW,
  ...options,
});

const SORTABLE = { sortable: true };
const SEARCHABLE = { searchable: true };
const BOTH = { sortable: true, searchable: true };

/**
 * Gives a table ten rows per page and no actions. The keys of the last parameter are missing from
 * the result if they aren't passed. The sort field is a plain string that the compiler doesn't
 * compare with the columns, so a misspelled one goes unnoticed here.
 */
const table = (
  columns: ReturnType<typeof column>[],
  defaultSortFieldRef: string,
  defaultSortOrder: 'ASC' | 'DESC',
  more: { oneColumnModeBreakpoint?: ''; emptyState?: string } = {},
) => ({
  rowsPerPage: 10,
  categorizedDetails: false,
  columns,
  actions: [],
  defaultSortFieldRef,
  defaultSortOrder,
  ...more,
});

/**
 * Keeps the fields in the order of the arguments: detail('pod', 'pdr') gives grouped false and the
 * fields { fieldRef: 'pod' } and { fieldRef: 'pdr' }. A view that needs grouped fields spreads the
 * result and overrides grouped after it, as 'bank-account-details' does.
 */
const detail = (...fields: string[]) => ({
  grouped: false,
  fields: fields.map((fieldRef) => ({ fieldRef })),
});

const readingsTable = table(
  [column(83, 'data', SORTABLE), column(122, 'lettura', SORTABLE), column(143, 'origineDati')],
  'data',
  'DESC',
  { emptyState: 'letture non presenti' },
);

/**
 * The views 'supply-detail', 'supply-detail-alt' and 'home-readings' share this one object, so a
 * change here reaches all three.
 */
const lastReadingsTable = table(
  [column(89, 'data', SORTABLE), column(178, 'lettura', SORTABLE)],
  'data',
  'DESC',
  { oneColumnModeBreakpoint: '' },
);

/**
 * Sorted by 'dataattivazione', which is not among the columns. The fields 'prodotto' and
 * 'statoriga' are IN_DETAIL at the two small sizes and IN_ROW at the others.
 */
const bankContractsTable = table(
  [
    column(51, 'codicepunto', SEARCHABLE),
    column(54, 'prodotto', { ...SEARCHABLE, xsmallView: IN_DETAIL, smallView: IN_DETAIL }),
    column(135, 'statoriga', { ...SEARCHABLE, xsmallView: IN_DETAIL, smallView: IN_DETAIL }),
    column(143, 'indirizzo'),
    column(148, 'localita'),
  ],
  'dataattivazione',
  'ASC',
  {
    oneColumnModeBreakpoint: '',
    emptyState: 'Non sono presenti contratti associati al pagamento con la banca selezionata',
  },
);

/**
 * Object.entries keeps the written order, because none of the keys is a whole number. The six
 * columns from f0 to op therefore stand between 'competenza' and 'tot', which makes eight. The
 * entry f0: 136 becomes column(136, 'f0', ...), with IN_DETAIL at the extra small size and IN_ROW
 * at the rest.
 */
const electricityTable = table(
  [
    column(71, 'competenza', BOTH),
    ...Object.entries({ f0: 136, f1: 144, f2: 187, f3: 196, fp: 208, op: 231 }).map(([fieldRef, uid]) =>
      column(uid, fieldRef, { ...BOTH, xsmallView: IN_DETAIL }),
    ),
    column(303, 'tot', BOTH),
  ],
  'competenza',
  'DESC',
  { oneColumnModeBreakpoint: '' },
);

const gasTable = table(
  [column(80, 'competenza', BOTH), column(205, 'prelieviSMC', BOTH)],
  'competenza',
  'DESC',
  { oneColumnModeBreakpoint: '' },
);

/**
 * Shared by 'downloads' and 'documents-list', so a value added here applies to both.
 */
const ALL_VISIBILITIES = ['PUBLIC', 'ANAGRAFICA', 'SEGMENT'];

/**
 * A viewId must be unique, because ViewComponent takes the first match and would not reach a
 * second one. Views of the same kind pass a descriptorId as the last argument: the three for
 * 'Autolettura' share 'insert-reading' and differ in useModal and isCentered. An input that is
 * left out keeps the widget's default, unlike one that is set to null. The view 'external-test' is
 * spread into a new object because fullHeight is a field of the view, not an input, and the
 * function view has no parameter for it.
 */
export const VIEW_CONFIGS: ViewConfig[] = [
  view('profile', 'Profilo', 'ProfileComponent', {}),
  view('account-detail', 'Anagrafica', 'DettaglioAnagraficaComponent', {
    detailConfig: detail('idanagrafica', 'ragsoc', 'nome', 'cognome', 'tipoInvioFattura'),
    enableTicketModalitaInvioFattura: null,
    linkTicketModalitaInvioFattura: null,
  }),
  view(
    'insert-reading',
    'Autolettura',
    'InserimentoLetturaTriggerComponent',
    { useModal: false },
    'insert-reading',
  ),
  view(
    'insert-reading-modal',
    'Autolettura',
    'InserimentoLetturaTriggerComponent',
    { useModal: true },
    'insert-reading',
  ),
  view(
    'insert-reading-modal-centered',
    'Autolettura',
    'InserimentoLetturaTriggerComponent',
    { useModal: true, isCentered: true },
    'insert-reading',
  ),
  view('invoices-list', 'Bollette', 'InvoicesListComponent', { detailUrl: addressOf(19) }),
  view('readings-history', 'Storico Autoletture', 'StoricoLettureComponent', { tableConfig: readingsTable }),
  view(
    'supply-consumptions',
    'Consumi',
    'ConsumiFatturatiContainerComponent',
    {
      utilities: ['EE', 'GAS'],
      defaultLastMonths: 5,
      showConfiguration: { customFilters: false, chart: true, table: false, excelExportAction: false },
      tableEEConfig: table([column(527, 'competenza')], 'competenza', 'DESC'),
      tableGasConfig: table([column(2, 'competenza', BOTH)], 'competenza', 'ASC'),
      stickers: null,
    },
    'consumptions',
  ),
  view('consumptions', 'Consumi', 'ConsumiFatturatiContainerComponent', {
    utilities: ['EE', 'GAS'],
    defaultLastMonths: 5,
    showConfiguration: { customFilters: true, chart: true, table: true, excelExportAction: true },
    tableEEConfig: electricityTable,
    tableGasConfig: gasTable,
    stickers: null,
    visibilitaEstesaCapogruppo: 0,
  }),
  view(
    'new-generic-ticket',
    'Nuovo Ticket Generico',
    'NuovoReclamoComponent',
    {
      idMotiviReclamoConfig: 319,
      oggettoDefault: null,
      descrizioneDefault: null,
      links: { baseSingoloReclamo: null, storicoReclami: null },
      smsText: null,
      salvaBozzaEnabled: true,
    },
    'new-ticket',
  ),
  view('single-ticket', 'Singolo Ticket', 'SingoloReclamoComponent'),
  view(
    'downloads',
    'Download',
    'ElencoDownloadsComponent',
    { selectedVisibilities: ALL_VISIBILITIES, isList: true },
    'download-center',
  ),
  view('banks-list', 'Banche', 'BanksListComponent', { detailUrl: addressOf(8) }),
  view('bank-account-details', "Banca d'appoggio", 'BancaAppoggioComponent', {
    detailConfig: {
      ...detail(
        'idbancaFornitore',
        'idfornitore',
        'predefinita',
        'abi',
        'cab',
        'ibanprefix',
        'cin',
        'cc',
        'codDomiciliazione',
        'iban',
        'datpmo',
      ),
      grouped: true,
    },
  }),
  view('bank-detail', 'Dettaglio banca', 'DettaglioBancaComponent', {
    detailConfig: detail(
      'descrizioneAbi',
      'descrizioneCab',
      'iban',
      'statoAllineamento',
      'mandato',
      'mandatoValidoDal',
      'mandatoValidoAl',
      'nomeReferente',
      'cognomeReferente',
    ),
    contrattiMacroStatiConfig: null,
    showContrattiTable: false,
    tableConfig: bankContractsTable,
  }),
  view('contracts-list', 'Contratti', 'ContractsListComponent', {
    detailUrl: addressOf(10),
    sort: 'dataInizioValidita desc',
  }),
  view('contract-detail', 'Dettaglio Contratto', 'DettaglioContrattoComponent', {
    detailConfig: detail(
      'statoriga',
      'prodotto',
      'datainiziovalidita',
      'indirizzo',
      'localita',
      'provincia',
      'pod',
      'pdr',
      'frequenzafatturazione',
      'tipopagamento',
      'currentCarica',
    ),
  }),
  {
    ...view(
      'external-test',
      'Test esterno',
      'ExternalComponent',
      { url: 'http://localhost:4201/' },
      'external-url',
    ),
    fullHeight: true,
  },
  view('supplies-carousel', 'Forniture', 'ContractsCarouselComponent', {
    codUtilities: ['EE', 'GAS'],
    macroStati: [2, 1, 3],
    lastContrattoSede: true,
    detailUrl: addressOf(12),
    linkToForniture: addressOf(20),
    title: 'Le tue forniture',
  }),
  view('supplies-list', 'Forniture', 'ContractsListComponent', {
    codUtilities: ['EE', 'GAS'],
    macroStati: [1, 2, 3],
    detailUrl: addressOf(21),
    lastContrattoSede: true,
    emptyIcon: 'location_city',
  }),
  view('invoices-carousel', 'Bollette', 'InvoicesCarouselComponent', {
    detailUrl: addressOf(18),
    linkToFatture: addressOf(2),
    showDueDate: true,
    showEmitDate: false,
    showStatus: false,
    sort: 'dataScadenza asc, dataEmissione asc',
  }),
  view('supply-detail', 'Dettaglio Fornitura', 'SupplyDetailComponent', {
    linkToContratto: addressOf(14),
    linkToBollette: addressOf(15),
    linkToBolletta: addressOf(16),
    linkToLetture: addressOf(17),
    letturePrecedenti: '2',
    tableConfig: lastReadingsTable,
  }),
  view(
    'supply-detail-alt',
    'Dettaglio Fornitura',
    'SupplyDetailComponent',
    {
      linkToContratto: addressOf(22),
      linkToBollette: addressOf(23),
      linkToBolletta: addressOf(24),
      linkToLetture: addressOf(25),
      letturePrecedenti: '2',
      tableConfig: lastReadingsTable,
    },
    'supply-detail',
  ),
  view('home-readings', 'Letture', 'HomeReadingComponent', {
    linkToLetture: addressOf(1),
    letturePrecedenti: '2',
    tableConfig: lastReadingsTable,
  }),
  view('invoice-detail', 'Dettaglio Bolletta', 'FatturaDetailComponent', {
    detailConfig: detail(
      'numeroFattura',
      'competenza',
      'totaleApagare',
      'statoPagamento',
      'dataEmissione',
      'dataScadenza',
      'modalitaPagamento',
      'dataPagamento',
    ),
    showDownload: true,
    showDownloadDetail: true,
    showPaymentButton: true,
  }),
  view('locations-list', 'Sedi', 'LocationsListComponent', {
    // All types except supply points.
    locationTypes: [1, 2, 3, 4, 7, 8, 14, 15],
    detailUrl: addressOf(27),
  }),
  view('location-detail', 'Dettaglio Sede', 'DettaglioSedeComponent', {
    detailConfig: detail(
      'tipiSede',
      'indirizzo',
      'localita',
      'provincia',
      'cap',
      'cellulare',
      'telefono',
      'email',
      'pod',
      'pdr',
    ),
  }),
  view('add-ticket-page', 'Assistenza', 'AddTicketPageComponent', {
    links: { baseSingoloReclamo: addressOf(6), storicoReclami: addressOf(5) },
  }),
  view('tickets-list', 'Storico Richieste', 'TicketsListComponent', {
    canaliIn: [],
    fornitori: [],
    detailUrl: addressOf(6),
  }),
  view('ticket-detail', 'Visualizzazione Ticket', 'TicketViewerComponent', undefined, 'ticket-viewer'),
  view('documents-list', 'Documenti', 'DocumentsListComponent', {
    selectedVisibilities: ALL_VISIBILITIES,
    categories: [16, 15, 14, 13, 12, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1, 17],
    visibilitaEstesaCapogruppo: 2,
  }),
];

/**
 * The compiler infers Name from componentTypeName, and Name decides which inputs are accepted, so
 * a misspelled widget or input is a compile error. Without a last argument the descriptorId equals
 * the viewId: 'profile' gets 'profile', while 'supply-detail-alt' passes 'supply-detail' and
 * shares the kind of that view.
 */
function view<Name extends keyof Widgets>(
  viewId: string,
  label: string,
  componentTypeName: Name,
  bindingInputs?: InputsOf<Widget<Name>>,
  descriptorId = viewId,
): ViewConfig {
  // Spreading undefined adds nothing, so without inputs the key bindingInputs is absent. For
  // 'single-ticket' the component holds just the descriptorId 'single-ticket' and the name
  // 'SingoloReclamoComponent'. An empty object is truthy and is kept, as for 'profile'.
  return {
    viewId,
    label,
    component: { descriptorId, componentTypeName, ...(bindingInputs && { bindingInputs }) },
  };
}
