import { getPaymentResultFromUrl, paymentReturnUrls } from './payment-return';

describe('the way back from the payment gateway', () => {
  it.each<[string, string | undefined, string, string?]>([
    ['https://app/2', undefined, 'https://app/2?esitoPagamento='],
    ['https://app/2', 'm1', 'https://app/2?tentativo=m1&esitoPagamento='],
    ['app://localhost/18?idfattura=5', 'm1', 'app://localhost/18?idfattura=5&tentativo=m1&esitoPagamento='],
    // Left by a payment before this one.
    [
      '/18?esitoPagamento=0&idfattura=5&esito=KO&codTrans=old',
      'm2',
      '/18?idfattura=5&tentativo=m2&esitoPagamento=',
    ],
    [
      '/18?idfattura=5&tentativo=m1&esitoPagamento=0&orario=12%3A30',
      'm2',
      '/18?idfattura=5&tentativo=m2&esitoPagamento=',
    ],
    // Says which invoice the page shows.
    ['/18?lingua=it#vskdo=WzFd?', undefined, '/18?lingua=it&esitoPagamento=', '#vskdo=WzFd?'],
  ])('leads from %s to one address for each outcome', (from, mark, to, end = '') => {
    expect(paymentReturnUrls(from, mark)).toEqual({
      SuccessUrl: `${to}1${end}`,
      FailureUrl: `${to}0${end}`,
    });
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
