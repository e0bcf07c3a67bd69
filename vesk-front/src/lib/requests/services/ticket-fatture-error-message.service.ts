import { Injectable, inject } from '@angular/core';
import { QorErrorMessagesService } from '@qor/error-messages/error-messages.service';
import { countLimitText } from '../utils/count-limit-text';
import { InvoicesError } from '../utils/invoices-rule';
import { invoicesErrorText } from '../utils/request-texts';

/** What the forms of requests say of too few or too many invoices: that of the app, and that of web pages. */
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
