import { Injectable, inject } from '@angular/core';
import { VALUES } from '@vesk-common/pipes/values';
import { SubjectControls } from '@vesk-front/requests/services/subject-controls.service';
import { linkedIds } from '@vesk-front/requests/utils/save-body';
import { TicketFormConditions } from '../models/ticket-form-conditions';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';
import { isSent } from '@vesk-front/requests/request-state';
import { severalOf } from './several-of';

const UTILITIES: Readonly<Record<string, string>> = {
  E: 'Energia elettrica',
  EE: 'Energia elettrica',
  G: 'Gas',
  GAS: 'Gas',
  S: 'Servizi',
};

/** The invoices that a request is about. */
@Injectable({ providedIn: 'root' })
export class TicketFattureControlFactory {
  private readonly subjects = inject(SubjectControls);

  getControl(
    { motiviReclamoConfig: config }: TicketSystemConfiguration,
    ticketInformations: TicketInformations | null,
    idAnagrafica: number,
  ) {
    const idReclamo = ticketInformations?.reclamo.idreclamo;
    const request = { config, idAnagrafica, idReclamo, isSent: isSent(ticketInformations), isOfApp: true };
    return this.subjects.invoices(request, {
      ...severalOf(config.maxNumeroFatture, 'una fattura', 'fatture'),
      label: 'Fatture',
      errorKey: 'fatture',
      useDescription: true,
      controlClass: 'ticket-form-field ticket-form-field-fatture',
      toItem: ({ dataEmissione, importo, numeroFattura, codUtility }) => {
        const day = VALUES.date.transform(dataEmissione);
        const amount = VALUES.money.transform(importo);
        return {
          label: ['Fattura', day && `del ${day}`, amount && `di ${amount}`].filter(Boolean).join(' '),
          description: numeroFattura ? `N°${numeroFattura}` : undefined,
          meta: [UTILITIES[codUtility ?? ''] ?? ''],
        };
      },
    });
  }

  getControlValue({ reclamo }: TicketInformations, conditions: TicketFormConditions): number[] | null {
    return conditions.canIncludeFatture() ? linkedIds(reclamo.reclamiSedi, 'idfattura') : null;
  }
}
