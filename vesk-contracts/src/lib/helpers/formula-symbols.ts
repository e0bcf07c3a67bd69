import {
  ContractTemplateModel,
  FieldTemplateSettings,
  TemplateOption,
} from '@vesk-common/adesione/models/contract-template';
import { parseFormula } from '@vesk-common/expressions/formula';
import { Expression } from '@vesk-common/expressions/parse';
import { ENTITY_INFO } from '../data/entity-info';
import { FIELD_INFO } from '../data/field-info';
import { FieldSettings, FieldType, FieldsSettings } from '../models/field-settings';

export enum SymbolType {
  Numeric,
  String,
  Boolean,
  Date,
  StringEnum,
  NumericEnum,
}

/** What the formulas of a template can name, each by its entity and field: "EE.Pod". */
export type SymbolTable = Map<string, FormulaSymbol>;

interface FormulaSymbol {
  type: SymbolType;
  scope: string | undefined;
  label: string | undefined;
  /** The values of a choice, as far as they don't come from the server. */
  enumeration?: FormulaEnumeration;
}

class FormulaEnumeration {
  constructor(
    readonly name: string,
    private readonly options: readonly TemplateOption[],
  ) {}

  findByValue(value: unknown): TemplateOption | undefined {
    return this.options.find((option) => option.value === value);
  }

  /** All of them, whatever is typed: the lists are short. */
  findBySearch(_typed: string): readonly TemplateOption[] {
    return this.options;
  }
}

/** Of the controls without choices. Groups of optional items can't be named. */
const PLAIN_TYPES: Partial<Record<FieldType, SymbolType>> = {
  text: SymbolType.String,
  email: SymbolType.String,
  phone: SymbolType.String,
  password: SymbolType.String,
  number: SymbolType.Numeric,
  date: SymbolType.Date,
  checkbox: SymbolType.Boolean,
};

let registered: FieldsSettings = {};

/** Tells for the whole program what each field is. `vesk-front` does so where it is imported. */
export function registerFieldsSettings(fieldsSettings: FieldsSettings): void {
  registered = fieldsSettings;
}

function registeredFields(): FieldsSettings {
  if (!Object.keys(registered).length) {
    throw new Error(
      'Formulas know no fields yet: import vesk-front, or hand them to registerFieldsSettings.',
    );
  }
  return registered;
}

/** Has all fields of the entities that the template has settings for, also those that it doesn't show. */
export function getSymbolTableFromContractTemplate(
  { settings }: Pick<ContractTemplateModel, 'settings'>,
  fieldsSettings = registeredFields(),
): SymbolTable {
  const table: SymbolTable = new Map();
  for (const [entity, fields] of Object.entries(fieldsSettings)) {
    const ofTemplate = settings[entity];
    for (const [field, fieldSettings] of Object.entries(ofTemplate ? fields : {})) {
      const type = typeOf(fieldSettings);
      if (type !== undefined) {
        table.set(`${entity}.${field}`, {
          type,
          scope: ENTITY_INFO[entity]?.label,
          label: FIELD_INFO[entity]?.[field]?.label,
          enumeration: isChoice(fieldSettings)
            ? new FormulaEnumeration(`${entity}_${field}`, optionsOf(fieldSettings, ofTemplate?.[field]))
            : undefined,
        });
      }
    }
  }
  return table;
}

/** The formula as data that can be evaluated. Throws where it is broken, or names what the template lacks. */
export function translatePelkFromContractTemplate(
  code: string,
  contractTemplate: Pick<ContractTemplateModel, 'settings'>,
  fieldsSettings = registeredFields(),
): Expression {
  return parseFormula(code, getSymbolTableFromContractTemplate(contractTemplate, fieldsSettings));
}

function isChoice({ type }: FieldSettings): boolean {
  return type === 'select' || type === 'radio';
}

function typeOf(field: FieldSettings): SymbolType | undefined {
  if (!isChoice(field)) {
    return PLAIN_TYPES[field.type];
  }
  const values = field.options?.values;
  const isNumeric = typeof values === 'object' && typeof values[0]?.value === 'number';
  return isNumeric ? SymbolType.NumericEnum : SymbolType.StringEnum;
}

/** What the server offers isn't known here. */
function optionsOf(
  { options }: FieldSettings,
  ofTemplate: FieldTemplateSettings | null | undefined,
): readonly TemplateOption[] {
  if (!options || options.remoteApi !== undefined) {
    return [];
  }
  const { values } = options;
  return typeof values === 'object' ? values : ofTemplate ? values(ofTemplate) : [];
}
