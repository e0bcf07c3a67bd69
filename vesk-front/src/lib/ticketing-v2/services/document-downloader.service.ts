import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { DownloadEnd } from '@vesk-common/downloads/download-file-base.service';
import { DownloadFileService } from '@vesk-common/downloads/download-file.service';
import { $api } from '@vesk-common-root/api';

/** Downloads the documents of requests. Each call emits once how the download ended. */
@Injectable({ providedIn: 'root' })
export class DocumentDownloader {
  private readonly files = inject(DownloadFileService);

  /** A document that the server generates, from the request if that is stored. */
  downloadXmlDocument(documentId: number, idReclamo?: number): Observable<DownloadEnd> {
    return this.downloadAttached(documentId, { attachmentType: 'StampeXml', idReclamo });
  }

  downloadAttachment(documentId: number): Observable<DownloadEnd> {
    return this.downloadAttached(documentId, { attachmentType: 'StandardFile' });
  }

  /** `isCreation` is true if the request isn't stored yet and its id is reserved. */
  downloadUploadedFile(idReclamo: number, documentId: number, isCreation: boolean): Observable<DownloadEnd> {
    return this.download(
      'ticket-uploaded-document-download',
      {},
      (token) =>
        $api`v2/tickets/${idReclamo}/documents/${documentId}?isCreation=${String(isCreation)}&token=${token}`,
    );
  }

  private downloadAttached(documentId: number, operationData: object): Observable<DownloadEnd> {
    return this.download(
      'ticket-attachment-download',
      operationData,
      (token) => $api`v2/tickets/attachments/${documentId}?token=${token}`,
    );
  }

  private download(
    operationType: string,
    operationData: object,
    fileUrl: (token: string) => string,
  ): Observable<DownloadEnd> {
    return this.files.downloadFile(
      $api`authorization/auth-operation-token`,
      { operationType, operationData: JSON.stringify(operationData) },
      ({ access_token }) => fileUrl(access_token),
    );
  }
}
