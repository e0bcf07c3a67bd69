import { Injectable, inject } from '@angular/core';
import { QorErrorMessagesService } from '@qor/error-messages/error-messages.service';
import { LookupBase } from '@vesk-common/lookup';
import { SitesError } from '@vesk-common/ticketing/utils/sites-rule';
import { countLimitText } from '../utils/count-limit-text';
import { sitesErrorText } from '../utils/request-texts';

/** What the forms of requests say of too few or too many sites: that of the app, and that of web pages. */
@Injectable({ providedIn: 'root' })
export class TicketSediErrorMessageService {
  private readonly messages = inject(QorErrorMessagesService);

  /** Without its name in `tipiSede`, a type is left out of the text. */
  setErrorMessages(tipiSede: readonly LookupBase[]): void {
    const names = new Map(tipiSede.map(({ id, description }) => [Number(id), description]));
    this.messages.setMessageFactory('sedi', (error: SitesError) =>
      [countLimitText(error, 'un indirizzo', 'indirizzi'), names.get(error.idTipoSede ?? 0)]
        .filter(Boolean)
        .join(' '),
    );
    this.messages.setMessageFactory('reclamiSedi', (error: SitesError) => sitesErrorText(error, names));
  }
}
