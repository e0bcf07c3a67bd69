/** The library's door for pages that edit contract templates. Code of this project imports by path. */
export { registerSettingsFactory } from './lib/fields/settings-factories';
export {
  getSymbolTableFromContractTemplate,
  translatePelkFromContractTemplate,
} from './lib/helpers/formula-symbols';
export { services } from './lib/ng';
export { TemplatesRepository } from './lib/repositories/templates.repository';
export { ContractTemplateService } from './lib/services/contract-template.service';
export { ContractTemplateStore } from './lib/services/contract-template.store';
