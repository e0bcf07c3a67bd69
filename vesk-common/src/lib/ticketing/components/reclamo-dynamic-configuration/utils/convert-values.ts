import { QorFormGroup } from '@qor/forms/form-group';
import { readList } from '../../../utils/json-list';

type Values = Record<string, unknown>;

/** For a form that holds some values otherwise than its request stores them. */
export function convertValues(
  group: QorFormGroup,
  fromStored: (stored: Values) => Values,
  toStored: (held: Values) => Values = (held) => held,
): void {
  const patchValue = group.patchValue.bind(group);
  const getRawValue = group.getRawValue.bind(group);
  group.patchValue = (stored, options) => patchValue(fromStored(stored), options);
  group.getRawValue = () => toStored(getRawValue());
}

/**
 * For choices that are texts or numbers: the server also gives one as the other, and a choice is found by its own kind
 * alone.
 */
export function convertChoices(
  group: QorFormGroup,
  { texts = [], numbers = [] }: { texts?: readonly string[]; numbers?: readonly string[] },
): void {
  const toHeld = (name: string, value: unknown) => {
    if (typeof value === 'number' && texts.includes(name)) {
      return String(value);
    }
    return typeof value === 'string' && numbers.includes(name) ? Number(value) || null : value;
  };
  convertValues(group, (stored) =>
    Object.fromEntries(Object.entries(stored).map(([name, value]) => [name, toHeld(name, value)])),
  );
}

/** A request stores a choice of several as the JSON text of their list. */
export function storeListAsText(group: QorFormGroup, name: string): void {
  convertValues(
    group,
    (stored) =>
      typeof stored[name] === 'string'
        ? { ...stored, [name]: stored[name] ? readList(stored[name]) : null }
        : stored,
    (held) => (Array.isArray(held[name]) ? { ...held, [name]: JSON.stringify(held[name]) } : held),
  );
}
