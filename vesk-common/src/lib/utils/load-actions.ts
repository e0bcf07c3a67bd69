/** A reply that should be a map of keys. Anything else counts as a failed load: readers index the map. */
export function isKeyMap(data: unknown): data is Record<string, unknown> {
  return typeof data === 'object' && data !== null && !Array.isArray(data);
}
