import { Injectable, inject } from '@angular/core';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { TicketInformations, TicketSystemConfiguration } from '../models/ticket-remote-data';
import { renderTicketDocumentsDownload } from '../renderers/ticket-documents-download.renderer';
import { DocumentDownloader } from '../services/document-downloader.service';

/** Printed from the request, in place of a stored file. */
const PRINTED = 'StampeXml';

/** The control for the documents that a request type gives to read. */
@Injectable({ providedIn: 'root' })
export class TicketDocumentsDownloadControlFactory {
  private readonly form = inject(QorFormBuilder);
  private readonly downloader = inject(DocumentDownloader);

  /** Unless `enableRequired`, nothing has to be read. */
  getControl(
    { motiviReclamoConfig }: TicketSystemConfiguration,
    ticketInformations: TicketInformations | null | undefined,
    enableRequired: boolean,
    isUpdatableStep: boolean,
  ) {
    const documents = (motiviReclamoConfig.motiviReclamoDocumenti ?? []).filter(
      ({ documentDefinition }) => !documentDefinition.isUpload,
    );
    const isPrinted = (id: number) =>
      documents.find(({ documentDefinitionId }) => documentDefinitionId === id)?.documentDefinition
        .storageType === PRINTED;
    const renderer = renderTicketDocumentsDownload({
      label: 'Allegati',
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
    return this.form.control<boolean | null>(null, null, renderer, {
      readonly: isUpdatableStep ? false : undefined,
    });
  }

  /** The renderer tells what was read. */
  getControlValue(): undefined {
    return undefined;
  }
}
