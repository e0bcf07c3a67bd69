import { deviceStorage, tabStorage } from '@vesk-common/storage/browser-storage';
import { BEGUN_PAYMENT } from '@vesk-common/storage/storage-utils';

const DAY = 24 * 60 * 60_000;

/**
 * A begun payment is stored in the tab, because another tab may be paying another invoice. It is also stored on the
 * device, because a phone may close the app while the customer pays.
 */
const STORAGES = [tabStorage, deviceStorage];

interface BegunPayment {
  idfattura: number;
  begun: Date;
}

export function storeBegunPayment(idfattura: number): void {
  const payment: BegunPayment = { idfattura, begun: new Date() };
  STORAGES.forEach((storage) => storage.write(BEGUN_PAYMENT, payment));
}

/** The invoice whose payment was started in this tab, or else on this device, within the last day. */
export function findBegunPayment(): number | undefined {
  return STORAGES.map((storage) => storage.read<BegunPayment>(BEGUN_PAYMENT)).find(
    (payment) => payment && Date.now() - Number(payment.begun) < DAY,
  )?.idfattura;
}

export function forgetBegunPayment(): void {
  STORAGES.forEach((storage) => storage.removeItem(BEGUN_PAYMENT));
}
