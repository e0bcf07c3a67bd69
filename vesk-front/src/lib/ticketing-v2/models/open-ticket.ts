import { WritableSignal } from '@angular/core';
import { Subject } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { LostSave } from '@vesk-front/ticketing/services/request-sender';
import { ForcedTicketIdState } from './forced-ticket-id-state';
import { TicketInformations, TicketRemoteData } from './ticket-remote-data';
import { TicketSettings } from './ticket-settings';

/** A request that somebody reads or writes. */
export interface OpenTicket {
  /** Tells one from another, also after the page was loaded anew. */
  readonly key: string;
  readonly ticket: TicketRemoteData;
  readonly settings?: TicketSettings | null;
  readonly form: QorFormGroup;
  /** A new one is stored under this id, as its documents are before. */
  readonly forcedTicketIdState: ForcedTicketIdState;
  /** As the server had it last. */
  readonly stored: WritableSignal<TicketInformations | null>;
  readonly lost: WritableSignal<LostSave | undefined>;
  /** Tells each time that a try to save it has ended. */
  readonly saveEnded: Subject<void>;
  /** When it was last kept: one that was kept later was written in another tab. */
  keptAt?: Date;
  /** Nothing of it is left to send. */
  isSaved?: boolean;
}
