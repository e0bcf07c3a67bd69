import { Injectable, inject } from '@angular/core';
import { map, tap } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorListItem } from '@qor/select/list-item';
import { LookupService } from '@vesk-common/lookup';
import { askOnce } from '@vesk-common/utils/keep-asking';
import type { SedeRow } from '@vesk-front/sede/models/sede';
import { OfferedSubjects } from '@vesk-front/ticketing/services/offered-subjects.service';
import { linkedIds } from '@vesk-front/ticketing/utils/save-body';
import { TicketFormConditions } from '../models/ticket-form-conditions';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';
import { TicketSediErrorMessageService } from '../services/ticket-sedi-error-message.service';
import { countLimitText } from '../utils/count-limit-text';
import { isSent } from '../utils/ticket-state';
import { SediValidator } from '../validators/sedi-validator';
import { subjectsSelect } from './subjects-select';

/** The sites that a request is about. */
@Injectable({ providedIn: 'root' })
export class TicketSediControlFactory {
  private readonly form = inject(QorFormBuilder);
  private readonly offers = inject(OfferedSubjects);

  private readonly messages = inject(TicketSediErrorMessageService);
  private readonly tipiSede$ = askOnce(
    inject(LookupService)
      .getTipiSede()
      .pipe(tap((tipi) => this.messages.setErrorMessages(tipi))),
  );

  constructor() {
    this.messages.setErrorMessages([]);
  }

  getControl(
    { motiviReclamoConfig: config }: TicketSystemConfiguration,
    ticketInformations: TicketInformations | null,
    idAnagrafica: number,
  ) {
    this.tipiSede$.subscribe();
    let offered: readonly SedeRow[] = [];
    const sites$ = askOnce(
      this.offers
        .getSites({ config, idAnagrafica, isSent: isSent(ticketInformations) })
        .pipe(tap((sites) => (offered = sites))),
    );
    return subjectsSelect(
      this.form,
      'Sedi',
      sites$.pipe(map((sites) => sites.map(toItem))),
      config.maxNumeroSedi,
      {
        validators: (control) => SediValidator.getValidator(config, offered)(control),
        revalidateOn: sites$,
        hint: config.maxNumeroSedi
          ? countLimitText('max', config.maxNumeroSedi, 'un indirizzo', 'indirizzi')
          : null,
        controlClass: 'ticket-form-field ticket-form-field-sedi',
      },
    );
  }

  getControlValue({ reclamo }: TicketInformations, conditions: TicketFormConditions): number[] | null {
    return conditions.canIncludeSedi() ? linkedIds(reclamo.reclamiSedi, 'idsede') : null;
  }
}

function toItem(site: SedeRow): QorListItem<number> {
  const { idsede, indirizzo, localita, provincia, schedaTecnicaEeToday, schedaTecnicaGasToday } = site;
  const points = [schedaTecnicaEeToday?.pod, schedaTecnicaGasToday?.pdr];
  return {
    value: idsede,
    label: [indirizzo, localita, provincia].filter(Boolean).join(', '),
    meta: points.filter((point) => typeof point === 'string' && point !== '') as string[],
  };
}
