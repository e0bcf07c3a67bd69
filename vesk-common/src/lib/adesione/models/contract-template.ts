import { AdesioneOperazione } from '@vesk-common/enums/contratto/operazione';
import { Expression } from '@vesk-common/expressions/parse';

/** The form by which customers sign up to one kind of offer, as the server keeps it. */
export interface ContractTemplateModel {
  header: ContractTemplateHeader;
  /** One a step. */
  layout: StepLayoutElement[];
  /** Of the contract's fields, by entity and field. */
  settings: Record<string, Record<string, FieldTemplateSettings | null> | null>;
  downloads?: Record<string, DownloadSettings>;
  downloadConfirms?: Record<string, DownloadConfirmSettings>;
  uploads?: Record<string, UploadSettings>;
  activateRecurringPayments?: Record<string, ActivateRecurringPaymentSettings>;
  offerSummarys?: Record<string, OfferSummarySettings>;
  configurations?: TemplateConfigurations | null;
  validations?: TemplateValidations | null;
}

export interface ContractTemplateHeader {
  /** Its key, whatever the letter case. */
  template: string;
  numeroStep: number;
  /** "F" for natural persons, "G" for legal ones. */
  tipoPersona: string;
  /** "EE", "GAS" or both. */
  utility: string[];
  operazione: AdesioneOperazione[];
}

export interface StepLayoutElement {
  type: 'step';
  children: SectionLayoutElement[];
}

export interface SectionLayoutElement {
  type: 'section';
  title: string | null;
  description: string | null;
  hr: unknown;
  children: RowLayoutElement[];
}

export interface RowLayoutElement {
  type: 'row';
  children: (FieldLayoutElement | CustomLayoutElement)[];
}

/** A field of the contract. */
export interface FieldLayoutElement {
  type?: 'field' | '' | null;
  entity: string;
  field: string;
  size: LayoutSizes;
  offset: LayoutSizes;
}

/** Anything else. Its settings stand under its id, in the collection that is named by its type and an "s". */
export interface CustomLayoutElement {
  type: CustomElementType;
  id: string;
  size: LayoutSizes;
  offset: LayoutSizes;
}

export type CustomElementType =
  'download' | 'downloadConfirm' | 'upload' | 'activateRecurringPayment' | 'offerSummary' | 'divider';

export type DeviceSize = 'xs' | 'sm' | 'md' | 'lg';

/** In columns of a row, which has 12. */
export type LayoutSizes = Record<DeviceSize, string>;

interface ElementSettings {
  label?: string;
  description?: string;
  required?: boolean;
  /** Where the element takes no room. */
  hiddenDevices?: DeviceSize[] | null;
}

export interface TemplateOption {
  label: string;
  value: unknown;
}

/** What a template sets for one field. Which of it takes effect depends on the kind of its control. */
export interface FieldTemplateSettings extends ElementSettings {
  /** The field stands in the layout. */
  used?: boolean;
  /** Opened from the description. */
  tooltip?: string;
  requiredErrorMessage?: string;
  hidden?: boolean;
  hiddenExpressionFormula?: string;
  requiredExpressionFormula?: string;
  /** The formulas once they are compiled: data, never program code. */
  hiddenExpression?: Expression;
  requiredExpression?: Expression;
  defaultValue?: unknown;
  /** A date that begins with today. */
  defaultAsTimestamp?: boolean;
  minLength?: number | null;
  maxLength?: number | null;
  minValue?: number | null;
  maxValue?: number | null;
  allowDecimal?: boolean;
  maxDecimal?: number | null;
  minDate?: Date | null;
  maxDate?: Date | null;
  /** "RadioButton", "Select", "Button" or "Checkbox" in place of the field's own control. */
  modalitaVisualizzazione?: string | null;
  valoriAmmessi?: unknown[] | null;
  gestisciValoreLibero?: boolean;
  optionsOverride?: TemplateOption[] | null;
  validaCognomeNome?: boolean;
}

export type DownloadSettings = ElementSettings;

export interface DownloadConfirmSettings extends ElementSettings {
  /** The document that has to be read before. */
  idDownloadSettings: string;
}

export interface UploadSettings extends ElementSettings {
  /** Without the dot. */
  fileExtensionAllowed?: string[];
  /** In bytes. */
  maxFileSize?: number;
  maxNumFile?: number;
}

export type ActivateRecurringPaymentSettings = ElementSettings;

export interface OfferSummarySettings extends ElementSettings {
  showSections?: OfferSummarySection[];
}

export enum OfferSummarySection {
  ProductName = 'ProductName',
  Utility = 'Utility',
  PrezziProdotto = 'PrezziProdotto',
  ChangeAdesione = 'ChangeAdesione',
  Carica = 'Carica',
  FrequenzaFatturazione = 'FrequenzaFatturazione',
}

export interface TemplateConfigurations {
  /** On every step but the last, the contract can be kept for later, behind a mailed link. */
  sendRecoveryEmailUsingAButton?: boolean;
}

export interface TemplateValidations {
  eSignatureToComplete?: boolean;
}
