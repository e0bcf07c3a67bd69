/*
 * Posts new and changed requests and gives back what the server stored. `create` and `update`
 * differ only in their address, and `save` does the rest: it makes the body, posts it, has
 * `apollo` forget what it holds and checks the reply. Nothing is sent until someone subscribes.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, defer, finalize, map } from 'rxjs';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';
import { TicketRemoteData } from '../models/ticket-remote-data';
import { TicketSaveFactory, TicketSavingParameters } from './ticket-save-factory';

/** Saves requests, as drafts or final. */
@Injectable({ providedIn: 'root' })
export class TicketSavingService {
  private readonly http = inject(AuthHttpService);

  create(ticket: TicketRemoteData, params: TicketSavingParameters): Observable<ReclamoResourceWithConfig> {
    return this.save($api`v2/tickets?idAnagrafica=${params.idAnagrafica}`, ticket, params);
  }

  update(ticket: TicketRemoteData, params: TicketSavingParameters): Observable<ReclamoResourceWithConfig> {
    const idReclamo = ticket.ticketInformations?.reclamo?.idreclamo ?? 0;
    return this.save($api`v2/tickets/${idReclamo}?idAnagrafica=${params.idAnagrafica}`, ticket, params);
  }

  private save(
    address: string,
    ticket: TicketRemoteData,
    params: TicketSavingParameters,
  ): Observable<ReclamoResourceWithConfig> {
    // Because of `defer`, the body is made on subscription, and an error of the factory reaches
    // the subscriber instead of being thrown at the caller. Each subscription posts again, so
    // subscribe once per save.
    return defer(() =>
      this.http
        .post<VeskResponse<ReclamoResourceWithConfig>>(address, new TicketSaveFactory().get(ticket, params))
        // Also after an error, because the server may have saved the request.
        .pipe(finalize(() => this.http.apollo.forget())),
    ).pipe(
      map(({ data }) => {
        // Checked after the inner `finalize`, so lists are read again even if the reply turns out
        // to be incomplete.
        if (!data?.reclamo) {
          throw new Error('The reply does not hold the saved request.');
        }
        return data;
      }),
    );
  }
}
