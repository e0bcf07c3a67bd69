import { Injectable, inject } from '@angular/core';
import { TicketDocumentsDownloadControl } from '@vesk-front/requests/models/ticket-documents-download.control';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';
import { DocumentDownloader } from '../services/document-downloader.service';
import { TicketDocumentsDownloadRenderer } from '../renderers/ticket-documents-download.renderer';

/** Printed from the request, in place of a stored file. */
const PRINTED = 'StampeXml';

/** The control for the documents that a request type gives to read. */
@Injectable({ providedIn: 'root' })
export class TicketDocumentsDownloadControlFactory {
  private readonly downloader = inject(DocumentDownloader);

  /** Unless `enableRequired`, nothing has to be read. */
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
        description: descrizione,
        required: enableRequired && Boolean(obbligatorio),
      })),
      onDownload: (id) =>
        isPrinted(id)
          ? this.downloader.downloadXmlDocument(id, ticketInformations?.reclamo.idreclamo)
          : this.downloader.downloadAttachment(id),
    });
  }
}
