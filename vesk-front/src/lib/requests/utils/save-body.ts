import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';
import {
  ReclamiSede,
  Reclamo,
  TicketSaveBody,
  WorkflowTransition,
} from '@vesk-common/ticketing/models/reclamo';
import { getStatoStep } from '@vesk-common/ticketing/utils/stato-step';
import type { Sede } from '@vesk-front/sede/models/sede';

/** The customer's input. */
export interface RequestContent {
  motivoReclamo: string;
  dettagli: string;
  /** Without `idreclamo`, because a new request has no id before it is saved. */
  reclamiSedi: Omit<ReclamiSede, 'idreclamo'>[];
  codUtility?: string;
  aidFields: Record<string, unknown>;
}

type SavedReclamo = TicketSaveBody['reclamo'];
type WrittenByForm =
  'idreclamo' | 'idanagrafica' | 'motivoReclamo' | 'dettagli' | 'codUtility' | 'reclamiSedi';

/** The record to save: the customer's input, and the state and settings that follow from the request type. */
export function reclamoToSave(
  config: MotiviReclamoConfig,
  isDraft: boolean,
  /** The stored request; null for a new one. */
  stored: { reclamo: Reclamo; workflow?: readonly WorkflowTransition[] | null } | null,
  written: Pick<SavedReclamo, WrittenByForm>,
): SavedReclamo {
  return {
    idfornitore: 0,
    dataOra: new Date(),
    idmotivoReclamo: config.idMotivoReclamo ?? 0,
    ...getStatoStep(isDraft, config, stored ? { ...stored.reclamo, workflow: stored.workflow } : undefined),
    idreparto: config.idReparto ?? 0,
    idcanaleIn: config.idCanaleIN ?? 0,
    ...written,
  };
}

/** The field of a link that names its site or its invoice. */
export type LinkedBy = 'idsede' | 'idfattura';

export function linkedIds(links: readonly ReclamiSede[] | null | undefined, by: LinkedBy): number[] {
  return (links ?? []).flatMap((link) => link[by] || []);
}

/** The links of a request to the chosen sites or invoices. `link` also receives the stored link, if there is one. */
export function linksTo<L>(
  by: LinkedBy,
  chosen: readonly number[] | null | undefined,
  stored: readonly ReclamiSede[] | null | undefined,
  link: (id: number, before: ReclamiSede | undefined) => L,
): L[] {
  return (chosen ?? []).map((id) =>
    link(
      id,
      stored?.find((one) => one[by] === id),
    ),
  );
}

/**
 * The utility of the chosen sites, if the request type asks for it and all sites have the same. Otherwise that of the
 * type.
 */
export function requestUtility(
  { calculateUtility, maxNumeroSedi, codUtility }: MotiviReclamoConfig,
  chosen: readonly Partial<Sede>[],
): string | undefined {
  const utilities = new Set(
    chosen.map(({ schedaTecnicaEeToday, schedaTecnicaGasToday }) =>
      schedaTecnicaEeToday ? 'EE' : schedaTecnicaGasToday ? 'GAS' : undefined,
    ),
  );
  const isAsked = calculateUtility && maxNumeroSedi !== 0;
  const [only] = utilities;
  return (isAsked && utilities.size === 1 && only) || codUtility;
}
