import { registerFieldsSettings } from '@vesk-contracts/helpers/formula-symbols';
import { FIELDS_SETTINGS } from '../adesione/const/fields-settings';

/** The designer of contract templates uses these fields in its formulas. */
registerFieldsSettings(FIELDS_SETTINGS);

export { FIELDS_SETTINGS };
