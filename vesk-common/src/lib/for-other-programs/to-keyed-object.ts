type Key = string | number;

/** Makes a record from an array. Of two elements with the same key it has the later one. */
export function toKeyedObject<T, V>(
  list: readonly T[],
  key: keyof T | ((element: T) => Key),
  value: (element: T) => V,
  initial?: Record<string, V>,
): Record<string, V>;
export function toKeyedObject<T, P extends keyof T>(
  list: readonly T[],
  key: keyof T | ((element: T) => Key),
  value: P,
  initial?: Record<string, T[P]>,
): Record<string, T[P]>;
export function toKeyedObject<T>(
  list: readonly T[],
  key: keyof T | ((element: T) => Key),
  initial?: Record<string, T> | null,
): Record<string, T>;
export function toKeyedObject<T>(
  list: readonly T[],
  key: keyof T | ((element: T) => Key),
  valueOrInitial?: keyof T | ((element: T) => unknown) | Record<string, unknown> | null,
  initial?: Record<string, unknown>,
): Record<string, unknown> {
  const select = (element: T, selector: keyof T | ((element: T) => unknown)) =>
    typeof selector === 'function' ? selector(element) : element[selector];
  const wholeElements = valueOrInitial === undefined || typeof valueOrInitial === 'object';

  const record = (wholeElements ? valueOrInitial : initial) ?? {};
  for (const element of list) {
    record[String(select(element, key))] = wholeElements ? element : select(element, valueOrInitial);
  }
  return record;
}

/** Makes a record from pairs. For a key that is no string it logs an error, and converts the key. */
export function fromEntries<V>(pairs: Iterable<readonly [Key, V]>): Record<string, V> {
  const entries = [...pairs];
  entries.filter(([key]) => typeof key !== 'string').forEach(() => console.error('typeof key !== string'));
  return Object.fromEntries(entries);
}
