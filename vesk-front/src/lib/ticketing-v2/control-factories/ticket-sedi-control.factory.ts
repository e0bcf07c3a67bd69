import { Injectable, inject } from '@angular/core';
import { SubjectControls } from '@vesk-front/requests/services/subject-controls.service';
import { sitePoints } from '@vesk-front/requests/utils/request-texts';
import { linkedIds } from '@vesk-front/requests/utils/save-body';
import { TicketFormConditions } from '../models/ticket-form-conditions';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';
import { isSent } from '@vesk-front/requests/request-state';
import { severalOf } from './several-of';

/** The sites that a request is about. */
@Injectable({ providedIn: 'root' })
export class TicketSediControlFactory {
  private readonly subjects = inject(SubjectControls);

  getControl(
    { motiviReclamoConfig: config }: TicketSystemConfiguration,
    ticketInformations: TicketInformations | null,
    idAnagrafica: number,
  ) {
    const request = { config, idAnagrafica, isSent: isSent(ticketInformations), isOfApp: true };
    return this.subjects.sites(request, {
      ...severalOf(config.maxNumeroSedi, 'un indirizzo', 'indirizzi'),
      label: 'Sedi',
      errorKey: 'sedi',
      controlClass: 'ticket-form-field ticket-form-field-sedi',
      toItem: (site) => ({
        label: [site.indirizzo, site.localita, site.provincia].filter(Boolean).join(', '),
        meta: sitePoints(site),
      }),
    });
  }

  getControlValue({ reclamo }: TicketInformations, conditions: TicketFormConditions): number[] | null {
    return conditions.canIncludeSedi() ? linkedIds(reclamo.reclamiSedi, 'idsede') : null;
  }
}
