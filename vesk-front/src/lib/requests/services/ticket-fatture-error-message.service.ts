import { Injectable, inject } from '@angular/core';
import { QorErrorMessagesService } from '@qor/error-messages/error-messages.service';
import { countLimitText } from '../utils/count-limit-text';
import { InvoicesError } from '../utils/invoices-rule';
import { invoicesErrorText } from '../utils/request-texts';

/** Error texts for too few or too many invoices, in the app and on web pages. */
@Injectable({ providedIn: 'root' })
export class TicketFattureErrorMessageService {
  private readonly messages = inject(QorErrorMessagesService);

  setErrorMessages(): void {
    this.messages.setMessageFactory('fatture', (error: InvoicesError) =>
      countLimitText(error, 'una fattura', 'fatture'),
    );
    this.messages.setMessageFactory('reclamiFatture', invoicesErrorText);
  }
}
