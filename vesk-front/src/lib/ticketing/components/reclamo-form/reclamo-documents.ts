import { computed, inject } from '@angular/core';
import { defer, map, of } from 'rxjs';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { UploadErrorCode } from '@vesk-common/uploader/document-uploader';
import { uploadAuthorization } from '@vesk-common/uploader/upload-authorization';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { DownloadFileService } from '@vesk-common/downloads/download-file.service';
import { ReclamoFormConfig } from '@vesk-front/requests/models/reclamo-form.models';
import { TicketDocumentsDownloadControl } from '@vesk-front/requests/models/ticket-documents-download.control';
import {
  TicketDocumentsUploadControl,
  toUploadedDocuments,
} from '@vesk-front/requests/models/ticket-documents-upload.control';
import { ReclamiService } from '@vesk-front/requests/services/reclami.service';
import { ReclamoReadingComponent } from './panels/reclamo-reading.component';
import { ReclamoUploadsComponent } from './panels/reclamo-uploads.component';

const REFUSALS: Partial<Record<UploadErrorCode, string>> = {
  MaximumFileSizeExceeded: "Il file che hai selezionato e' troppo grande.",
  FileExtensionNotSupported: "Il formato del file che hai selezionato non e' valido.",
};

/** The documents of one request on a web page. The customer's files are uploaded when the request is sent. */
export class ReclamoDocuments {
  private readonly reclami = inject(ReclamiService);
  private readonly http = inject(AuthHttpService);
  private readonly files = inject(DownloadFileService);

  private readonly documents =
    this.config.motiviReclamoConfigResource.motiviReclamoConfig.motiviReclamoDocumenti ?? [];
  readonly reading = new TicketDocumentsDownloadControl({
    label: 'Allegati',
    component: ReclamoReadingComponent,
    documents: this.documents
      .filter(({ documentDefinition }) => !documentDefinition.isUpload)
      .map(({ idMotiviReclamoDocumenti, descrizione, obbligatorio }) => ({
        id: idMotiviReclamoDocumenti,
        description: descrizione ?? '',
        required: !this.stored && Boolean(obbligatorio),
      })),
    // A document counts as read as soon as the customer taps it.
    onDownload: (id) => of(this.download(id)),
  });
  readonly uploads = new TicketDocumentsUploadControl({
    label: 'Caricamenti',
    component: ReclamoUploadsComponent,
    documents: this.documents,
    uploadedDocuments: toUploadedDocuments(
      this.config.motiviReclamoDocumentiLog ?? this.stored?.motiviReclamoDocumentiLog,
    ),
    waitsForRequest: true,
    textOf: (problem) => REFUSALS[problem],
    authTokenFactory: () => uploadAuthorization(this.http),
    uploadUrl$: ({ idMotiviReclamoDocumenti }) =>
      defer(() => of(this.reclami.getUploadUrl(idMotiviReclamoDocumenti, this.idReclamo()))),
    onDownload: ({ uploaderId, documentId }) => of(this.download(uploaderId, documentId)),
    onDelete: ({ uploaderId, documentId = 0 }) =>
      this.reclami.delTicketDocumentUpload(uploaderId, this.idReclamo(), documentId),
    list: () =>
      this.reclami
        .getReclamo(this.idReclamo())
        .pipe(map(({ motiviReclamoDocumentiLog }) => motiviReclamoDocumentiLog)),
  });

  /** True if the request was not sent because a required document was not read, or one is missing. */
  readonly lacksReading = computed(() => {
    const { invalid, touched } = this.reading.state();
    return touched && invalid;
  });
  readonly lacksUpload = computed(
    () => this.uploads.state().touched && this.uploads.hasError('missingUploads'),
  );

  constructor(
    private readonly config: ReclamoFormConfig,
    /** The stored request; null for a new one. */
    private readonly stored: ReclamoResourceWithConfig | null,
    /** The id of the request, which may only be reserved; 0 without one. */
    private readonly idReclamo: () => number,
  ) {}

  checkReading(): boolean {
    this.reading.markAsTouched();
    this.reading.revalidate();
    return !this.lacksReading();
  }

  checkUploads(): boolean {
    this.uploads.markAsTouched();
    this.uploads.revalidate();
    return !this.uploads.invalid;
  }

  private download(id: number, documentDefinitionLogId?: number): void {
    this.files.downloadFile(
      this.reclami.getDownloadTokenUrl(id, this.idReclamo() || null, documentDefinitionLogId),
      null,
      ({ access_token }) => this.reclami.getDownloadUrl(access_token),
    );
  }
}
