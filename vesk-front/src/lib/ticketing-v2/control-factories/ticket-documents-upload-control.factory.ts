import { Injectable, inject } from '@angular/core';
import { Observable, map, of, switchMap, take } from 'rxjs';
import { uploadAuthorization } from '@vesk-common/uploader/upload-authorization';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { uploadRefusal } from '@vesk-common/uploader/upload-refusal';
import {
  TicketDocumentsUploadControl,
  toUploadedDocuments,
} from '@vesk-front/requests/models/ticket-documents-upload.control';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';
import { TicketDocumentsUploadRenderer } from '../renderers/ticket-documents-upload.renderer';
import { DocumentDownloader } from '../services/document-downloader.service';
import { TicketRemoteDataService } from '../services/ticket-remote-data.service';

interface UploadReply {
  data: { documentDefinitionLogId: number; userDocumentName: string };
}

/** The control for documents that the customer uploads. */
@Injectable({ providedIn: 'root' })
export class TicketDocumentsUploadControlFactory {
  private readonly http = inject(AuthHttpService);
  private readonly downloader = inject(DocumentDownloader);
  private readonly tickets = inject(TicketRemoteDataService);

  /** Without an `idReclamo`, uploads go to the reserved id. */
  getControl(
    { motiviReclamoConfig }: TicketSystemConfiguration,
    ticketInformations: TicketInformations | null | undefined,
    idAnagrafica: number | undefined,
    isUpdatableStep: boolean,
    idReclamo: number | undefined,
    forcedTicketId$: Observable<number>,
    isStored$: Observable<boolean> = of(idReclamo !== undefined),
  ): TicketDocumentsUploadControl {
    const ticket$ = (idReclamo ? of(idReclamo) : forcedTicketId$).pipe(
      take(1),
      switchMap((id) => isStored$.pipe(map((isStored) => ({ id, isCreation: !isStored })))),
    );
    return new TicketDocumentsUploadControl({
      label: 'Caricamenti',
      component: TicketDocumentsUploadRenderer,
      documents: motiviReclamoConfig.motiviReclamoDocumenti,
      uploadedDocuments: toUploadedDocuments(ticketInformations?.motiviReclamoDocumentiLog),
      ignoreFormReadonly: isUpdatableStep,
      textOf: uploadRefusal,
      authTokenFactory: () => uploadAuthorization(this.http),
      uploadUrl$: ({ documentDefinitionId = 0 }) =>
        ticket$.pipe(
          map(({ id, isCreation }) =>
            this.tickets.getDocumentsUploadUrl(documentDefinitionId, id, idAnagrafica, isCreation),
          ),
        ),
      transform: ({ data }: UploadReply) => ({
        documentId: data.documentDefinitionLogId,
        description: data.userDocumentName,
      }),
      onDownload: ({ documentId = 0 }) =>
        ticket$.pipe(
          switchMap(({ id, isCreation }) => this.downloader.downloadUploadedFile(id, documentId, isCreation)),
        ),
      onDelete: ({ documentId = 0 }) =>
        ticket$.pipe(
          switchMap(({ id, isCreation }) => this.tickets.deleteTicketDocument(id, documentId, isCreation)),
        ),
      list: () =>
        ticket$.pipe(
          // The server has no list while the request is new.
          switchMap(({ id, isCreation }) =>
            isCreation ? of(null) : this.tickets.get(null, idAnagrafica ?? 0, id),
          ),
          map((ticket) => ticket?.ticketInformations?.motiviReclamoDocumentiLog),
        ),
    });
  }
}
