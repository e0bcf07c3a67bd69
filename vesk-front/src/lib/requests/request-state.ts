import { ReclamiStato } from '@vesk-common/enums/ticketing/reclami-stato';
import type { StoredRequest } from './sendable-form';

type MaybeStored = StoredRequest | null;

/** False also if the server has sent a ticket without its request. */
export function isDraft({ reclamo }: StoredRequest): boolean {
  return reclamo?.idstatoReclamo === ReclamiStato.SalvatoWeb;
}

export function isSent(stored: MaybeStored): boolean {
  return stored !== null && !isDraft(stored);
}

/** True if the retailer waits for documents or extra fields of a sent request. Nothing else of it can change. */
export function isUpdatableStep(stored: MaybeStored): boolean {
  return isSent(stored) && Boolean(stored?.isUpdatable);
}

/** True if the customer can write into the request and send it. */
export function isOpen(stored: MaybeStored): boolean {
  return !isSent(stored) || isUpdatableStep(stored);
}
