import { Injectable, inject } from '@angular/core';
import { map, of } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorListItem } from '@qor/select/list-item';
import { VALUES } from '@vesk-common/pipes/values';
import { askOnce } from '@vesk-common/utils/keep-asking';
import type { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { OfferedFor, OfferedSubjects } from '@vesk-front/ticketing/services/offered-subjects.service';
import { linkedIds } from '@vesk-front/ticketing/utils/save-body';
import { TicketFormConditions } from '../models/ticket-form-conditions';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';
import { TicketFattureErrorMessageService } from '../services/ticket-fatture-error-message.service';
import { countLimitText } from '../utils/count-limit-text';
import { isSent } from '../utils/ticket-state';
import { FattureValidator } from '../validators/fatture-validator';
import { subjectsSelect } from './subjects-select';

const UTILITIES: Readonly<Record<string, string>> = { E: 'Energia elettrica', G: 'Gas', S: 'Servizi' };

/** The invoices that a request is about. */
@Injectable({ providedIn: 'root' })
export class TicketFattureControlFactory {
  private readonly form = inject(QorFormBuilder);
  private readonly offers = inject(OfferedSubjects);

  constructor() {
    inject(TicketFattureErrorMessageService).setErrorMessages();
  }

  getControl(
    { motiviReclamoConfig: config }: TicketSystemConfiguration,
    ticketInformations: TicketInformations | null,
    idAnagrafica: number,
  ) {
    return subjectsSelect(
      this.form,
      'Fatture',
      this.getInvoices({
        config,
        idAnagrafica,
        idReclamo: ticketInformations?.reclamo.idreclamo,
        isSent: isSent(ticketInformations),
      }),
      config.maxNumeroFatture,
      {
        useDescription: true,
        validators: FattureValidator.getValidator(config),
        hint: config.maxNumeroFatture
          ? countLimitText('max', config.maxNumeroFatture, 'una fattura', 'fatture')
          : null,
        controlClass: 'ticket-form-field ticket-form-field-fatture',
      },
    );
  }

  getControlValue({ reclamo }: TicketInformations, conditions: TicketFormConditions): number[] | null {
    return conditions.canIncludeFatture() ? linkedIds(reclamo.reclamiSedi, 'idfattura') : null;
  }

  private getInvoices(request: OfferedFor) {
    if (!request.config.statoPagamento) {
      console.warn('The request type does not say which invoices it is for.');
      return of([]);
    }
    return askOnce(this.offers.getInvoices(request).pipe(map((invoices) => invoices.map(toItem))));
  }
}

function toItem({
  idfattura,
  dataEmissione,
  importo,
  numeroFattura,
  codUtility,
}: Fattura): QorListItem<number> {
  return {
    value: idfattura,
    label: `Fattura del ${VALUES.date.transform(dataEmissione)} di ${VALUES.money.transform(importo)}`,
    description: `N°${numeroFattura}`,
    meta: [UTILITIES[codUtility ?? ''] ?? ''],
  };
}
