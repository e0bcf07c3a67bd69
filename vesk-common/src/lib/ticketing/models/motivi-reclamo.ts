import type { DynamicField } from '../../custom-input/dynamic-form-field';

/** The settings of a request type for one application or page. */
export interface MotiviReclamoConfigResource {
  motiviReclamoConfig: MotiviReclamoConfig;
  motiviReclamoDynamicConfig: MotiviReclamoDynamicConfig | null;
  applicationFieldDefinitions?: AidFieldDefinition[] | null;
}

export interface MotiviReclamoConfig {
  idMotiviReclamoConfig?: number;
  idMotivoReclamo?: number;
  /** Requests of the type can only be made between these days. */
  validoDal?: Date | null;
  validoAl?: Date | null;
  oggettoHidden?: boolean;
  oggettoReadonly?: boolean;
  descrizioneHidden?: boolean;
  descrizioneReadonly?: boolean;
  /** A value of `FattureStatoPagamento`: the invoices that can be chosen. Without it there are none. */
  statoPagamento?: number | null;
  minNumeroFatture?: number | null;
  maxNumeroFatture?: number | null;
  /** Kinds of invoices; without a list, all. */
  motiviReclamoTipiDoc?: { idTipoDoc: number }[] | null;
  minNumeroSedi?: number | null;
  /** 0 means no sites. Without a value there is no upper limit. */
  maxNumeroSedi?: number | null;
  /** Limits by type of site. Then only sites of these types can be chosen. */
  motiviReclamoSedi?: MotiviReclamoSedi[] | null;
  /** Only sites that are supplied today. */
  sediInFornitura?: boolean;
  motiviReclamoDocumenti?: MotiviReclamoDocumenti[] | null;
  /** A code by SMS confirms the request. */
  otpRequired?: boolean;
  /** The first values of a sent request. */
  idStep?: number;
  idStatoReclamo?: number;
  idReparto?: number;
  idCanaleIN?: number;
  codUtility?: string;
  /** True if the utility follows from the chosen sites. */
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
  descrizione?: string | null;
  obbligatorio?: boolean;
  /** True for uploads that customers don't see. */
  hidden?: boolean;
  documentDefinition: DocumentDefinition;
}

export interface DocumentDefinition {
  /** True if the customer uploads the document, false if it is there to be read. */
  isUpload: boolean;
  /** "StampeXml" is generated from the request, any other value is a stored file. */
  storageType?: string;
  /** Without dots, separated by ",". */
  fileExtensionAllowed?: string | null;
  /** In bytes. */
  maxFileSize?: number | null;
  maxNumFile?: number | null;
}

/** The settings of an automated type's specialized form. The keys depend on the type. */
export interface MotiviReclamoDynamicConfig {
  /** Customers with these deliveries of bills can't open the request. */
  disabilitazioneAperturaTicketAnagrafica?: number[] | string | null;
  [key: string]: unknown;
}

/** An extra field of a request type. Its value is stored in `aidFields` under its name. */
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

/** A request type, without the settings of an application or page. */
export interface MotivoReclamoDefinition {
  idMotivoReclamo: number;
  descrizione?: string | null;
  /** The GUID, by which automated types are recognised. */
  motivoGuid?: string | null;
  useFieldDefinition?: boolean;
  /** 10 is a master workflow: its fields form one section. */
  idtMaster?: number | null;
  fieldDefinitions?: AidFieldDefinition[] | null;
  /** The id of the settings for the application that asked. */
  idMotiviReclamoConfig?: number;
}

/** A request type that the app offers, with its own button. */
export interface TicketWidgetConfig {
  description: string;
  buttonLabel?: string | null;
  idMotiviReclamoConfigNavigation?: { idMotiviReclamoConfig: number } | null;
  oggettoDefault?: string | null;
  descrizioneDefault?: string | null;
  smsText?: string | null;
  salvaBozzaEnabled?: boolean | null;
  /** HTML. */
  customMessage?: string | null;
}
