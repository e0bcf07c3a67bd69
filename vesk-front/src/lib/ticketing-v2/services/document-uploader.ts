/*
 * Fits `RetryingUploader` to one kind of document: the reply goes through `transform`, gets the id
 * of this uploader and reaches the caller as an `UploadedDocument`.
 */
import { UploaderConfig as FileUploaderConfig } from '@vesk-common/uploader/document-uploader';
import { RetryingUploader, RetryingUploaderEvents } from '@vesk-common/uploader/retrying-uploader';
import { UploadedDocument } from '../models/uploaded-document';

export interface UploaderConfig extends Omit<FileUploaderConfig, 'uploaderId' | 'responseTransformer'> {
  uploaderId: number;
  /** Reads the server's reply. */
  transform(reply: never): Omit<UploadedDocument, 'uploaderId'>;
}

export interface UploaderEvents extends Omit<RetryingUploaderEvents<UploadedDocument>, 'onSuccessItem'> {
  onSuccessItem(document: UploadedDocument): void;
}

/** The place for one kind of document of a request. */
export class DocumentUploader extends RetryingUploader<UploadedDocument> {
  constructor({ transform, ...config }: UploaderConfig, events: UploaderEvents) {
    super(
      {
        ...config,
        responseTransformer: (reply) => ({ ...transform(reply), uploaderId: config.uploaderId }),
      },
      {
        ...events,
        // A success without a document goes to `fail` instead of the caller, who can therefore
        // rely on having one. The arrow may name `this` as long as it runs after `super` has
        // returned.
        onSuccessItem: (document, file) => (document ? events.onSuccessItem(document) : this.fail(file)),
      },
    );
  }
}
