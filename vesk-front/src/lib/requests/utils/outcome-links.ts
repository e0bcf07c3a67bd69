import { addLinkActions } from '@vesk-common/page/link-payload';
import { TicketLinks } from '../models/reclamo-form.models';
import { UseReclamo } from '../store/ticketing.actions';

/** The ways on from a request that was sent. The page of a single request opens with this one. */
export function outcomeLinks(links: TicketLinks | null | undefined, idreclamo: number): TicketLinks {
  const page = links?.baseSingoloReclamo;
  return {
    storicoReclami: links?.storicoReclami ?? null,
    baseSingoloReclamo: page ? addLinkActions(page, new UseReclamo(idreclamo, 'local')) : null,
  };
}
