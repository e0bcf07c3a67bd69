/**
 * Narrows the page's policy to frames of these origins. The browser also holds it when one of their pages leads
 * elsewhere, where the session in its address would go along.
 */
export function allowFrames(origins: readonly string[]): void {
  const policy = document.createElement('meta');
  policy.httpEquiv = 'Content-Security-Policy';
  policy.content = `frame-src ${origins.join(' ') || "'none'"}`;
  document.head.append(policy);
}
