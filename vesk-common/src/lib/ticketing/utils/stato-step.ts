import { ReclamiStato } from '../../enums/ticketing/reclami-stato';
import { MotiviReclamoConfig } from '../models/motivi-reclamo';
import { Reclamo, WorkflowTransition } from '../models/reclamo';

interface StatoStep {
  idstatoReclamo: number;
  idstep: number | null;
}

/** Thrown before a request is sent: its workflow has no next step, or the fields of its type have no values. */
export class UnsendableRequest extends Error {}

/**
 * The state and step with which a request is saved: as a draft, at the next step of its workflow, or at the first step
 * of its type.
 */
export function getStatoStep(
  isDraft: boolean,
  config: MotiviReclamoConfig,
  /** The stored request, if there is one. */
  stored?: Pick<Reclamo, 'idstatoReclamo'> & {
    idstep?: number | null;
    workflow?: readonly WorkflowTransition[] | null;
  },
): StatoStep {
  if (isDraft) {
    return { idstatoReclamo: ReclamiStato.SalvatoWeb, idstep: null };
  }
  const step = stored?.idstep ?? null;
  const leaving = (stored?.workflow ?? []).filter(({ idStepPrev = null }) => idStepPrev === step);
  const next = leaving.find((transition) => transition.default) ?? leaving.at(0);
  const isSent = stored && stored.idstatoReclamo !== ReclamiStato.SalvatoWeb;
  if (isSent && stored.workflow?.length && !next) {
    throw new UnsendableRequest('The workflow of the request has no way on from its step.');
  }
  return next
    ? { idstatoReclamo: next.idStato, idstep: next.idStepNext }
    : { idstatoReclamo: config.idStatoReclamo ?? 0, idstep: config.idStep ?? null };
}

/** True if a request has another state or step than before. A new request has changed if it is more than a draft. */
export function hasChangedStep(before: Reclamo | undefined, now: Reclamo): boolean {
  const { idstatoReclamo, idstep } = before ?? { idstatoReclamo: ReclamiStato.SalvatoWeb };
  return now.idstatoReclamo !== idstatoReclamo || (now.idstep ?? null) !== (idstep ?? null);
}
