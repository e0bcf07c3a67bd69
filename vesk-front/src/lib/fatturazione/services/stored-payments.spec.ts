/*
 * Tests which returns from the gateway are written to a stored attempt, and what becomes of the
 * address and of the `told` flag. The attempts lie in real browser storage, which each test clears
 * first.
 */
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
    // Marks the answer as heard. A return that is accepted resets the mark, which is how a second
    // "KO" with the very same address can be told from one that was ignored.
    storePayment({ ...attempt, isHeard: true });
    return attempt.answer === search && !attempt.isHeard;
  };
  expect(checkPaymentResults('')).toBe(false);
  storePayment({ mark: 'm1', idfattura: 5, stateBefore: 0, begun: 0 });
  expect(checkPaymentResults('')).toBe(true);

  const own = 'tentativo=m1&';
  const comeBack = (...answers: string[]) => answers.map((esito) => come(own, esito));
  // Without a mark, or with one that no attempt has, the answer is not stored, though the address
  // is still cleared.
  expect([come('', 'OK'), come('tentativo=other&', 'OK')]).toEqual([false, false]);
  // Each after a step back to the gateway.
  expect(comeBack('KO', 'KO', 'OK', 'OK', 'KO')).toEqual([true, true, true, false, false]);
  // Puts back a neutral address for the tests that follow.
  history.replaceState(null, '', '/');
});

it.each([
  ['OK', false, undefined],
  ['KO', false, undefined],
  // Another payment of the same invoice went through before.
  ['OK', true, undefined],
  ['KO', true, true],
])('what the gateway says is news (%s, told before: %s)', (esito, told, left) => {
  localStorage.clear();
  storePayment({ mark: 'm1', idfattura: 5, stateBefore: 0, begun: 0, told });
  checkPaymentResults(`?tentativo=m1&esitoPagamento=1&esito=${esito}`);
  expect(readPayments()[0].told).toBe(left);
});
