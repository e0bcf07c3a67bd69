/*
 * Decides whether a type of requests is offered, by two independent tests: one on the time, one on
 * the customer's data. Callers combine them, as neither calls the other.
 */
import { Injectable } from '@angular/core';
import { MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { canChangeDelivery, isDeliveryChange } from '@vesk-common/ticketing/utils/delivery-change';
import { isOpenAt } from '@vesk-common/ticketing/utils/is-open-at';
import { Anagrafica } from '@vesk-front/anagrafica/models/anagrafica';
import { TicketSystemConfiguration } from '../models/ticket-remote-data';

/** Whether the app offers a type of requests. */
@Injectable({ providedIn: 'root' })
export class TicketVisibilityService {
  isVisibileByConfiguration({ motiviReclamoConfig }: TicketSystemConfiguration): boolean {
    // Compared with the moment of the call, so the answer can change while the app is open.
    return isOpenAt(new Date(), motiviReclamoConfig);
  }

  isVisibileByAnagrafica(
    anagrafica: Pick<Anagrafica, 'fatturaDigitale'> | null,
    motivoReclamo: MotivoReclamoDefinition,
    { motiviReclamoDynamicConfig }: TicketSystemConfiguration,
  ): boolean {
    // Types other than a delivery change pass without a look at the customer. For a delivery
    // change without `anagrafica`, the flags are undefined and `canChangeDelivery` decides.
    return (
      !isDeliveryChange(motivoReclamo) ||
      canChangeDelivery(motiviReclamoDynamicConfig, anagrafica?.fatturaDigitale?.valoreFlags)
    );
  }
}
