/*
 * Reads requests from the server and turns each reply into the TicketRemoteData that the form
 * works with. `get` builds the address through `getTicket`, and `toTicketRemoteData` then checks
 * and reshapes the reply, so an incomplete one reaches subscribers as an error. An `idReclamo` of
 * 0 stands for a request that doesn't exist yet, while a reserved id lets documents be uploaded
 * before the first save. The service keeps no state of its own: sharing happens within each
 * Observable that it returns.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of, shareReplay, throwError } from 'rxjs';
import { isUnreachable } from '@vesk-common/http/http-utils';
import {
  MotiviReclamoConfigResource,
  MotivoReclamoDefinition,
} from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';
import { ForcedTicketIdState } from '@vesk-front/requests/models/forced-ticket-id-state';
import { isDraft } from '@vesk-front/requests/request-state';
import { TicketInformations, TicketRemoteData } from '../models/ticket-remote-data';
import { TicketSettings } from '../models/ticket-settings';

/** The server's answer: a request with its type and settings. */
export interface TicketComplete {
  /** Absent for a new request. */
  reclamoResourceWithConfig?: ReclamoResourceWithConfig | null;
  /**
   * Needed for new requests too: `toTicketRemoteData` throws if it is absent.
   */
  motiviReclamoConfigResource: MotiviReclamoConfigResource;
  motiviReclamoConfigurable: MotivoReclamoDefinition;
}

const APPLICATION = 'Halvio';

/** Loads requests, reserves ids and gives the addresses of documents. */
@Injectable({ providedIn: 'root' })
export class TicketRemoteDataService {
  private readonly http = inject(AuthHttpService);

  /** Loads a request, or the settings for a new one if `idReclamo` is 0. All subscribers share one call. */
  get(
    settings: Pick<TicketSettings, 'idMotiviReclamoConfig'> | null | undefined,
    idAnagrafica: number,
    idReclamo: number,
  ): Observable<TicketRemoteData> {
    // The reply is shared only among subscribers of this one Observable, and another call of `get`
    // asks the server again. `shareReplay(1)` keeps the call going even if its subscribers leave,
    // and after an error a new subscriber starts a new call.
    return this.getTicket(idReclamo, idAnagrafica, settings?.idMotiviReclamoConfig, APPLICATION).pipe(
      map(toTicketRemoteData),
      shareReplay(1),
    );
  }

  /** Emits false for an id that is only reserved. */
  isStored(idReclamo: number, idAnagrafica: number): Observable<boolean> {
    // A failure that `isUnreachable` accepts says nothing about the id, so it is passed on. Other
    // failures count as "not stored", which keeps callers from taking a lost connection for a free
    // id.
    return this.get(null, idAnagrafica, idReclamo).pipe(
      map(({ isCreation }) => !isCreation),
      catchError((failure) => (isUnreachable(failure) ? throwError(() => failure) : of(false))),
    );
  }

  getTicket(
    idReclamo: number,
    idAnagrafica: number,
    idMotiviReclamoConfig: number | null | undefined,
    applicationId: string,
  ): Observable<TicketComplete | undefined> {
    // With `idReclamo` 7004 the stored request is read, with 0 the settings under `new`. The `||
    // ''` leaves the parameter empty where the type is missing, as the text "null" or "undefined"
    // would be sent otherwise.
    const address = idReclamo
      ? $api`v2/tickets/${idReclamo}?idAnagrafica=${idAnagrafica}&applicationId=${applicationId}`
      : $api`v2/tickets/new?idMotiviReclamoConfig=${idMotiviReclamoConfig || ''}&idAnagrafica=${idAnagrafica}&applicationId=${applicationId}`;
    // `data` may be undefined here. `getTicket` doesn't check it, `toTicketRemoteData` does.
    return this.http.get<VeskResponse<TicketComplete>>(address).pipe(map(({ data }) => data));
  }

  /** Reserves an id when it is first needed. A `known` id is used again. */
  getForcedTicketId(known?: number): ForcedTicketIdState {
    return new ForcedTicketIdState(this.reserveTicketId(), known);
  }

  reserveTicketId(): Observable<number> {
    return this.http.post<VeskResponse<{ ticketId: number }>>($api`v2/tickets/id`, null).pipe(
      map(({ data }) => {
        // An id of 0 is refused as well, because `getTicket` would read it as a request that
        // doesn't exist yet.
        if (!data?.ticketId) {
          throw new Error('The reply holds no id for the request.');
        }
        return data.ticketId;
      }),
    );
  }

  /** `isCreation` is true if the request isn't stored yet and its id is reserved. */
  deleteTicketDocument(
    idReclamo: number,
    documentDefinitionLogId: number,
    isCreation = false,
  ): Observable<void> {
    // Only warns: the call is made even if an id is missing.
    warnOfMissing({ idReclamo, documentDefinitionLogId });
    return this.http
      .delete(
        $api`v2/tickets/${idReclamo}/documents/${documentDefinitionLogId}?isCreation=${String(isCreation)}`,
      )
      .pipe(map(() => undefined));
  }

  getDocumentsUploadUrl(
    documentDefinitionId: number,
    idReclamo: number,
    idAnagrafica?: number | null,
    isCreation = false,
  ): string {
    warnOfMissing({ documentDefinitionId, idReclamo, idAnagrafica });
    return $api`v2/tickets/${idReclamo}/documents?documentDefinitionId=${documentDefinitionId}&idAnagrafica=${idAnagrafica ?? ''}&isCreation=${String(isCreation)}`;
  }
}

function toTicketRemoteData(reply: TicketComplete | undefined): TicketRemoteData {
  if (!reply?.motiviReclamoConfigResource) {
    throw new Error('The reply does not say how the form of the request looks.');
  }
  const { reclamoResourceWithConfig, motiviReclamoConfigResource, motiviReclamoConfigurable } = reply;
  const { applicationFieldDefinitions, motiviReclamoConfig, motiviReclamoDynamicConfig } =
    motiviReclamoConfigResource;
  // `isCreation` and `ticketInformations` depend on the same value, so `isCreation` is true
  // exactly when `ticketInformations` is null. Keep the two together.
  return {
    isCreation: !reclamoResourceWithConfig,
    ticketInformations: reclamoResourceWithConfig ? toTicketInformations(reclamoResourceWithConfig) : null,
    ticketSystemConfiguration: {
      aidFieldsDefinition: applicationFieldDefinitions,
      motiviReclamoConfig,
      motiviReclamoDynamicConfig,
    },
    motivoReclamo: motiviReclamoConfigurable,
  };
}

/**
 * Used for loaded requests and for the replies to saves, so both have the same shape. `workflow`
 * is renamed to `workflows` here, and TicketSaveFactory turns the name back before it saves.
 */
export function toTicketInformations(stored: ReclamoResourceWithConfig): TicketInformations {
  const { reclamo, motiviReclamoDocumentiLog, aidFields, isUpdatable = false, workflow } = stored;
  return {
    reclamo,
    motiviReclamoDocumentiLog,
    aidFields,
    isUpdatable,
    workflows: workflow,
    isDraft: isDraft(stored),
  };
}

/**
 * 0 counts as missing, like null and undefined. The keys of `ids` become the names in the
 * warnings, so callers pass their variables in shorthand.
 */
function warnOfMissing(ids: Record<string, number | null | undefined>): void {
  Object.entries(ids)
    .filter(([, id]) => !id)
    .forEach(([name]) => console.warn(`${name} is not valid`));
}
