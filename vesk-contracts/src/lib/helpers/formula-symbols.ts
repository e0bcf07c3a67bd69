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

/** The fields that formulas of a template can use, by names such as "EE.Pod". */
export type SymbolTable = Map<string, FormulaSymbol>;

interface FormulaSymbol {
  type: SymbolType;
  scope: string | undefined;
  label: string | undefined;
  /** The choices of a select or radio group. It is empty if they come from the server. */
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

  /** Returns all options, because the lists are short. */
  findBySearch(_typed: string): readonly TemplateOption[] {
    return this.options;
  }
}

/** The types of fields without choices. Formulas can't use optional items, `vociEE` and `vociGAS`. */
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

/** Sets the fields that formulas can use, for the whole program. The `public-api` of `vesk-front` does this. */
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

/** Contains all fields of each entity in the template's settings, also fields that the template doesn't show. */
export function getSymbolTableFromContractTemplate(
  { settings }: Pick<ContractTemplateModel, 'settings'>,
  fieldsSettings = registeredFields(),
): SymbolTable {
  const table: SymbolTable = new Map();
  for (const [entity, fields] of Object.entries(fieldsSettings)) {
    const templateSettings = settings[entity];
    for (const [field, fieldSettings] of Object.entries(templateSettings ? fields : {})) {
      const type = typeOf(fieldSettings);
      if (type !== undefined) {
        table.set(`${entity}.${field}`, {
          type,
          scope: ENTITY_INFO[entity]?.label,
          label: FIELD_INFO[entity]?.[field]?.label,
          enumeration: isChoice(fieldSettings)
            ? new FormulaEnumeration(
                `${entity}_${field}`,
                optionsOf(fieldSettings, templateSettings?.[field]),
              )
            : undefined,
        });
      }
    }
  }
  return table;
}

/** Parses a formula into data. Throws if the formula is broken, or uses a field that the template lacks. */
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

/** Choices from the server aren't loaded here. */
function optionsOf(
  { options }: FieldSettings,
  templateSettings: FieldTemplateSettings | null | undefined,
): readonly TemplateOption[] {
  if (!options || options.remoteApi !== undefined) {
    return [];
  }
  const { values } = options;
  return typeof values === 'object' ? values : templateSettings ? values(templateSettings) : [];
}
