/*
 * Checks which fields of a template get compiled formulas when these are valid, empty, missing or
 * broken. The compiler changes the settings in place, so the test calls it once and then looks at
 * the keys that each field has gained.
 */
import { ContractTemplateModel } from '@vesk-common/adesione/models/contract-template';
import { isFormulaTrue } from '@vesk-common/expressions/formula';
import { compileFormulas } from './compile-formulas';

it('valid formulas are compiled, and broken ones are left out', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const holds = 'EE.Anno > 3';
  const broken = 'EE.Anno >';
  // The null entity and the null field must be skipped without an exception.
  const settings: ContractTemplateModel['settings'] = {
    GAS: null,
    EE: {
      None: null,
      Empty: { hiddenExpressionFormula: '' },
      Good: { hiddenExpressionFormula: holds, requiredExpressionFormula: holds },
      Unhidden: { hiddenExpressionFormula: broken, requiredExpressionFormula: holds },
      Optional: { hiddenExpressionFormula: holds, requiredExpressionFormula: 'GAS.Pdr == null' },
    },
  };
  compileFormulas({ settings }, { EE: { Anno: { type: 'number' } }, GAS: { Pdr: { type: 'text' } } });
  const compiled = Object.entries(settings['EE'] ?? {}).map(([name, field]) => [
    name,
    ...['hiddenExpression', 'requiredExpression'].filter((key) => Object.hasOwn(field ?? {}, key)),
  ]);
  // `Unhidden` gets nothing, because its first formula throws before the valid second one is
  // reached. `Optional` keeps its first, which was stored before the second failed.
  expect(compiled).toEqual([
    ['None'],
    ['Empty'],
    ['Good', 'hiddenExpression', 'requiredExpression'],
    ['Unhidden'],
    ['Optional', 'hiddenExpression'],
  ]);
  expect(isFormulaTrue(settings['EE']?.['Good']?.hiddenExpression as never, { EE: { Anno: 4 } })).toBe(true);
  // One warning each for `Unhidden` and `Optional`.
  expect(warn).toHaveBeenCalledTimes(2);
});
