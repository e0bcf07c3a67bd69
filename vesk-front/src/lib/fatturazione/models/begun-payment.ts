import { SLICE_PREFIX, deviceStorage } from '@vesk-common/storage/browser-storage';

/** What begins with "payment-" outlives a sign-out, because the session may end while the customer pays. */
const KEY = `${SLICE_PREFIX}payment-begun`;
const DAY = 24 * 60 * 60_000;

/** The payment that began last on this device. */
interface BegunPayment {
  idfattura: number;
  begun: Date;
}

export function storeBegunPayment(idfattura: number): void {
  deviceStorage.write(KEY, { idfattura, begun: new Date() } satisfies BegunPayment);
}

/** The invoice that the customer began to pay here within the last day. */
export function findBegunPayment(): number | undefined {
  const payment = deviceStorage.read<BegunPayment>(KEY);
  return payment && Date.now() - Number(payment.begun) < DAY ? payment.idfattura : undefined;
}

export function forgetBegunPayment(): void {
  deviceStorage.removeItem(KEY);
}
