/** The library's door for pages that edit contract templates. Code of this project imports by path. */
export { ENTITY_INFO } from './lib/data/entity-info';
export { FIELD_INFO } from './lib/data/field-info';
export {
  getEntityKeys,
  getFieldKeys,
  getRegisteredSettingsFactory,
  getSettingsFactories,
  registerSettingsFactory,
} from './lib/fields/settings-factories';
export {
  getSymbolTableFromContractTemplate,
  translatePelkFromContractTemplate,
} from './lib/helpers/formula-symbols';
export { layoutElementFactories } from './lib/helpers/layout-elements';
export { services } from './lib/ng';
export { TemplatesRepository } from './lib/repositories/templates.repository';
export { ContractTemplateService } from './lib/services/contract-template.service';
export { ContractTemplateStore } from './lib/services/contract-template.store';
export { getSymbolTable, translatePelk } from './lib/services/designer-formulas';
export { FieldSettingsService } from './lib/services/field-settings.service';
