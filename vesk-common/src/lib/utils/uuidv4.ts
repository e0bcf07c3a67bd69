/**
 * Gives a random version 4 UUID as lower-case text.
 */
export function uuidv4(): string {
  return crypto.randomUUID();
}
