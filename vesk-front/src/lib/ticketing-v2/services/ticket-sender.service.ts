import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, catchError, defer, map, of, switchMap, tap, throwError } from 'rxjs';
import { withCallContext } from '@qor/http/call-context';
import { failsInPlace } from '@vesk-common/http/fails-in-place';
import { isRefusal } from '@vesk-common/http/http-utils';
import { Reclamo } from '@vesk-common/ticketing/models/reclamo';
import { hasMovedOn } from '@vesk-common/ticketing/utils/stato-step';
import { getAuth } from '@vesk-common/utils/store-keys';
import { OpenTicket } from '../models/open-ticket';
import { TicketFormValue } from '../models/ticket-form-value';
import { TicketRemoteData } from '../models/ticket-remote-data';
import { TicketRemoteDataService } from './ticket-remote-data.service';
import { TicketSavingService } from './ticket-saving.service';

/** Brings a request to the server, and asks after the one whose answer never came before it sends that again. */
@Injectable({ providedIn: 'root' })
export class TicketSender {
  private readonly auth = inject(Store).selectSignal(getAuth);
  private readonly tickets = inject(TicketRemoteDataService);
  private readonly saving = inject(TicketSavingService);

  /** Gives the request as the server has it. */
  send(open: OpenTicket, formValue: TicketFormValue, isDraft: boolean): Observable<Reclamo> {
    const content = JSON.stringify({ formValue, isDraft });
    return this.findLost(open).pipe(
      switchMap((found) => {
        const reclamo = found?.ticketInformations?.reclamo;
        return reclamo &&
          open.lost === content &&
          hasMovedOn(open.ticket.ticketInformations?.reclamo, reclamo)
          ? of(reclamo)
          : this.save(found ?? open.ticket, open, formValue, isDraft, content);
      }),
      tap(() => (open.lost = undefined)),
    );
  }

  private save(
    ticket: TicketRemoteData,
    open: OpenTicket,
    formValue: TicketFormValue,
    isDraft: boolean,
    content: string,
  ): Observable<Reclamo> {
    const { used, value } = open.forcedTicketIdState;
    const params = {
      formValue,
      isDraft,
      idAnagrafica: this.idAnagrafica,
      forcedTicketId: used ? value : undefined,
    };
    open.lost = content;
    return defer(() =>
      ticket.isCreation ? this.saving.create(ticket, params) : this.saving.update(ticket, params),
    ).pipe(
      map(({ reclamo }) => reclamo),
      catchError((failure) => {
        if (isRefusal(failure)) {
          open.lost = undefined;
        }
        return throwError(() => failure);
      }),
    );
  }

  /** Null where nothing is lost, where the server has nothing, and where nobody knows under which id to look. */
  private findLost({ lost, ticket, forcedTicketIdState }: OpenTicket): Observable<TicketRemoteData | null> {
    const id = ticket.ticketInformations?.reclamo.idreclamo ?? forcedTicketIdState.value;
    if (!lost || !id) {
      return of(null);
    }
    return withCallContext(failsInPlace(), this.tickets.get(null, this.idAnagrafica, id)).pipe(
      catchError((failure) => (isRefusal(failure) ? of(null) : throwError(() => failure))),
    );
  }

  private get idAnagrafica(): number {
    return this.auth().anagrafica?.idAnagrafica ?? 0;
  }
}
