/** For programs that edit contract templates. Code of this project imports each file by its own path. */
export { ENTITY_INFO } from './lib/data/entity-info';
export { FIELD_INFO } from './lib/data/field-info';
export {
  getEntityKeys,
  getFieldKeys,
  getRegisteredSettingsFactory,
  getSettingsFactories,
  registerSettingsFactory,
} from './lib/for-other-programs/settings-factories';
export {
  getSymbolTableFromContractTemplate,
  registerFieldsSettings,
  translatePelkFromContractTemplate,
} from './lib/helpers/formula-symbols';
export type { FieldsSettings } from './lib/models/field-settings';
export {
  isCustomLayoutElement,
  isFieldElement,
  isFieldLayoutElement,
  layoutElementFactories,
} from './lib/helpers/layout-elements';
export {
  type ContractTemplateHeader,
  type ContractTemplateModel,
  OfferSummarySection,
} from '@vesk-common/adesione/models/contract-template';
export {
  applyContractHeaderFilters,
  ENTITY_FILTERS,
  FIELD_FILTERS,
  FORCE_HIDDEN,
  matchesFilters,
} from './lib/for-other-programs/header-filters';
export { services } from './lib/for-other-programs/ng';
export { TemplatesRepository } from './lib/for-other-programs/templates.repository';
export { ContractTemplateService } from './lib/for-other-programs/contract-template.service';
export { ContractTemplateStore } from './lib/for-other-programs/contract-template.store';
export { getSymbolTable, translatePelk } from './lib/for-other-programs/designer-formulas';
export { ContrattoAdesioneRepository } from './lib/for-other-programs/contratto-adesione.repository';
export { FieldSettingsRepository } from './lib/for-other-programs/field-settings.repository';
export { FieldSettingsService } from './lib/for-other-programs/field-settings.service';
