import { PaymentUrlResult } from './payment-replies';

/** Names the attempt in the address at which the customer comes back. What the gateway adds stands behind it. */
const MARK = 'tentativo';
/** What the gateway and the app write there. */
const OUTCOME = ['esitoPagamento', 'esito', 'codTrans'];

/** Where the gateway sends the customer after a payment that went through, and after one that didn't. */
export function paymentReturnUrls(
  returnUrl: string,
  mark?: string,
): { SuccessUrl: string; FailureUrl: string } {
  const [, path, query, fragment] = /^([^?#]*)\??([^#]*)(.*)$/s.exec(returnUrl) ?? [];
  const kept = [...withoutOutcome(query), ...(mark ? [`${MARK}=${mark}`] : [])];
  const ending = (esito: 0 | 1) => `${path}?${[...kept, `esitoPagamento=${esito}`].join('&')}${fragment}`;
  return { SuccessUrl: ending(1), FailureUrl: ending(0) };
}

export function getPaymentResultFromUrl(search = window.location.search): PaymentUrlResult {
  const query = new URLSearchParams(search);
  const [esitoPagamento, esito, transactionCode] = OUTCOME.map((name) => query.get(name));
  const mark = query.get(MARK) ?? undefined;
  return esitoPagamento ? { isPaid: isPaymentPaid(esitoPagamento, esito), transactionCode, mark } : {};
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

function withoutOutcome(query: string): string[] {
  const own = query.split(new RegExp(`(?:^|&)${MARK}=`), 1)[0];
  return own.split('&').filter((part) => part && !OUTCOME.includes(part.split('=', 1)[0]));
}
