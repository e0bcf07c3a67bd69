/*
 * Checks `followPayment` with a table of situations, from a customer still at the gateway to
 * payments that were booked, refused or abandoned. Each row lists what has happened, the minutes
 * since the start and the invoice's code, and the result is compared as one line of words.
 */
import { PaymentAttempt, followPayment } from './payment-attempt';

const MINUTE = 60_000;
/**
 * Both answers carry `esitoPagamento=1`, so only `esito` tells them apart. Their code T2 differs
 * from the attempt's own T1, which shows where a reported code was taken from.
 */
const [OK, KO] = ['OK', 'KO'].map((esito) => `?esitoPagamento=1&esito=${esito}&codTrans=T2`);
/**
 * The customer is back after one minute. A row at 1.9 minutes has thus waited 54 seconds, less
 * than the minute allowed for booking, and is still under way. At 2 minutes the full minute has
 * passed, and an unpaid invoice counts as not paid.
 */
const [back, hasClosed, isHeard] = [MINUTE, true, true];

/** Each attempt begins at 0, and is looked at after some minutes. The server was asked just then. */
it.each<[string, Partial<PaymentAttempt>, number, number | null | undefined, string]>([
  ['at the gateway', {}, 1, 0, 'isOpen'],
  ['at the gateway for long', {}, 15, 0, ''],
  ['booked before they are back', {}, 1, 1, 'isUntold true'],
  ['told so, and may come back yet', { told: true }, 1, 1, 'true'],
  ['back without an answer', { back }, 1.9, 0, 'isUnderWay isOpen'],
  ['back for a minute', { back }, 2, 0, 'isOpen'],
  ['back for long', { back }, 17, 0, 'isOver'],
  ['closed it', { back, hasClosed }, 1.9, 0, 'isUnderWay isOpen'],
  ['closed it, and the server is silent', { back, hasClosed }, 2, undefined, 'isOpen'],
  ['closed it long ago, and the server is silent', { back, hasClosed }, 60, undefined, 'isOpen'],
  ['closed it the day before', { back, hasClosed }, 20 * 60, 0, 'isOver'],
  ['closed it without paying', { back, hasClosed }, 2, 0, 'isOpen isUntold isUnheard false T1'],
  ['closed it after paying', { back, hasClosed }, 1.1, 3, 'isUntold true'],
  ['closed it after paying a part', { back, hasClosed }, 2, 2, 'isOver'],
  ['was told that it failed', { back, hasClosed, told: false }, 3, undefined, 'isOpen isUnheard false T1'],
  ['and so was the server', { back, hasClosed, told: false, isHeard }, 3, 0, 'isOpen false T1'],
  ['and cannot come back', { back, hasClosed, told: false, isHeard }, 17, 0, 'isOver false T1'],
  ['which books late', { back, hasClosed, told: false, isHeard }, 3, 1, 'isUntold true'],
  ['paid, says the gateway', { answer: OK }, 1, 0, 'isUnderWay isOpen isUntold isUnheard true T2'],
  ['paid, and knows it', { answer: OK, told: true, isHeard }, 60, 0, 'isUnderWay isOpen isOver true T2'],
  ['paid, and all know it', { answer: OK, told: true, isHeard }, 60, 1, 'isOver true T2'],
  ['was refused', { answer: KO }, 1, 0, 'isUntold isUnheard false T2'],
  ['paid, and nobody books it', { answer: OK, told: true, isHeard }, 73 * 60, 0, 'isOver true T2'],
  ['was refused, and may step back to pay', { answer: KO, back, told: false, isHeard }, 15, 0, 'false T2'],
  ['was refused for good', { answer: KO, back, told: false, isHeard }, 17, 0, 'isOver false T2'],
  ['paid after a refusal', { answer: OK, told: false }, 1, 1, 'isUntold isUnheard true T2'],
  ['paid, from an unknown state', { back, hasClosed, stateBefore: null }, 1, 1, 'isUntold true'],
  [
    'did not, from an unknown state',
    { back, hasClosed, stateBefore: null },
    2,
    2,
    'isOpen isUntold isUnheard false T1',
  ],
  [
    'paid a further part',
    { answer: OK, told: true, isHeard, stateBefore: 2, dueBefore: 50 },
    1,
    2,
    'isOver true T2',
  ],
  ['tried to pay what is paid', { back, hasClosed, stateBefore: 1 }, 2, 1, 'isOpen'],
  ['set the clock back', { back: 90 * MINUTE, hasClosed }, 2, 0, 'isOpen'],
])('%s: %o after %d minutes, with the invoice in state %s', (_, happened, minutes, code, expected) => {
  // `happened` is spread last, so a row can replace defaults such as `stateBefore`.
  const attempt = { mark: 'm1', idfattura: 5, stateBefore: 0, transactionCode: 'T1', begun: 0, ...happened };
  const now = minutes * MINUTE;
  // An undefined code means that the server gave no state at all, and then an attempt can't be
  // given up. The due amount of 30 matters only beside a `dueBefore`: with 50 before, the invoice
  // counts as booked although its code is still 2.
  const progress = followPayment(
    attempt,
    now,
    code === undefined ? undefined : { code, due: 30, asked: now },
  );
  const { outcome, transactionCode, ...flags } = progress;
  // The words appear in the order in which `followPayment` lists its properties, so reordering
  // them there breaks the expected texts.
  const words = Object.entries(flags).map(([name, isSo]) => isSo && name);
  // `toString()` turns a false outcome into a word that survives the filter, while an unknown
  // outcome is left out.
  expect([...words, outcome?.toString(), transactionCode].filter(Boolean).join(' ')).toBe(expected);
});
