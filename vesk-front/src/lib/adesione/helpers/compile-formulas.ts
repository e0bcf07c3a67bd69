import { ContractTemplateModel } from '@vesk-common/adesione/models/contract-template';
import { parseFormula } from '@vesk-common/expressions/formula';
import { getSymbolTableFromContractTemplate } from '@vesk-contracts/helpers/formula-symbols';
import { FieldsSettings } from '@vesk-contracts/models/field-settings';

/**
 * Writes the formulas of a template beside their texts, as data. A field with a broken one goes without: customers can
 * do nothing about it.
 */
export function compileFormulas(
  template: Pick<ContractTemplateModel, 'settings'>,
  fieldsSettings: FieldsSettings,
): void {
  const symbols = getSymbolTableFromContractTemplate(template, fieldsSettings);
  for (const field of Object.values(template.settings).flatMap((fields) => Object.values(fields ?? {}))) {
    try {
      if (field?.hiddenExpressionFormula) {
        field.hiddenExpression = parseFormula(field.hiddenExpressionFormula, symbols);
      }
      if (field?.requiredExpressionFormula) {
        field.requiredExpression = parseFormula(field.requiredExpressionFormula, symbols);
      }
    } catch (fault) {
      console.warn(fault);
    }
  }
}
