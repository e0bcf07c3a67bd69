import { checkPaymentResults, readPayments, storePayment } from './stored-payments';

it('believes a way back from the gateway that belongs to an attempt, once, and clears the address', () => {
  localStorage.clear();
  const page = '/18?idfattura=5';
  const come = (by: string, esito: string) => {
    const search = `?idfattura=5&${by}esitoPagamento=1&esito=${esito}&codTrans=T1${by && '&mail=m%40example.it'}`;
    const state = { navigationId: 3 };
    history.replaceState(state, '', `/18${search}`);
    checkPaymentResults(search);
    expect([location.pathname + location.search, history.state]).toEqual([page, state]);
    const [attempt] = readPayments();
    storePayment({ ...attempt, isHeard: true });
    return attempt.answer === search && !attempt.isHeard;
  };
  expect(checkPaymentResults('')).toBe(false);
  storePayment({ mark: 'm1', idfattura: 5, stateBefore: 0, begun: 0 });
  expect(checkPaymentResults('')).toBe(true);

  const own = 'tentativo=m1&';
  expect([come('', 'OK'), come('tentativo=other&', 'OK'), come(own, 'KO'), come(own, 'KO')]).toEqual([
    false,
    false,
    true,
    false,
  ]);
  // After a step back to the gateway.
  expect([come(own, 'OK'), come(own, 'OK'), come(own, 'KO')]).toEqual([true, false, false]);
  history.replaceState(null, '', '/');
});
