import { Injectable } from '@angular/core';
import {
  MotiviReclamoConfigResource,
  MotivoReclamoDefinition,
} from '@vesk-common/ticketing/models/motivi-reclamo';
import { canChangeDelivery, isDeliveryChange } from '@vesk-common/ticketing/utils/delivery-change';
import { isOpenAt } from '@vesk-common/ticketing/utils/is-open-at';
import { Anagrafica } from '@vesk-front/anagrafica/models/anagrafica';

/** The settings that decide whether a request type is offered. */
export type OfferSettings = Partial<
  Pick<MotiviReclamoConfigResource, 'motiviReclamoConfig' | 'motiviReclamoDynamicConfig'>
>;

@Injectable({ providedIn: 'root' })
export class TicketVisibilityService {
  isVisibileByConfiguration({ motiviReclamoConfig }: OfferSettings, moment = new Date()): boolean {
    return isOpenAt(moment, motiviReclamoConfig ?? {});
  }

  isVisibileByAnagrafica(
    anagrafica: Pick<Anagrafica, 'fatturaDigitale'> | null,
    motivoReclamo: MotivoReclamoDefinition | null,
    { motiviReclamoDynamicConfig }: OfferSettings,
  ): boolean {
    return (
      !isDeliveryChange(motivoReclamo) ||
      canChangeDelivery(motiviReclamoDynamicConfig, anagrafica?.fatturaDigitale?.valoreFlags)
    );
  }
}
