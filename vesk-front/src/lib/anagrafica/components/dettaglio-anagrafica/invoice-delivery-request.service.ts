import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of, switchMap } from 'rxjs';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { MotiviReclamoService } from '@vesk-common/ticketing/providers/motivi-reclamo.service';
import { canChangeDelivery } from '@vesk-common/ticketing/utils/delivery-change';

@Injectable({ providedIn: 'root' })
export class InvoiceDeliveryRequest {
  private readonly requests = inject(MotiviReclamoService);

  /** True when the customer can request another delivery of bills. False when a call fails. */
  isOpenTo(idAnagrafica: number, delivery: number | null | undefined): Observable<boolean> {
    return this.requests.getIdMotivoReclamo(TicketGuid.ModalitaInvioFattura).pipe(
      switchMap((id) => {
        if (!id) {
          return of(false);
        }
        return this.requests.getMotivoReclamoDefinition(id, 'halvio').pipe(
          switchMap(({ data }) =>
            this.requests.getMotivoReclamoConfig(data?.idMotiviReclamoConfig ?? 0, idAnagrafica),
          ),
          map(({ data }) => canChangeDelivery(data?.motiviReclamoDynamicConfig, delivery)),
        );
      }),
      catchError(() => of(false)),
    );
  }
}
