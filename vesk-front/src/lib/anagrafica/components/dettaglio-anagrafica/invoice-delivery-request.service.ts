import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of, switchMap } from 'rxjs';
import { MotiviReclamoService } from '@vesk-common/ticketing/providers/motivi-reclamo.service';
import { MotiviReclamoDynamicConfig } from '@vesk-common/ticketing/models/motivi-reclamo';

/** The request to change how bills are delivered. */
const DELIVERY_CHANGE = '40103D95-A888-4A53-84CD-F45C08DC242B';

/** Who may ask for another delivery of bills. */
@Injectable({ providedIn: 'root' })
export class InvoiceDeliveryRequest {
  private readonly requests = inject(MotiviReclamoService);

  /** Never, when the server can't tell. */
  isOpenTo(idAnagrafica: number, delivery: number | null | undefined): Observable<boolean> {
    return this.requests.getIdMotivoReclamo(DELIVERY_CHANGE).pipe(
      switchMap((id) => {
        if (!id) {
          return of(false);
        }
        return this.requests.getMotivoReclamoDefinition(id, 'halvio').pipe(
          switchMap(({ data }) =>
            this.requests.getMotivoReclamoConfig(data!.idMotiviReclamoConfig, idAnagrafica),
          ),
          map(({ data }) => isOpen(data?.motiviReclamoDynamicConfig, delivery)),
        );
      }),
      catchError(() => of(false)),
    );
  }
}

function isOpen(config: MotiviReclamoDynamicConfig | null | undefined, delivery?: number | null): boolean {
  const closed = (config?.disabilitazioneAperturaTicketAnagrafica ?? []) as unknown[];
  return !closed.includes(delivery ?? null);
}
