import { ContractTemplateModel } from '@vesk-common/adesione/models/contract-template';
import { parseFormula } from '@vesk-common/expressions/formula';
import { getSymbolTableFromContractTemplate } from '@vesk-contracts/helpers/formula-symbols';
import { FieldsSettings } from '@vesk-contracts/models/field-settings';

/**
 * Adds the compiled formulas to the settings of a template. A broken formula is logged and left out, because customers
 * can't correct it. The same field's later formula is left out, too.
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
