import { Conversion } from '@qor/forms/form-group';
import { readList } from '../../../utils/json-list';

/** A request stores a choice of several as the JSON text of their list. */
export const LIST_AS_TEXT: Conversion = {
  fromStored: (stored) => (typeof stored === 'string' ? (stored ? readList(stored) : null) : stored),
  toStored: (held) => (Array.isArray(held) ? JSON.stringify(held) : held),
};
