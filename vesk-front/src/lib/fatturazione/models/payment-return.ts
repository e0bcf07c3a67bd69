import { PaymentUrlResult } from './payment-replies';

/** Where the gateway sends the customer after a payment that went through, and after one that didn't. */
export function paymentReturnUrls(returnUrl: string): { SuccessUrl: string; FailureUrl: string } {
  const [, page, fragment] = /^([^#]*)(.*)$/s.exec(withoutOutcome(returnUrl)) ?? [];
  const ending = (esito: 0 | 1) =>
    `${page}${page.includes('?') ? '&' : '?'}esitoPagamento=${esito}${fragment}`;
  return { SuccessUrl: ending(1), FailureUrl: ending(0) };
}

/** An empty record where the address is no return from a payment. */
export function getPaymentResultFromUrl(search = window.location.search): PaymentUrlResult {
  const query = new URLSearchParams(search);
  const esitoPagamento = query.get('esitoPagamento');
  return esitoPagamento
    ? { isPaid: isPaymentPaid(esitoPagamento, query.get('esito')), transactionCode: query.get('codTrans') }
    : {};
}

/** The gateway may call a payment off even at the address for success. */
export function isPaymentPaid(esitoPagamento: string | null, esito: string | null): boolean {
  return esitoPagamento === '1' && esito !== 'KO';
}

/** Takes the outcome of a payment out of the page's address. What the router keeps with the history entry stays. */
export function clearQueryFromUrl(): void {
  window.history.replaceState(window.history.state, document.title, withoutOutcome(window.location.href));
}

/** The outcome ends the query, because gateways add fields of their own behind it. */
function withoutOutcome(url: string): string {
  return url.replace(/^([^#]*?)[?&]esitoPagamento=[^#]*/, '$1');
}
