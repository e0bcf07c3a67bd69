import { Subject } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { OpenRequest } from '@vesk-front/requests/services/open-requests.service';
import { TicketInformations, TicketRemoteData } from './ticket-remote-data';
import { TicketSettings } from './ticket-settings';

/** One of the app's own requests. */
export interface OpenTicket extends OpenRequest<TicketInformations> {
  readonly ticket: TicketRemoteData;
  readonly settings?: TicketSettings | null;
  readonly form: QorFormGroup;
  /** Tells each time that a try to save it has ended. */
  readonly saveEnded: Subject<void>;
}
