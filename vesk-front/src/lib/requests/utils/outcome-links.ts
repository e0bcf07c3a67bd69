import { addLinkActions } from '@vesk-common/page/link-payload';
import { TicketLinks } from '../models/reclamo-form.models';
import { UseReclamo } from '../store/ticketing.actions';

/** Links for a customer who has sent a request. The one to the page of a single request opens this request. */
export function outcomeLinks(links: TicketLinks | null | undefined, idreclamo: number): TicketLinks {
  const page = links?.baseSingoloReclamo;
  return {
    storicoReclami: links?.storicoReclami ?? null,
    baseSingoloReclamo: page ? addLinkActions(page, new UseReclamo(idreclamo, 'local')) : null,
  };
}
