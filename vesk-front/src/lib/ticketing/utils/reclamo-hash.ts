import { writeLinkPayload } from '@vesk-common/utils/link-payload';
import { UseReclamo } from '../store/ticketing.actions';

/** Selects a request on the page that a link leads to: stands after its "#vskdo=". */
export function localReclamoHash(idreclamo: number): string {
  return writeLinkPayload(new UseReclamo(idreclamo, 'local'));
}
