import { Injectable, inject } from '@angular/core';
import { TicketDocumentsDownloadControl } from '@vesk-front/requests/models/ticket-documents-download.control';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';
import { DocumentDownloader } from '../services/document-downloader.service';
import { TicketDocumentsDownloadRenderer } from '../renderers/ticket-documents-download.renderer';

/** The storage type of documents that the server generates from the request. Others are stored files. */
const PRINTED = 'StampeXml';

/** The control for documents that the customer has to download. */
@Injectable({ providedIn: 'root' })
export class TicketDocumentsDownloadControlFactory {
  private readonly downloader = inject(DocumentDownloader);

  /** Without `enableRequired`, no document is required. */
  getControl(
    { motiviReclamoConfig }: TicketSystemConfiguration,
    ticketInformations: TicketInformations | null | undefined,
    enableRequired: boolean,
  ): TicketDocumentsDownloadControl {
    const documents = (motiviReclamoConfig.motiviReclamoDocumenti ?? []).filter(
      ({ documentDefinition }) => !documentDefinition.isUpload,
    );
    const isPrinted = (id: number) =>
      documents.find(({ documentDefinitionId }) => documentDefinitionId === id)?.documentDefinition
        .storageType === PRINTED;
    return new TicketDocumentsDownloadControl({
      label: 'Allegati',
      component: TicketDocumentsDownloadRenderer,
      documents: documents.map(({ documentDefinitionId = 0, descrizione, obbligatorio }) => ({
        id: documentDefinitionId,
        description: descrizione ?? '',
        required: enableRequired && Boolean(obbligatorio),
      })),
      onDownload: (id) =>
        isPrinted(id)
          ? this.downloader.downloadXmlDocument(id, ticketInformations?.reclamo.idreclamo)
          : this.downloader.downloadAttachment(id),
    });
  }
}
