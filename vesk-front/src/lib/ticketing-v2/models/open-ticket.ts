import { QorFormGroup } from '@qor/forms/form-group';
import { ForcedTicketIdState } from './forced-ticket-id-state';
import { TicketRemoteData } from './ticket-remote-data';

/** A request that somebody reads or writes. */
export interface OpenTicket {
  readonly ticket: TicketRemoteData;
  readonly form: QorFormGroup;
  /** Its documents are kept under this id until it is stored. */
  readonly forcedTicketIdState: ForcedTicketIdState;
  /** What was sent, as text, when the answer never came: the server may have it. */
  lost?: string;
  /** Nothing of it is left to send. */
  isSaved?: boolean;
}
