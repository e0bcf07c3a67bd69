import { Conversion } from '@qor/forms/form-group';
import { readList } from '../../../utils/json-list';

/** For choices, which are found by their own kind alone: the server also gives numbers as texts, and texts as numbers. */
export const NUMBER: Conversion = {
  fromStored: (stored) => (typeof stored === 'string' ? Number(stored) || null : stored),
};
export const TEXT: Conversion = {
  fromStored: (stored) => (typeof stored === 'number' ? String(stored) : stored),
};

/** A request stores a choice of several as the JSON text of their list. */
export const LIST_AS_TEXT: Conversion = {
  fromStored: (stored) => (typeof stored === 'string' ? (stored ? readList(stored) : null) : stored),
  toStored: (held) => (Array.isArray(held) ? JSON.stringify(held) : held),
};
