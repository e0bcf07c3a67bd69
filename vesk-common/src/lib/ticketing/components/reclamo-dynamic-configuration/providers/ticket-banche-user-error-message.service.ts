import { Injectable, inject } from '@angular/core';
import { QorErrorMessagesService } from '@qor/error-messages/error-messages.service';

@Injectable({ providedIn: 'root' })
export class TicketBancheUserErrorMessageService {
  private readonly messages = inject(QorErrorMessagesService);

  /** The value of an IBAN's error is its text. */
  setErrorMessages(): void {
    this.messages.setMessageFactory('ibanCustomError', (text: string) => text);
  }
}
