/*
 * Checks that importing the fields settings is enough to register them, and that formulas then
 * find the symbols of a template.
 */
import { Injector } from '@angular/core';
import { isFormulaTrue } from '@vesk-common/expressions/formula';
import { ContractTemplateService } from '@vesk-contracts/for-other-programs/contract-template.service';
import { getSymbolTable, translatePelk } from '@vesk-contracts/for-other-programs/designer-formulas';
import {
  getSymbolTableFromContractTemplate,
  registerFieldsSettings,
} from '@vesk-contracts/helpers/formula-symbols';
import { FIELDS_SETTINGS } from './fields-settings';

it('formulas in the designer can use the fields of the template', () => {
  // The template has only the section `EE`: `EE.Pod` is a known symbol, while `GAS.Pdr` makes the
  // translation throw.
  const snapshot = { settings: { EE: {} } };
  const injector = Injector.create({
    providers: [{ provide: ContractTemplateService, useValue: { state$: { snapshot } } }],
  });
  expect(getSymbolTable(injector).size).toBe(11);
  expect([...getSymbolTableFromContractTemplate(snapshot).keys()]).toContain('EE.Pod');
  const formula = translatePelk('EE.IdMercatoProvenienza==2', injector);
  expect(isFormulaTrue(formula, { EE: { IdMercatoProvenienza: 2 } })).toBe(true);
  expect(() => translatePelk('GAS.Pdr==null', injector)).toThrow();
});

it('formulas fail with a message when no fields are registered', () => {
  registerFieldsSettings({});
  expect(() => getSymbolTableFromContractTemplate({ settings: { EE: {} } })).toThrow('no fields');
  // The registration is shared by the tests of this module, so the real fields are put back for
  // those that run later.
  registerFieldsSettings(FIELDS_SETTINGS);
});
