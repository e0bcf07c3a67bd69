/** Identifies this client among others of the same user: a hash of the browser's properties, then the time. */
export function getFingerprint(): string {
  return `${fasthash(describeClient())}${Date.now()}`;
}

function describeClient(): string {
  const client = navigator as unknown as Record<string, unknown>;
  const description: Record<string, unknown> = {};
  for (const name in client) {
    try {
      JSON.stringify(client[name]);
      description[name] = client[name];
    } catch {
      // Some browsers refuse to read a member, or to write it as JSON.
    }
  }
  return JSON.stringify(description);
}

/** A 32-bit hash of a text; not for secrets. */
export function fasthash(text: string): number {
  let hash = 5381;
  for (let index = text.length - 1; index >= 0; index--) {
    hash = Math.imul(hash, 33) ^ text.charCodeAt(index);
  }
  return hash >>> 0;
}
