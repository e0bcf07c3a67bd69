import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';
import {
  ReclamiSede,
  ReclamoResourceWithConfig,
  TicketSaveBody,
} from '@vesk-common/ticketing/models/reclamo';
import { getStatoStep } from '@vesk-common/ticketing/utils/stato-step';
import type { Fattura } from '@vesk-front/fatturazione/models/fattura';
import type { Sede } from '@vesk-front/sede/models/sede';

/** What the customer has written and chosen. */
export interface RequestContent {
  motivoReclamo: string;
  dettagli: string;
  /** Without the id of the request, which a new one has only once it is saved. */
  reclamiSedi: Omit<ReclamiSede, 'idreclamo'>[];
  codUtility?: string;
  aidFields: Record<string, unknown>;
}

interface SavedAs {
  isDraft: boolean;
  idreclamo: number;
  idanagrafica: number;
  /** The request as the server has it, once it has it. */
  stored: ReclamoResourceWithConfig | null;
}

export function ticketSaveBody(
  config: MotiviReclamoConfig,
  { reclamiSedi, codUtility, aidFields, motivoReclamo, dettagli }: RequestContent,
  { isDraft, idreclamo, idanagrafica, stored }: SavedAs,
): TicketSaveBody {
  const standing = stored && { idstep: stored.reclamo.idstep, workflow: stored.workflow };
  return {
    reclamo: {
      idreclamo,
      idfornitore: 0,
      idanagrafica,
      dataOra: new Date(),
      motivoReclamo,
      dettagli,
      idmotivoReclamo: config.idMotivoReclamo ?? 0,
      ...getStatoStep(isDraft, config, standing ?? undefined),
      idreparto: config.idReparto ?? 0,
      codUtility,
      idcanaleIn: config.idCanaleIN ?? 0,
      reclamiSedi: reclamiSedi.map((link) => ({ idreclamo, ...link })),
    },
    aidFields,
  };
}

/** What a stored request is about: each of its links names a site or an invoice. */
export function linkedIds(
  links: readonly ReclamiSede[] | null | undefined,
  name: 'idsede' | 'idfattura',
): number[] {
  return (links ?? []).flatMap((link) => link[name] || []);
}

export function siteLinks(chosen: readonly number[]): RequestContent['reclamiSedi'] {
  return chosen.map((idsede) => ({ idreclamiSede: 0, idsede }));
}

/** An invoice that the request named before may have left the list, such as one that is paid by now. */
export function invoiceLinks(
  chosen: readonly number[],
  invoices: readonly Fattura[],
  stored: readonly ReclamiSede[],
): RequestContent['reclamiSedi'] {
  return chosen.map((idfattura) => {
    const invoice = invoices.find((one) => one.idfattura === idfattura);
    const before = stored.find((link) => link.idfattura === idfattura);
    const idsede = invoice?.idsede ?? before?.idsede;
    if (idsede === undefined) {
      throw new Error(`The invoice ${idfattura} is not known.`);
    }
    const numeroFattura = invoice?.numeroDoc ?? before?.numeroFattura;
    return { idreclamiSede: 0, idsede, idfattura, numeroFattura };
  });
}

/** That of the chosen sites, where they agree on one and the request type wants it. */
export function requestUtility(
  { calculateUtility, maxNumeroSedi, codUtility }: MotiviReclamoConfig,
  chosen: readonly number[],
  sites: readonly Sede[],
): string | undefined {
  const utilities = new Set(
    sites
      .filter(({ idsede }) => chosen.includes(idsede))
      .map(({ schedaTecnicaEeToday, schedaTecnicaGasToday }) =>
        schedaTecnicaEeToday ? 'EE' : schedaTecnicaGasToday ? 'GAS' : undefined,
      ),
  );
  const isAsked = calculateUtility && maxNumeroSedi !== 0;
  const [only] = utilities;
  return (isAsked && utilities.size === 1 && only) || codUtility;
}
