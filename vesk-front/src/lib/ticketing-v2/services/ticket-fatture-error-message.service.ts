/*
 * Registers the texts for the errors `minFatture` and `maxFatture`. Each factory passes its side
 * and the count to `countLimitText`, along with the wording for one invoice and for several.
 */
import { Injectable, inject } from '@angular/core';
import { QorErrorMessagesService } from '@qor/error-messages/error-messages.service';
import { countLimitText } from '../utils/count-limit-text';

/** What the form says of too few or too many invoices. */
@Injectable({ providedIn: 'root' })
export class TicketFattureErrorMessageService {
  private readonly messages = inject(QorErrorMessagesService);

  setErrorMessages(): void {
    for (const side of ['min', 'max'] as const) {
      this.messages.setMessageFactory(`${side}Fatture`, (count: number) =>
        countLimitText(side, count, 'una fattura', 'fatture'),
      );
    }
  }
}
