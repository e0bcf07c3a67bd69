const READERS: Readonly<Partial<Record<string, (key: string) => number>>> = {
  int: parseInt,
  long: parseInt,
  decimal: parseFloat,
  double: parseFloat,
  real: parseFloat,
  float: parseFloat,
};

/** What the control holds for a choice of a field, which the server names by a text. Null where it is no number. */
export function choiceValue(dataType: string | null | undefined, key: string): string | number | null {
  const value = READERS[dataType ?? '']?.(key) ?? key;
  return Number.isNaN(value) ? null : value;
}
