import { Serializr } from '@vesk-common/utils/serializr';
import { UseReclamo } from '../store/ticketing.actions';

/** Selects a request on the page that a link leads to: stands after its "#vskdo=". */
export function localReclamoHash(idreclamo: number): string {
  return Serializr.toJson([new UseReclamo(idreclamo, 'local')], { b64: true, uri: true }) ?? '';
}
