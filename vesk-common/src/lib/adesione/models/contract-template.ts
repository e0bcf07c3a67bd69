import { AdesioneOperazione } from '@vesk-common/enums/contratto/operazione';
import { Expression } from '@vesk-common/expressions/parse';

/** The form in which customers accept one kind of offer. */
export interface ContractTemplateModel {
  header: ContractTemplateHeader;
  layout: StepLayoutElement[];
  /** The settings of the contract's fields, by entity and field. */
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
  /** The template's name. It is unique regardless of letter case. */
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

/** Not a field of the contract. `template.uploads`, `template.downloads` and so on have its settings by id. */
export interface CustomLayoutElement {
  type: CustomElementType;
  id: string;
  size: LayoutSizes;
  offset: LayoutSizes;
}

export type CustomElementType =
  'download' | 'downloadConfirm' | 'upload' | 'activateRecurringPayment' | 'offerSummary' | 'divider';

export type DeviceSize = 'xs' | 'sm' | 'md' | 'lg';

/** A number of columns, of the 12 in a row. */
export type LayoutSizes = Record<DeviceSize, string>;

interface ElementSettings {
  label?: string;
  description?: string;
  required?: boolean;
  /** The screen widths at which the element is hidden. */
  hiddenDevices?: DeviceSize[] | null;
}

export interface TemplateOption {
  label: string;
  value: unknown;
}

/** The settings of one field in a template. Each kind of control reads only some of them. */
export interface FieldTemplateSettings extends ElementSettings {
  /** True if the layout has this field. */
  used?: boolean;
  /** A text that opens when the customer presses the description. */
  tooltip?: string;
  requiredErrorMessage?: string;
  hidden?: boolean;
  hiddenExpressionFormula?: string;
  requiredExpressionFormula?: string;
  /** The compiled formulas. They are data, never program code. */
  hiddenExpression?: Expression;
  requiredExpression?: Expression;
  defaultValue?: unknown;
  /** The initial value of a date field is today. */
  defaultAsTimestamp?: boolean;
  minLength?: number | null;
  maxLength?: number | null;
  minValue?: number | null;
  maxValue?: number | null;
  allowDecimal?: boolean;
  maxDecimal?: number | null;
  minDate?: Date | null;
  maxDate?: Date | null;
  /** "RadioButton", "Select", "Button" or "Checkbox" replaces the field's own control. */
  modalitaVisualizzazione?: string | null;
  valoriAmmessi?: unknown[] | null;
  gestisciValoreLibero?: boolean;
  optionsOverride?: TemplateOption[] | null;
  validaCognomeNome?: boolean;
}

export type DownloadSettings = ElementSettings;

export interface DownloadConfirmSettings extends ElementSettings {
  /** The id of the document that the customer must download first. */
  idDownloadSettings: string;
}

export interface UploadSettings extends ElementSettings {
  /** Extensions without the dot: a list, or one text with commas. */
  fileExtensionAllowed?: string | string[] | null;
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
  /** Every step except the last has a button that saves the contract and offers a link to continue it later. */
  sendRecoveryEmailUsingAButton?: boolean;
}

export interface TemplateValidations {
  eSignatureToComplete?: boolean;
}
