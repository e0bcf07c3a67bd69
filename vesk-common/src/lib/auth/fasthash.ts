/** A 32-bit hash of a text; not for secrets. */
export function fasthash(text: string): number {
  let hash = 5381;
  for (let index = text.length - 1; index >= 0; index--) {
    hash = Math.imul(hash, 33) ^ text.charCodeAt(index);
  }
  return hash >>> 0;
}
