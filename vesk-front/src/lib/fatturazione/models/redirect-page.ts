import { $rootApi } from '@vesk-common-root/api';

/** A page of the server that posts `fields` to `actionUrl`, because the phone's browser can't open a form. */
export function postRedirectUrl(actionUrl: string, fields: Record<string, string>): string {
  // The page expects `actionUrl` unescaped.
  const query = Object.entries(fields).map(([name, value]) => `&${name}=${encodeURI(value)}`);
  return `${$rootApi`get-to-post-redirect.html`}?actionUrl=${actionUrl}${query.join('')}`;
}

/** The same page opens a checkout that the gateway hosts. */
export function hostedCheckoutUrl(publicKey: string, sessionId: string): string {
  return `${$rootApi`get-to-post-redirect.html`}?pk=${publicKey}&sessionId=${sessionId}`;
}
