/*
 * Connects an open request with RequestSender, which is given the ways to read, save, compare and
 * keep it as functions. A request that is already stored is updated, any other is created under
 * its reserved id. After a save the result goes into the `stored` signal of the open request,
 * which later steps read again. The shared services do the loading and saving, and this class
 * holds no data about single requests.
 */
import { Injectable, inject } from '@angular/core';
import type { MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { map, of } from 'rxjs';
// eslint-disable-next-line no-restricted-syntax -- the form tells of the request as a whole
import { staysOpen } from '@qor/dialog/stays-open';
import { Reclamo } from '@vesk-common/ticketing/models/reclamo';
import { getAuth } from '@vesk-common/auth/store-keys';
import { RequestSender } from '@vesk-front/requests/services/request-sender';
import { OpenTicket } from '../models/open-ticket';
import { OpenTickets, uploadsOf, writtenIn } from './open-tickets.service';
import { TicketRemoteDataService, toTicketInformations } from './ticket-remote-data.service';
import { TicketSavingService } from './ticket-saving.service';

/** Brings a request to the server, whose documents went there as they were chosen. */
@Injectable({ providedIn: 'root' })
export class TicketSender {
  private readonly auth = inject(Store).selectSignal(getAuth);
  private readonly openTickets = inject(OpenTickets);
  private readonly tickets = inject(TicketRemoteDataService);
  private readonly saving = inject(TicketSavingService);

  /** Gives the request as the server has it. */
  send(open: OpenTicket, isDraft: boolean, dialogRef: MatDialogRef<unknown> | null): Promise<Reclamo> {
    const { forcedTicketIdState, lost, stored, ticket } = open;
    // May be undefined, in which case no documents are handed over and none can be lacking.
    const uploads = uploadsOf(open.form);
    // Its papers have gone up by themselves.
    const formValue = writtenIn(open.form);
    // Read anew for each sending, so it follows the current login. Without an `anagrafica` it is
    // 0.
    const idAnagrafica = this.auth().anagrafica?.idAnagrafica ?? 0;
    const sender = new RequestSender(
      {
        stored,
        lost,
        noteLost: (latest) => this.openTickets.noteLost(open, latest),
        // A stored request keeps its own id. Otherwise `ticketId$` gives the reserved one, the
        // same under which documents are uploaded.
        getId: () => (stored() ? of(stored()!.reclamo.idreclamo) : forcedTicketIdState.ticketId$),
        read: (id) =>
          this.tickets.get(null, idAnagrafica, id).pipe(map(({ ticketInformations }) => ticketInformations)),
        content: () => formValue,
        save: (forcedTicketId, content, isDraft) => {
          const params = { formValue: content, idAnagrafica, isDraft, forcedTicketId };
          // Read at the moment of saving, not when `send` starts. `keep` may have set it since,
          // and a value taken earlier would create the request a second time.
          const ticketInformations = stored();
          // `ticket` is still as it was when opened, so the latest stored data is laid over it.
          // The factory takes ids, links and workflow from there.
          const saved = ticketInformations
            ? this.saving.update({ ...ticket, isCreation: false, ticketInformations }, params)
            : this.saving.create(ticket, params);
          return saved.pipe(map(toTicketInformations));
        },
        compare: (found) => this.openTickets.compare(open, found),
        keep: (saved) => {
          // From here on `getId` and `save` treat the request as stored, so the next save is an
          // update.
          stored.set(saved);
          this.openTickets.noteSaved(open);
          uploads?.takeList(saved.motiviReclamoDocumentiLog);
        },
        lacksPapers: () => uploads?.hasError('missingUploads') ?? false,
        documents: uploads && {
          waiting: uploads.unsettled,
          upload: () => uploads.upload().pipe(staysOpen(dialogRef)),
        },
      },
      dialogRef,
    );
    return sender.send(isDraft);
  }
}
