import { PaymentUrlResult } from './payment-replies';

/** What the gateway and the app write into the address at which the customer comes back. */
const OUTCOME = ['esitoPagamento', 'esito', 'codTrans'];

/** Where the gateway sends the customer after a payment that went through, and after one that didn't. */
export function paymentReturnUrls(returnUrl: string): { SuccessUrl: string; FailureUrl: string } {
  const [path, query] = returnUrl.split('#', 1)[0].split(/\?(.*)/s);
  const kept = withoutOutcome(query);
  const ending = (esito: 0 | 1) => `${path}?${[...kept, `esitoPagamento=${esito}`].join('&')}`;
  return { SuccessUrl: ending(1), FailureUrl: ending(0) };
}

export function getPaymentResultFromUrl(search = window.location.search): PaymentUrlResult {
  const query = new URLSearchParams(search);
  const esitoPagamento = query.get('esitoPagamento');
  return esitoPagamento
    ? { transactionCode: query.get('codTrans'), isPaid: isPaymentPaid(esitoPagamento, query.get('esito')) }
    : {};
}

/** The gateway may call a payment off even at the address for success. */
export function isPaymentPaid(esitoPagamento: string | null, esito: string | null): boolean {
  return esitoPagamento === '1' && esito !== 'KO';
}

/** Takes the outcome out of the address: who comes back to it later would be told of it again. */
export function clearOutcomeFromUrl(): void {
  const { pathname, search, hash } = window.location;
  const kept = withoutOutcome(search.slice(1)).join('&');
  replaceAddress(pathname + (kept && `?${kept}`) + hash);
}

/** Once the customer has seen how the payment ended, the address is that of the page alone. */
export function clearQueryFromUrl(): void {
  replaceAddress(window.location.href.split('?', 1)[0]);
}

/** What the router keeps with the entry of the history stays there. */
function replaceAddress(url: string): void {
  window.history.replaceState(window.history.state, document.title, url);
}

function withoutOutcome(query = ''): string[] {
  return query.split('&').filter((part) => part && !OUTCOME.includes(part.split('=', 1)[0]));
}
