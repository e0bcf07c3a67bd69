/**
 * Allows frames only from these origins. The browser then also blocks redirects of a frame to other sites, which could
 * read the customer's session from its address.
 */
export function allowFrames(origins: readonly string[]): void {
  const policy = document.createElement('meta');
  policy.httpEquiv = 'Content-Security-Policy';
  policy.content = `frame-src ${origins.join(' ') || "'none'"}`;
  document.head.append(policy);
}
