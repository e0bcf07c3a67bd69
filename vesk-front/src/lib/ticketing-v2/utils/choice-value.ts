import { HeldKind } from '@qor/forms/stored-value';

const READERS: Readonly<Partial<Record<string, (key: string) => number>>> = {
  int: parseInt,
  long: parseInt,
  decimal: parseFloat,
  double: parseFloat,
  real: parseFloat,
  float: parseFloat,
};

/** The kind of value that a field with choices holds. */
export function choiceKind(dataType: string | null | undefined): HeldKind {
  return Object.hasOwn(READERS, dataType ?? '') ? 'number' : 'text';
}

/** The value of a choice, whose `key` is a text. Null for a numeric field if the key is no number. */
export function choiceValue(dataType: string | null | undefined, key: string): string | number | null {
  const value = READERS[dataType ?? '']?.(key) ?? key;
  return Number.isNaN(value) ? null : value;
}
