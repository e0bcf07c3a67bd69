import { deviceStorage } from '@vesk-common/storage/browser-storage';
import { BEGUN_PAYMENT } from '@vesk-common/storage/storage-utils';

const DAY = 24 * 60 * 60_000;

interface BegunPayment {
  idfattura: number;
  begun: Date;
}

export function storeBegunPayment(idfattura: number): void {
  deviceStorage.write(BEGUN_PAYMENT, { idfattura, begun: new Date() } satisfies BegunPayment);
}

/** The invoice whose payment was started on this device within the last day. */
export function findBegunPayment(): number | undefined {
  const payment = deviceStorage.read<BegunPayment>(BEGUN_PAYMENT);
  return payment && Date.now() - Number(payment.begun) < DAY ? payment.idfattura : undefined;
}

export function forgetBegunPayment(): void {
  deviceStorage.removeItem(BEGUN_PAYMENT);
}
