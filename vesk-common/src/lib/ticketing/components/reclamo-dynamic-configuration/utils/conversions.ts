import { Conversion } from '@qor/forms/form-group';
import { readList } from '../../../utils/json-list';

/** Requests store the value of a multiple choice as JSON text. */
export const LIST_AS_TEXT: Conversion = {
  fromStored: (stored) => (typeof stored === 'string' ? (stored ? readList(stored) : null) : stored),
  toStored: (held) => (Array.isArray(held) ? JSON.stringify(held) : held),
};
