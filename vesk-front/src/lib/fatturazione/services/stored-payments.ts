import { SLICE_PREFIX, deviceStorage } from '@vesk-common/storage/browser-storage';
import type { PaymentAttempt } from '../models/payment-attempt';
import { clearOutcomeFromUrl, getPaymentResultFromUrl } from '../models/payment-return';

/** Before the mark of each attempt. What begins like this outlives a sign-out. */
const START = `${SLICE_PREFIX}payment-attempt-`;

/** The attempts to pay: the way to the gateway and back ends the page, and all tabs share one truth. */
export function readPayments(): PaymentAttempt[] {
  return deviceStorage
    .keys(START)
    .map((key) => deviceStorage.read<PaymentAttempt>(key))
    .filter((attempt) => attempt !== undefined);
}

export function readPayment(mark: string): PaymentAttempt | undefined {
  return deviceStorage.read(START + mark);
}

export function storePayment(attempt: PaymentAttempt): void {
  deviceStorage.write(START + attempt.mark, attempt);
}

export function forgetPayment(mark: string): void {
  deviceStorage.removeItem(START + mark);
}

/**
 * Looks whether the gateway has just sent the customer back, and writes down what it said. The address is read at the
 * start of the page, as the gateway wrote it. Anybody can write another: only one that knows the mark of an attempt
 * counts. Tells whether there are attempts to follow.
 */
export function checkPaymentResults(search: string): boolean {
  const { isPaid, mark = '' } = getPaymentResultFromUrl(search);
  if (isPaid !== undefined) {
    clearOutcomeFromUrl();
    const attempt = readPayment(mark);
    // Who steps back to the gateway after a refusal may be refused again there, or pay.
    if (attempt && !getPaymentResultFromUrl(attempt.answer ?? '').isPaid) {
      // Of an invoice that they know to be paid, no refusal is news.
      const told = (!isPaid && attempt.told) || undefined;
      storePayment({ ...attempt, answer: search, back: Date.now(), isHeard: false, told });
    }
  }
  return readPayments().length > 0;
}
