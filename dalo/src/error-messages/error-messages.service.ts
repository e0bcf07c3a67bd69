export { QorErrorMessagesService as DaloErrorMessagesService } from '@qor/error-messages/error-messages.service';
