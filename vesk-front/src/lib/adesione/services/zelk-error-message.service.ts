import { Injectable, inject } from '@angular/core';
import { QorErrorMessagesService } from '@qor/error-messages/error-messages.service';
import { ZELK_ERRORS } from '../const/zelk-errors';

/** Registers the messages of the enrollment's errors, which the fields then show. */
@Injectable()
export class ZelkErrorMessageService {
  private readonly messages = inject(QorErrorMessagesService);
  private isRegistered = false;

  initErrorMessages(): void {
    if (this.isRegistered) {
      return;
    }
    this.isRegistered = true;
    Object.entries(ZELK_ERRORS).forEach(([key, { message }]) =>
      this.messages.setMessageFactory(key, typeof message === 'string' ? () => message : message),
    );
  }

  getErrorMessageFactory(errorKey: string): (error?: unknown) => string {
    return this.messages.getMessageFactory(errorKey);
  }

  /** For keys whose text is always the same. */
  getErrorMessage(errorKey: string): string {
    return this.getErrorMessageFactory(errorKey)();
  }
}
