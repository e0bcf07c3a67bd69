import { $rootApi } from '@vesk-common-root/api';

/** A page of the server that posts fields to another: where only an address can be opened, not a form. */
export function postRedirectUrl(actionUrl: string, fields: Record<string, string>): string {
  // The page takes the address as it is, and values in the form of a whole address.
  const query = Object.entries(fields).map(([name, value]) => `&${name}=${encodeURI(value)}`);
  return `${$rootApi`get-to-post-redirect.html`}?actionUrl=${actionUrl}${query.join('')}`;
}

/** The same page, starting a checkout that the gateway hosts. */
export function hostedCheckoutUrl(publicKey: string, sessionId: string): string {
  return `${$rootApi`get-to-post-redirect.html`}?pk=${publicKey}&sessionId=${sessionId}`;
}
