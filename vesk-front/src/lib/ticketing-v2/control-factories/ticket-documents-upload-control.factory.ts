import { Injectable, inject } from '@angular/core';
import { Observable, map, of, switchMap, take } from 'rxjs';
import { MotiviReclamoDocumenti } from '@vesk-common/ticketing/models/motivi-reclamo';
import { uploadAuthorization } from '@vesk-common/uploader/upload-authorization';
import { AuthHttpService } from '@vesk-common/utils/auth-http.service';
import { readExtensions } from '@vesk-common/uploader/document-uploader';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';
import { DocumentDownloader } from '../services/document-downloader.service';
import { UploaderConfig } from '../services/document-uploader';
import { TicketRemoteDataService } from '../services/ticket-remote-data.service';
import { TicketDocumentsUploadControl } from './ticket-documents-upload.control';

interface UploadReply {
  data: { documentDefinitionLogId: number; userDocumentName: string };
}

/** The control for the papers that a request type asks for. */
@Injectable({ providedIn: 'root' })
export class TicketDocumentsUploadControlFactory {
  private readonly http = inject(AuthHttpService);
  private readonly downloader = inject(DocumentDownloader);
  private readonly tickets = inject(TicketRemoteDataService);

  /** Without an `idReclamo` the papers are kept under the reserved one. */
  getControl(
    { motiviReclamoConfig }: TicketSystemConfiguration,
    ticketInformations: TicketInformations | null | undefined,
    idAnagrafica: number | undefined,
    isUpdatableStep: boolean,
    idReclamo: number | undefined,
    forcedTicketId$: Observable<number>,
  ): TicketDocumentsUploadControl {
    const isCreation = idReclamo === undefined;
    const ticketId$ = (idReclamo ? of(idReclamo) : forcedTicketId$).pipe(take(1));
    const uploaderFor = (kind: MotiviReclamoDocumenti): UploaderConfig => ({
      uploaderId: kind.idMotiviReclamoDocumenti,
      description: kind.descrizione,
      required: kind.obbligatorio,
      fileExtensions: readExtensions(kind.documentDefinition.fileExtensionAllowed),
      maxFileSize: kind.documentDefinition.maxFileSize ?? undefined,
      maxNumFile: kind.documentDefinition.maxNumFile ?? undefined,
      uploadUrl$: ticketId$.pipe(
        map((id) =>
          this.tickets.getDocumentsUploadUrl(kind.documentDefinitionId ?? 0, id, idAnagrafica, isCreation),
        ),
      ),
      transform: ({ data }: UploadReply) => ({
        documentId: data.documentDefinitionLogId,
        description: data.userDocumentName,
      }),
    });
    return new TicketDocumentsUploadControl({
      label: 'Caricamenti',
      ignoreFormReadonly: isUpdatableStep,
      uploadedDocuments: (ticketInformations?.motiviReclamoDocumentiLog ?? []).map((log) => ({
        documentId: log.documentDefinitionLogId ?? 0,
        uploaderId: log.idMotiviReclamoDocumenti,
        description: log.documentDefinitionLog.userDocumentName,
      })),
      uploadersConfiguration: (motiviReclamoConfig.motiviReclamoDocumenti ?? [])
        .filter(({ documentDefinition, hidden }) => documentDefinition.isUpload && !hidden)
        .map(uploaderFor),
      authTokenFactory: () => uploadAuthorization(this.http),
      onDownload: ({ documentId }) =>
        ticketId$.pipe(switchMap((id) => this.downloader.downloadUploadedFile(id, documentId, isCreation))),
      onDelete: ({ documentId }) =>
        ticketId$.pipe(switchMap((id) => this.tickets.deleteTicketDocument(id, documentId, isCreation))),
    });
  }
}
