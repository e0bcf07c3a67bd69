import { PaymentUrlResult } from './payment-replies';

/** The addresses to which the gateway sends the customer after a successful and after a failed payment. */
export function paymentReturnUrls(returnUrl: string): { SuccessUrl: string; FailureUrl: string } {
  const [, page, fragment] = /^([^#]*)(.*)$/s.exec(withoutOutcome(returnUrl)) ?? [];
  const ending = (esito: 0 | 1) =>
    `${page}${page.includes('?') ? '&' : '?'}esitoPagamento=${esito}${fragment}`;
  return { SuccessUrl: ending(1), FailureUrl: ending(0) };
}

/** The query with the gateway's fields. A gateway that appends them to an address with "#" puts them into the fragment. */
export function gatewayAnswer({ search, hash }: Pick<Location, 'search' | 'hash'>): string {
  return /[?&](esito|codTrans)=/.test(hash) ? search + hash.replace(/[#?]/g, '&') : search;
}

/** Reads the outcome that the gateway has added to the address. */
export function getPaymentResultFromUrl(answer: string): PaymentUrlResult {
  const query = new URLSearchParams(answer);
  // A gateway may add its fields with a second "?". The first one is then part of this value.
  const [esitoPagamento, first] = (query.get('esitoPagamento') ?? '').split('?');
  new URLSearchParams(first).forEach((value, name) => query.set(name, value));
  return esitoPagamento
    ? { isPaid: isPaymentPaid(esitoPagamento, query.get('esito')), transactionCode: query.get('codTrans') }
    : {};
}

/** The gateway may report a failure ("KO") even at the address for success. */
export function isPaymentPaid(esitoPagamento: string | null, esito: string | null): boolean {
  return esitoPagamento === '1' && esito !== 'KO';
}

/** Removes the outcome of a payment from the page's address. The router's state of the history entry stays. */
export function clearQueryFromUrl(): void {
  window.history.replaceState(window.history.state, document.title, withoutOutcome(window.location.href));
}

/** Removes the outcome with the rest of the query. From the fragment it removes "esito" or "codTrans" and the rest. */
function withoutOutcome(url: string): string {
  return url.replace(/^([^#]*?)[?&]esitoPagamento=[^#]*(#.*?)?(?:[?&](?:esito|codTrans)=.*)?$/s, '$1$2');
}
