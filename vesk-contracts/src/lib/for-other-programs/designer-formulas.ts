/*
 * Gives formulas their symbols and translates their code against the template that is open at the
 * moment of the call. The snapshot is read anew each time, so a table obtained earlier doesn't
 * follow later edits.
 */
import { Injector } from '@angular/core';
import { ContractTemplateModel } from '@vesk-common/adesione/models/contract-template';
import { Expression } from '@vesk-common/expressions/parse';
import {
  SymbolTable,
  getSymbolTableFromContractTemplate,
  translatePelkFromContractTemplate,
} from '../helpers/formula-symbols';
import { ContractTemplateService } from './contract-template.service';

/** The fields that formulas of the open template can use. */
export function getSymbolTable(injector: Injector): SymbolTable {
  return getSymbolTableFromContractTemplate(openTemplate(injector));
}

export function translatePelk(code: string, injector: Injector): Expression {
  return translatePelkFromContractTemplate(code, openTemplate(injector));
}

function openTemplate(injector: Injector): Pick<ContractTemplateModel, 'settings'> {
  // Without an open template, formulas are handled as for a template whose settings name no
  // entity.
  return injector.get(ContractTemplateService).state$.snapshot ?? { settings: {} };
}
