/** Reads a list that is stored as an array or as JSON text. Any other value gives an empty list. */
export function readList<T = unknown>(stored: unknown): T[] {
  if (typeof stored !== 'string') {
    return Array.isArray(stored) ? stored : [];
  }
  try {
    const list: unknown = JSON.parse(stored);
    return Array.isArray(list) ? list : [];
  } catch {
    return [];
  }
}
