const READERS: Readonly<Partial<Record<string, (key: string) => number>>> = {
  int: parseInt,
  long: parseInt,
  decimal: parseFloat,
  double: parseFloat,
  real: parseFloat,
  float: parseFloat,
};

/** The value of a choice, whose `key` is a text. Null for a numeric field if the key is no number. */
export function choiceValue(dataType: string | null | undefined, key: string): string | number | null {
  const value = READERS[dataType ?? '']?.(key) ?? key;
  return Number.isNaN(value) ? null : value;
}
