import { toDateTimeString } from '@vesk-common/helpers';
import { ReclamiSede, TicketSaveBody } from '@vesk-common/ticketing/models/reclamo';
import { StatoStep, getStatoStep } from '@vesk-common/ticketing/utils/stato-step';
import { TicketFormValue } from '../models/ticket-form-value';
import { TicketRemoteData } from '../models/ticket-remote-data';

export interface TicketSavingParameters {
  formValue: TicketFormValue;
  idAnagrafica: number;
  isDraft: boolean;
  /** Reserved for documents that were uploaded before the first save. */
  forcedTicketId?: number;
}

/** Writes what the server stores of a request. */
export class TicketSaveFactory {
  get(ticket: TicketRemoteData, params: TicketSavingParameters): TicketSaveBody {
    return { reclamo: this.getReclamo(ticket, params), aidFields: this.getAIDFields(ticket, params) };
  }

  getReclamo(ticket: TicketRemoteData, params: TicketSavingParameters): TicketSaveBody['reclamo'] {
    const { idMotivoReclamo = 0, idReparto = 0, idCanaleIN = 0 } = configOf(ticket);
    const stored = ticket.ticketInformations?.reclamo;
    return {
      idfornitore: 0,
      dataOra: new Date(),
      idreclamo: stored?.idreclamo ?? params.forcedTicketId ?? 0,
      idanagrafica: stored?.idanagrafica ?? '0',
      motivoReclamo: params.formValue.oggetto,
      dettagli: params.formValue.descrizione,
      idmotivoReclamo: idMotivoReclamo,
      ...this.getStatoStep(ticket, params),
      idreparto: idReparto,
      idcanaleIn: idCanaleIN,
      reclamiSedi: this.getReclamiSedi(ticket, params),
    };
  }

  getStatoStep(ticket: TicketRemoteData, { isDraft }: TicketSavingParameters): StatoStep {
    const { reclamo, workflows } = ticket.ticketInformations ?? {};
    return getStatoStep(isDraft, configOf(ticket), { idstep: reclamo?.idstep, workflow: workflows });
  }

  /** What the request named before keeps its links, and all of them where the form asks for neither. */
  getReclamiSedi(
    { ticketInformations }: TicketRemoteData,
    { formValue: { sedi, fatture } }: TicketSavingParameters,
  ): ReclamiSede[] {
    const stored = ticketInformations?.reclamo.reclamiSedi ?? [];
    if (sedi === undefined && fatture === undefined) {
      return stored;
    }
    if (sedi?.length && fatture?.length) {
      console.warn('Both sedi and fatture are used');
    }
    const created = { idreclamo: 0, idreclamiSede: 0 };
    return [
      ...(sedi ?? []).map(
        (idsede) => stored.find((link) => link.idsede === idsede) ?? { ...created, idsede },
      ),
      ...(fatture ?? []).map(
        (idfattura) =>
          stored.find((link) => link.idfattura === idfattura) ?? { ...created, idsede: 0, idfattura },
      ),
    ];
  }

  getAIDFields(
    { ticketSystemConfiguration: { aidFieldsDefinition } }: TicketRemoteData,
    { formValue: { aidFields, specializedForm } }: TicketSavingParameters,
  ): Record<string, unknown> {
    const values = { ...(aidFields ?? specializedForm) };
    for (const { name, dataType } of aidFieldsDefinition ?? []) {
      if (!Object.hasOwn(values, name)) {
        console.warn('aid field not provided', name);
      } else if (dataType?.toLowerCase().startsWith('date')) {
        values[name] = toDateTimeString(values[name] as Date | string | null);
      }
    }
    return values;
  }
}

const configOf = ({ ticketSystemConfiguration }: TicketRemoteData) =>
  ticketSystemConfiguration.motiviReclamoConfig;
