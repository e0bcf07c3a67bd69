import { getPaymentResultFromUrl, paymentReturnUrls } from './payment-return';

describe('the way back from the payment gateway', () => {
  it.each([
    ['https://app/2', 'https://app/2?esitoPagamento='],
    ['app://localhost/18?idfattura=5', 'app://localhost/18?idfattura=5&esitoPagamento='],
    // Left by a payment before this one.
    ['/18?esitoPagamento=0&idfattura=5&esito=KO&codTrans=old', '/18?idfattura=5&esitoPagamento='],
    ['/18?esitoPagamento=0#vskdo=WzFd', '/18?esitoPagamento='],
  ])('leads from %s to one address for each outcome', (from, to) => {
    expect(paymentReturnUrls(from)).toEqual({ SuccessUrl: `${to}1`, FailureUrl: `${to}0` });
  });

  it.each([
    ['', {}],
    ['?idfattura=5&esitoPagamento=&codTrans=T', {}],
    ['?esitoPagamento=1', { isPaid: true, transactionCode: null }],
    ['?esitoPagamento=1&esito=ko&codTrans=T', { isPaid: true, transactionCode: 'T' }],
    ['?esitoPagamento=1&esito=KO&codTrans=T', { isPaid: false, transactionCode: 'T' }],
    ['?esitoPagamento=0&esito=OK', { isPaid: false, transactionCode: null }],
  ])('tells of %s how the payment ended', (search, result) => {
    expect(getPaymentResultFromUrl(search)).toEqual(result);
  });
});
