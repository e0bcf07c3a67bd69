import type { DynamicField } from '../../custom-input/dynamic-form-field';

/** What somebody may ask of the retailer in one place, and how the form for it looks there. */
export interface MotiviReclamoConfigResource {
  motiviReclamoConfig: MotiviReclamoConfig;
  motiviReclamoDynamicConfig: MotiviReclamoDynamicConfig | null;
  applicationFieldDefinitions?: AidFieldDefinition[] | null;
}

export interface MotiviReclamoConfig {
  idMotiviReclamoConfig?: number;
  idMotivoReclamo?: number;
  /** Outside these days nobody can open a request. */
  validoDal?: Date | null;
  validoAl?: Date | null;
  oggettoHidden?: boolean;
  oggettoReadonly?: boolean;
  descrizioneHidden?: boolean;
  descrizioneReadonly?: boolean;
  /** Which invoices can be chosen: `FattureStatoPagamento`. Without one there are none. */
  statoPagamento?: number | null;
  minNumeroFatture?: number | null;
  maxNumeroFatture?: number | null;
  /** Kinds of invoices; all of them without one. */
  motiviReclamoTipiDoc?: { idTipoDoc: number }[] | null;
  minNumeroSedi?: number | null;
  /** 0 leaves sites out; without one there is no upper limit. */
  maxNumeroSedi?: number | null;
  /** Limits by type of site. Then only sites of these types can be chosen. */
  motiviReclamoSedi?: MotiviReclamoSedi[] | null;
  /** Only sites that are supplied today. */
  sediInFornitura?: boolean;
  motiviReclamoDocumenti?: MotiviReclamoDocumenti[] | null;
  /** A code by SMS confirms the request. */
  otpRequired?: boolean;
  /** What a request that is sent starts with. */
  idStep?: number;
  idStatoReclamo?: number;
  idReparto?: number;
  idCanaleIN?: number;
  codUtility?: string;
  /** The chosen sites decide the utility. */
  calculateUtility?: boolean;
}

export interface MotiviReclamoSedi {
  idTipoSede: number;
  minNumeroSedi?: number | null;
  maxNumeroSedi?: number | null;
}

/** One kind of document of a request type. */
export interface MotiviReclamoDocumenti {
  idMotiviReclamoDocumenti: number;
  documentDefinitionId?: number;
  descrizione: string;
  obbligatorio?: boolean;
  /** Of uploads alone: not offered. */
  hidden?: boolean;
  documentDefinition: DocumentDefinition;
}

export interface DocumentDefinition {
  /** The customer uploads it. Otherwise it is there to be read. */
  isUpload: boolean;
  /** "StampeXml" is printed from the request, anything else is a stored file. */
  storageType?: string;
  /** Without dots, separated by ",". */
  fileExtensionAllowed?: string | null;
  /** In bytes. */
  maxFileSize?: number | null;
  maxNumFile?: number | null;
}

/** Settings of an automated request's own form; its keys depend on the type. */
export interface MotiviReclamoDynamicConfig {
  /** The request can't be opened by customers whose bills are delivered in one of these ways. */
  disabilitazioneAperturaTicketAnagrafica?: number[] | string | null;
  [key: string]: unknown;
}

/** A field that a request type adds. Its value stands in the request's `aidFields` under its name. */
export interface AidFieldDefinition extends DynamicField {
  name: string;
  /** Title of its section. */
  category?: string | null;
  /** Order within the section. */
  ordinalPosition?: number;
  hidden?: boolean;
  choiceEvaluator?: unknown;
  /** The choices by their keys: label, and perhaps a description. */
  evaluatedChoiceVerbose?: Record<string, readonly string[]> | null;
  numericPrecision?: number | null;
  numericScale?: number | null;
}

/** The type of a request, apart from where it is opened. */
export interface MotivoReclamoDefinition {
  idMotivoReclamo: number;
  descrizione?: string | null;
  /** Tells automated types. */
  motivoGuid?: string | null;
  useFieldDefinition?: boolean;
  /** 10 is a master workflow: its fields form one section. */
  idtMaster?: number | null;
  fieldDefinitions?: AidFieldDefinition[] | null;
  /** The settings of the type for the application that asked. */
  idMotiviReclamoConfig?: number;
}

/** A request that the app offers, with a button of its own. */
export interface TicketWidgetConfig {
  description: string;
  buttonLabel?: string | null;
  idMotiviReclamoConfigNavigation: { idMotiviReclamoConfig: number };
  oggettoDefault?: string | null;
  descrizioneDefault?: string | null;
  smsText?: string | null;
  salvaBozzaEnabled?: boolean | null;
  /** HTML. */
  customMessage?: string | null;
}
