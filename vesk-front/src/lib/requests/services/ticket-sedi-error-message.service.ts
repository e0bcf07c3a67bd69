import { Injectable, inject } from '@angular/core';
import { QorErrorMessagesService } from '@qor/error-messages/error-messages.service';
import { LookupBase } from '@vesk-common/lookup';
import { SitesError } from '@vesk-common/ticketing/utils/sites-rule';
import { countLimitText } from '../utils/count-limit-text';
import { sitesErrorText } from '../utils/request-texts';

/** Error texts for too few or too many sites, in the app and on web pages. */
@Injectable({ providedIn: 'root' })
export class TicketSediErrorMessageService {
  private readonly messages = inject(QorErrorMessagesService);

  /** A type that `tipiSede` lacks isn't named in the text. */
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
