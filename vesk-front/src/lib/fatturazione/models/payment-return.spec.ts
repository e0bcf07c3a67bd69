/*
 * Checks the trip to the payment gateway in both directions with tables of addresses. The first
 * table builds the success and failure addresses from a starting address, and the second reads an
 * outcome back from the address the customer returns to. The functions tested here work on their
 * arguments alone, so no test bed is set up.
 */
import { gatewayAnswer, getPaymentResultFromUrl, paymentReturnUrls } from './payment-return';

describe('the return from the payment gateway', () => {
  it.each([
    ['https://app/2', 'https://app/2?esitoPagamento=', ''],
    ['app://localhost/18?idfattura=5', 'app://localhost/18?idfattura=5&esitoPagamento=', ''],
    // The outcome of an earlier payment is removed.
    ['/18?idfattura=5&esitoPagamento=0&esito=KO&orario=12%3A30', '/18?idfattura=5&esitoPagamento=', ''],
    ['/2?esitoPagamento=0&esito=KO#vskdo=WzFd', '/2?esitoPagamento=', '#vskdo=WzFd'],
    ['/2?esitoPagamento=1#a=1&vskdo=WzFd&esito=KO&codTrans=T', '/2?esitoPagamento=', '#a=1&vskdo=WzFd'],
    // The fragment is kept, because it selects the invoice.
    [
      '/18?lingua=it#vskdo=WzFd?&esitoPagamento=',
      '/18?lingua=it&esitoPagamento=',
      '#vskdo=WzFd?&esitoPagamento=',
    ],
  ])('has an address for each outcome, made from %s', (from, to, end) => {
    // `to` stops before the digit, so one row checks both addresses: 1 for success and 0 for
    // failure, each followed by `end`.
    expect(paymentReturnUrls(from)).toEqual({ SuccessUrl: `${to}1${end}`, FailureUrl: `${to}0${end}` });
  });

  // In the row with "1%3Fesito%3DKO" the value decodes to "1?esito=KO". It is split at "?", so "1"
  // stays the flag and esito=KO becomes a field of its own, which makes `isPaid` false.
  it.each([
    ['', {}],
    ['?idfattura=5&esitoPagamento=&codTrans=T', {}],
    ['?esitoPagamento=1', { isPaid: true, transactionCode: null }],
    ['?esitoPagamento=1&esito=ko&codTrans=T', { isPaid: true, transactionCode: 'T' }],
    ['?esitoPagamento=1&esito=KO&codTrans=T', { isPaid: false, transactionCode: 'T' }],
    ['?esitoPagamento=0&esito=OK', { isPaid: false, transactionCode: null }],
    ['?idfattura=5&esitoPagamento=1?esito=OK&codTrans=T', { isPaid: true, transactionCode: 'T' }],
    ['?idfattura=5&esitoPagamento=1%3Fesito%3DKO&codTrans=T', { isPaid: false, transactionCode: 'T' }],
    ['?idfattura=5&esitoPagamento=1%3FcodTrans%3DT&esito=OK', { isPaid: true, transactionCode: 'T' }],
    ['?esitoPagamento=1#vskdo=WzFd', { isPaid: true, transactionCode: null }],
    ['?esitoPagamento=1#vskdo=WzFd&esito=KO&codTrans=T', { isPaid: false, transactionCode: 'T' }],
    ['?esitoPagamento=1#vskdo=WzFd?codTrans=T&esito=KO', { isPaid: false, transactionCode: 'T' }],
    ['#esitoPagamento=1', {}],
  ])('reads the outcome from "%s"', (address, result) => {
    // The base only completes the rows, which hold just a query or a fragment.
    expect(getPaymentResultFromUrl(gatewayAnswer(new URL(address, 'https://app')))).toEqual(result);
  });
});
