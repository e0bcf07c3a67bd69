import { Injectable, inject } from '@angular/core';
import { QorErrorMessagesService } from '@qor/error-messages/error-messages.service';

@Injectable({ providedIn: 'root' })
export class TicketBancheUserErrorMessageService {
  private readonly messages = inject(QorErrorMessagesService);

  /** Errors of an IBAN tell their own text. */
  setErrorMessages(): void {
    this.messages.setMessageFactory('ibanCustomError', (text: string) => text);
  }
}
