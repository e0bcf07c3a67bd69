/** Lists in the settings and values of requests come as they are or as JSON text. What is neither is empty. */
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
