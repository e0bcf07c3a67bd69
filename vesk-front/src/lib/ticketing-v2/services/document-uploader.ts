import { signal } from '@angular/core';
import { EMPTY, catchError } from 'rxjs';
import {
  DocumentUploader as FileUploader,
  UploaderConfig as FileUploaderConfig,
  UploadErrorCode,
} from '@vesk-common/uploader/document-uploader';
import { UploadedDocument } from '../models/uploaded-document';

export interface UploaderConfig extends Omit<FileUploaderConfig, 'uploaderId' | 'responseTransformer'> {
  uploaderId: number;
  /** Reads the server's reply. */
  transform(reply: never): Omit<UploadedDocument, 'uploaderId'>;
}

export interface UploaderEvents {
  afterAddingFile(file: File): void;
  onAddingFileFailed(code: UploadErrorCode): void;
  onSuccessItem(document: UploadedDocument): void;
  /** The file could not be sent. */
  onErrorItem(file: File): void;
  onUploadComplete(): void;
}

/** The place for one kind of document of a request. What could not be sent stays for another try. */
export class DocumentUploader extends FileUploader<UploadedDocument> {
  readonly failed = signal<readonly File[]>([]);

  constructor(
    { transform, uploadUrl$, uploadedFilesCount, ...config }: UploaderConfig,
    private readonly events: UploaderEvents,
  ) {
    super(
      {
        ...config,
        uploadUrl$: uploadUrl$.pipe(
          catchError(() => {
            this.giveUp();
            return EMPTY;
          }),
        ),
        uploadedFilesCount: () =>
          (uploadedFilesCount?.() ?? 0) + this.uploaderAttribute.files().length + this.failed().length,
        responseTransformer: (reply) => ({ ...transform(reply), uploaderId: config.uploaderId }),
      },
      {
        ...events,
        // Only the length of the queue has no code of its own.
        onAddingFileFailed: (code) => events.onAddingFileFailed(code ?? 'MaximumNumberOfFilesExceeded'),
        onSuccessItem: (document, file) => (document ? events.onSuccessItem(document) : this.fail(file)),
        onErrorItem: (file) => this.fail(file),
      },
    );
  }

  retry(file: File): void {
    this.discard(file);
    this.uploaderAttribute.add([file]);
  }

  /** Forgets a file that could not be sent. */
  discard(file: File): void {
    this.failed.update((failed) => failed.filter((one) => one !== file));
  }

  /** Nothing that waits can be sent now. */
  giveUp(): void {
    this.uploaderAttribute.files().forEach((file) => this.fail(file));
  }

  private fail(file: File): void {
    this.uploaderAttribute.remove(file);
    this.failed.update((failed) => [...failed, file]);
    this.events.onErrorItem(file);
  }
}
