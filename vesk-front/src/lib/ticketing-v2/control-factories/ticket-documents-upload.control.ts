import type { HttpErrorResponse } from '@angular/common/http';
import { signal } from '@angular/core';
import { Observable, take } from 'rxjs';
import { QorFormControl } from '@qor/forms/form-control';
import { isRefusal } from '@vesk-common/http/http-utils';
import { BusyItems } from '@vesk-common/utils/busy-items';
import { UploadedDocument } from '../models/uploaded-document';
import { renderTicketDocumentsUpload } from '../renderers/ticket-documents-upload.renderer';
import { DocumentUploader, UploaderConfig } from '../services/document-uploader';
import { uploadRefusal } from '../utils/upload-refusal';

export interface TicketDocumentsUploadConfig {
  label: string;
  /** What the server has already. */
  uploadedDocuments: readonly UploadedDocument[];
  /** One for each kind of document. */
  uploadersConfiguration: readonly UploaderConfig[];
  /** It stays open in a request that can only be read. */
  ignoreFormReadonly: boolean;
  /** What the header `Authorization` holds. */
  authTokenFactory(): Observable<string>;
  onDownload(document: UploadedDocument): Observable<unknown>;
  onDelete(document: UploadedDocument): Observable<unknown>;
}

/**
 * Holds the papers that the server has of a request. Each goes there as soon as it is chosen, also while nobody looks:
 * who comes back to the form finds here how far they are.
 */
export class TicketDocumentsUploadControl extends QorFormControl<readonly UploadedDocument[]> {
  readonly uploaders = this.config.uploadersConfiguration.map((kind) => this.createUploader(kind));
  /** What went wrong, by kind of document. */
  readonly messages = signal<Readonly<Record<string, string>>>({});
  /** On their way to the customer, or being deleted. */
  readonly busy = new BusyItems<UploadedDocument>();

  constructor(private readonly config: TicketDocumentsUploadConfig) {
    super(config.uploadedDocuments, config.label, renderTicketDocumentsUpload(), {
      readonly: config.ignoreFormReadonly ? false : undefined,
    });
    this.setValidators([
      () => (this.uploaders.every((uploader) => this.isFilled(uploader)) ? null : { missingUploads: true }),
      () => (this.uploaders.some(isWaiting) ? { uploadingQueue: true } : null),
      () => (this.uploaders.some(({ isUploading }) => isUploading) ? { isUploading: true } : null),
    ]);
  }

  /** By kind of document, those on their way and those for another try. */
  get waiting(): Record<string, File[]> {
    return Object.fromEntries(
      this.uploaders.map(({ uploaderId, uploaderAttribute, failed }) => [
        uploaderId,
        [...uploaderAttribute.files(), ...failed()],
      ]),
    );
  }

  add(files: Readonly<Record<string, readonly File[]>>): void {
    this.uploaders.forEach(({ uploaderId, uploaderAttribute }) =>
      uploaderAttribute.add(files[uploaderId] ?? []),
    );
  }

  find({ uploaderId }: DocumentUploader): UploadedDocument[] {
    return this.value.filter((document) => document.uploaderId === uploaderId);
  }

  isFilled(uploader: DocumentUploader): boolean {
    return !uploader.required || this.find(uploader).length > 0;
  }

  download(document: UploadedDocument): void {
    this.busy.download(document, () => this.config.onDownload(document)).subscribe();
  }

  delete(document: UploadedDocument): void {
    const { uploaderId } = document;
    this.say(uploaderId, '');
    this.busy
      .run(document, () => this.config.onDelete(document).pipe(take(1)))
      .subscribe({
        next: () => this.drop(document),
        error: ({ status }: HttpErrorResponse) =>
          // An earlier try may have deleted it, though its answer was lost.
          status === 404
            ? this.drop(document)
            : this.say(
                uploaderId,
                isRefusal({ status })
                  ? 'Il documento non è stato eliminato, riprova'
                  : 'Non sappiamo se il documento è stato eliminato, riprova',
              ),
      });
  }

  /** Takes away a file that the server doesn't have, also while it is on its way. */
  discard(uploader: DocumentUploader, file: File): void {
    uploader.discard(file);
    this.say(uploader.uploaderId, '');
    this.revalidate();
  }

  private drop(document: UploadedDocument): void {
    this.setValue(this.value.filter((one) => one !== document));
  }

  private upload(uploader: DocumentUploader): void {
    this.config
      .authTokenFactory()
      .pipe(take(1))
      .subscribe({
        next: (authToken) => uploader.upload(authToken),
        error: () => uploader.giveUp(),
      });
  }

  private createUploader(config: UploaderConfig): DocumentUploader {
    const { uploaderId } = config;
    const uploader: DocumentUploader = new DocumentUploader(
      { ...config, uploadedFilesCount: () => this.find(uploader).length },
      {
        afterAddingFile: () => {
          this.say(uploaderId, '');
          this.markAsDirty();
          this.revalidate();
          this.upload(uploader);
        },
        onAddingFileFailed: (code) => this.say(uploaderId, uploadRefusal(code, config)),
        onSuccessItem: (document) => this.setValue([...this.value, document]),
        onErrorItem: () => this.revalidate(),
        onUploadComplete: () => this.revalidate(),
      },
    );
    return uploader;
  }

  private say(uploaderId: number | string, message: string): void {
    this.messages.update((messages) => ({ ...messages, [uploaderId]: message }));
  }
}

/** Also for another try. */
function isWaiting({ uploaderAttribute, failed }: DocumentUploader): boolean {
  return uploaderAttribute.files().length + failed().length > 0;
}
