import { PaymentUrlResult } from './payment-replies';

/** What the gateway and the app write into the address at which the customer comes back. */
const OUTCOME = ['esitoPagamento', 'esito', 'codTrans'];

/** Where the gateway sends the customer after a payment that went through, and after one that didn't. */
export function paymentReturnUrls(returnUrl: string): { SuccessUrl: string; FailureUrl: string } {
  const [path, query = ''] = returnUrl.split('#', 1)[0].split(/\?(.*)/s);
  // The outcome of an earlier payment would be read before this one's.
  const kept = query.split('&').filter((part) => part && !OUTCOME.includes(part.split('=', 1)[0]));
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

/** Takes the outcome out of the address, which stays in the history. What the router keeps there stays too. */
export function clearQueryFromUrl(): void {
  const { history, location, document } = window;
  history.replaceState(history.state, document.title, location.href.split('?', 1)[0]);
}
