/*
 * Builds the body of a save from the loaded request and the values of the form. What was stored
 * before wins over defaults and reserved ids, so that a change keeps the request's own ids and
 * links. The fields of the type are sent beside the request, with their dates written as text.
 * Nothing is sent from here, and the inputs are left unchanged.
 */
import { toDateTimeString } from '@vesk-common/text/server-dates';
import { ReclamiSede, TicketSaveBody } from '@vesk-common/ticketing/models/reclamo';
import { linksTo, reclamoToSave } from '@vesk-front/requests/utils/save-body';
import { TicketFormValue } from '../models/ticket-form-value';
import { TicketRemoteData } from '../models/ticket-remote-data';

export interface TicketSavingParameters {
  formValue: TicketFormValue;
  idAnagrafica: number;
  isDraft: boolean;
  /** The id that was reserved for a new request. */
  forcedTicketId?: number;
}

/** Makes the body of a save. */
export class TicketSaveFactory {
  get(ticket: TicketRemoteData, params: TicketSavingParameters): TicketSaveBody {
    return { reclamo: this.getReclamo(ticket, params), aidFields: this.getAIDFields(ticket, params) };
  }

  getReclamo(ticket: TicketRemoteData, params: TicketSavingParameters): TicketSaveBody['reclamo'] {
    const { ticketInformations, ticketSystemConfiguration } = ticket;
    // `reclamoToSave` is given the server's name `workflow`. For a new request `stored` stays
    // null.
    const stored = ticketInformations && { ...ticketInformations, workflow: ticketInformations.workflows };
    // A stored id comes first, then the reserved one, then 0. A request stored as 7003 therefore
    // stays 7003 even if `forcedTicketId` is 471.
    return reclamoToSave(ticketSystemConfiguration.motiviReclamoConfig, params.isDraft, stored, {
      idreclamo: stored?.reclamo.idreclamo ?? params.forcedTicketId ?? 0,
      idanagrafica: stored?.reclamo.idanagrafica ?? '0',
      motivoReclamo: params.formValue.oggetto,
      dettagli: params.formValue.descrizione,
      reclamiSedi: this.getReclamiSedi(ticket, params),
    });
  }

  /** Sites and invoices that were stored before keep their links. If the form has no field for them, all links stay. */
  getReclamiSedi(
    { ticketInformations }: TicketRemoteData,
    { formValue: { sedi, fatture } }: TicketSavingParameters,
  ): ReclamiSede[] {
    const stored = ticketInformations?.reclamo.reclamiSedi ?? [];
    // Undefined means that the form has no such field, null that nothing is chosen. With `sedi:
    // null` this return is passed by, and the old links are dropped.
    if (sedi === undefined && fatture === undefined) {
      return stored;
    }
    if (sedi?.length && fatture?.length) {
      console.warn('Both sedi and fatture are used');
    }
    // Zeros mark a link that has no id yet. If site 2 is stored under link 92 and the form holds
    // [2, 3], link 92 is kept and site 3 gets a new link.
    const created = { idreclamo: 0, idreclamiSede: 0, idsede: 0 };
    return [
      ...linksTo('idsede', sedi, stored, (idsede, before) => before ?? { ...created, idsede }),
      ...linksTo('idfattura', fatture, stored, (idfattura, before) => before ?? { ...created, idfattura }),
    ];
  }

  getAIDFields(
    { ticketSystemConfiguration: { aidFieldsDefinition } }: TicketRemoteData,
    { formValue: { aidFields, specializedForm } }: TicketSavingParameters,
  ): Record<string, unknown> {
    // Copied because dates are replaced below, which must not change the form's own value.
    // `specializedForm` counts only if there are no `aidFields`.
    const values = { ...(aidFields ?? specializedForm) };
    for (const { name, dataType } of aidFieldsDefinition ?? []) {
      // A defined field that the form lacks is only warned about and not added. Values without a
      // definition are sent as they are.
      if (!Object.hasOwn(values, name)) {
        console.warn('aid field not provided', name);
      } else if (dataType?.toLowerCase().startsWith('date')) {
        values[name] = toDateTimeString(values[name] as Date | string | null);
      }
    }
    return values;
  }
}
