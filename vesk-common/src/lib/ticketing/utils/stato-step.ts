import { ReclamiStato } from '../../enums/ticketing/reclami-stato';
import { MotiviReclamoConfig } from '../models/motivi-reclamo';
import { Reclamo, WorkflowTransition } from '../models/reclamo';

interface StatoStep {
  idstatoReclamo: number;
  idstep: number | null;
}

/** A request that nothing was sent of: it can't be. */
export class UnsendableRequest extends Error {}

/** Where a request stands once it is saved: a draft, at the next step of its workflow, or at the first of its type. */
export function getStatoStep(
  isDraft: boolean,
  config: MotiviReclamoConfig,
  /** The request's own, if it is stored. */
  stored?: Pick<Reclamo, 'idstatoReclamo'> & {
    idstep?: number | null;
    workflow?: readonly WorkflowTransition[] | null;
  },
): StatoStep {
  if (isDraft) {
    return { idstatoReclamo: ReclamiStato.SalvatoWeb, idstep: null };
  }
  const leaving = (stored?.workflow ?? []).filter(
    ({ idStepPrev }) => idStepPrev === (stored?.idstep ?? null),
  );
  const next = leaving.find((transition) => transition.default) ?? leaving.at(0);
  const isSent = stored && stored.idstatoReclamo !== ReclamiStato.SalvatoWeb;
  if (isSent && stored.workflow?.length && !next) {
    throw new UnsendableRequest('The workflow of the request has no way on from its step.');
  }
  return next
    ? { idstatoReclamo: next.idStato, idstep: next.idStepNext }
    : { idstatoReclamo: config.idStatoReclamo ?? 0, idstep: config.idStep ?? null };
}

/** Whether a request stands somewhere else by now. A new one has only moved on once it is more than a draft. */
export function hasMovedOn(before: Reclamo | undefined, now: Reclamo): boolean {
  const { idstatoReclamo, idstep } = before ?? { idstatoReclamo: ReclamiStato.SalvatoWeb };
  return now.idstatoReclamo !== idstatoReclamo || (now.idstep ?? null) !== (idstep ?? null);
}
