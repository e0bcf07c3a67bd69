import type { HttpErrorResponse } from '@angular/common/http';
import { Type, computed, signal } from '@angular/core';
import { Observable, ReplaySubject, defer, filter, map, startWith, take, takeUntil } from 'rxjs';
import { QorFormControl } from '@qor/forms/form-control';
import { isRefusal } from '@vesk-common/http/http-utils';
import { MotiviReclamoDocumenti } from '@vesk-common/ticketing/models/motivi-reclamo';
import { MotiviReclamoDocumentiLog } from '@vesk-common/ticketing/models/reclamo';
import { UploadErrorCode, readExtensions } from '@vesk-common/uploader/document-uploader';
import { RetryingUploader } from '@vesk-common/uploader/retrying-uploader';
import { BusyItems } from '@vesk-common/utils/busy-items';
import { drawnBy } from './ticket-documents-download.control';

/** A document that the server has. */
export interface UploadedDocument {
  /** Unknown until the server has listed it. */
  documentId?: number;
  /** The kind of document that it was uploaded for. */
  uploaderId: number;
  description: string;
}

/** Those of a request, as the server lists them. */
type ListedPapers = readonly MotiviReclamoDocumentiLog[] | null | undefined;

export interface LeftPapers {
  uploaded: readonly UploadedDocument[];
  /** Those that the server doesn't have, or not for sure, by kind of document. */
  files: Readonly<Record<string, readonly File[]>>;
}

/** Why a file isn't taken, or a document may still be there. */
export type DocumentProblem = UploadErrorCode | 'NotDeleted' | 'MaybeDeleted';

export interface TicketDocumentsUploadConfig {
  label: string;
  /** Draws it. */
  component: Type<unknown>;
  /** Those of the request type. */
  documents: readonly MotiviReclamoDocumenti[] | null | undefined;
  uploadedDocuments: readonly UploadedDocument[];
  /** It stays open in a request that can only be read. */
  ignoreFormReadonly?: boolean;
  /** The files go with the request, and not each as soon as it is chosen. */
  waitsForRequest?: boolean;
  uploadUrl$(kind: MotiviReclamoDocumenti): Observable<string>;
  /** What the header `Authorization` holds. */
  authTokenFactory(): Observable<string>;
  /** Reads what the server says of a file that it took, if that tells anything. */
  transform?(reply: never): Omit<UploadedDocument, 'uploaderId'>;
  textOf(problem: DocumentProblem, limits: MotiviReclamoDocumenti['documentDefinition']): string | undefined;
  onDownload(document: UploadedDocument): Observable<unknown>;
  onDelete(document: UploadedDocument): Observable<unknown>;
}

type Uploader = RetryingUploader<Omit<UploadedDocument, 'uploaderId'>>;

/**
 * Holds the papers that the server has of a request, and those on their way there, also while nobody looks: who comes
 * back to the form finds here how far they are.
 */
export class TicketDocumentsUploadControl extends QorFormControl<readonly UploadedDocument[]> {
  /** What went wrong, by kind of document. */
  readonly messages = signal<Readonly<Record<string, string | undefined>>>({});
  /** On their way to the customer, or being deleted. */
  readonly busy = new BusyItems<UploadedDocument>();
  /** One for each kind of document that customers see. */
  readonly uploaders = (this.config.documents ?? [])
    .filter(({ documentDefinition, hidden }) => documentDefinition.isUpload && !hidden)
    .map((kind) => this.createUploader(kind));
  /** The files that the server doesn't have, or not for sure. */
  readonly waiting = computed(() =>
    [...this.uploaders]
      .sort((one, other) => Number(one.uploaderId) - Number(other.uploaderId))
      .flatMap((uploader) => uploader.waiting().map((file) => ({ uploader, file }))),
  );
  /** How each kind of document stands. */
  readonly kinds = computed(() => {
    this.checked();
    return this.uploaders.map((uploader) => {
      const documents = this.find(uploader);
      const isOnItsWay = uploader.uploaderAttribute.files().length > 0;
      return {
        uploader,
        documents,
        /** The customer has tried to go on without one. */
        isMissing: this.touched && !this.readonly() && !this.isFilled(uploader) && !isOnItsWay,
        hasRoom: documents.length + uploader.waiting().length < uploader.mostFiles,
      };
    });
  });
  private readonly stopped = new ReplaySubject<void>(1);

  constructor(private readonly config: TicketDocumentsUploadConfig) {
    super(config.uploadedDocuments, config.label, drawnBy(config.component), {
      readonly: config.ignoreFormReadonly ? false : undefined,
    });
    const isUploading = () => this.uploaders.some((uploader) => uploader.isUploading);
    this.setValidators([
      () => (this.uploaders.every((uploader) => this.isFilled(uploader)) ? null : { missingUploads: true }),
      () => (this.waiting().length && !config.waitsForRequest ? { uploadingQueue: true } : null),
      () => (isUploading() ? { isUploading: true } : null),
    ]);
  }

  /** For the next form of the same request. */
  get left(): LeftPapers {
    const files = this.uploaders.map(({ uploaderId, waiting }) => [uploaderId, waiting()]);
    return { uploaded: this.value, files: Object.fromEntries(files) };
  }

  /** What an earlier form has left. Its files may have been on their way when the page ended. */
  restore({ uploaded, files }: LeftPapers, listed: ListedPapers): void {
    this.setValue(uploaded);
    this.uploaders.forEach(({ uploaderId, failed }) => failed.set(files[uploaderId] ?? []));
    this.takeList(listed);
    if (!this.config.waitsForRequest) {
      this.uploaders.forEach((uploader) => uploader.failed().forEach((file) => uploader.retry(file)));
    }
    this.revalidate();
  }

  find({ uploaderId }: Uploader): UploadedDocument[] {
    return this.value.filter((document) => document.uploaderId === uploaderId);
  }

  kindOf({ uploaderId }: Pick<UploadedDocument, 'uploaderId'>): MotiviReclamoDocumenti | undefined {
    return this.config.documents?.find((kind) => kind.idMotiviReclamoDocumenti === uploaderId);
  }

  isFilled(uploader: Uploader): boolean {
    const waiting = this.config.waitsForRequest ? uploader.waiting() : [];
    return !uploader.required || this.find(uploader).length + waiting.length > 0;
  }

  download(document: UploadedDocument): void {
    this.busy.download(document, () => this.config.onDownload(document)).subscribe();
  }

  delete(document: UploadedDocument): void {
    const { uploaderId } = document;
    this.say(uploaderId);
    this.busy
      .run(document, () => this.config.onDelete(document).pipe(take(1)))
      .subscribe({
        next: () => this.drop(document),
        error: ({ status }: HttpErrorResponse) =>
          // An earlier try may have deleted it, though its answer was lost.
          status === 404
            ? this.drop(document)
            : this.say(uploaderId, isRefusal({ status }) ? 'NotDeleted' : 'MaybeDeleted'),
      });
  }

  /** Takes away a file that the server doesn't have, also while it is on its way. */
  discard(uploader: Uploader, file: File): void {
    uploader.discard(file);
    this.say(Number(uploader.uploaderId));
    this.revalidate();
  }

  /** Sends all that waits, and tells whether it has arrived. What has not waits for another try. */
  upload(): Observable<boolean> {
    return defer(() => {
      this.uploaders.forEach((uploader) => {
        uploader.failed().forEach((file) => uploader.retry(file));
        this.send(uploader);
      });
      return this.statusChanges.pipe(startWith(null));
    }).pipe(
      filter(() => this.uploaders.every(({ uploaderAttribute }) => !uploaderAttribute.files().length)),
      take(1),
      map(() => !this.waiting().length),
      takeUntil(this.stopped),
    );
  }

  /** Nothing goes up any more. */
  endUploads(): void {
    this.stopped.next();
    this.uploaders.forEach(({ uploaderAttribute }) => uploaderAttribute.stop());
  }

  /** What waits may be there already: another page has had the same files. */
  doubtWaiting(): void {
    this.uploaders.filter(({ isUploading }) => !isUploading).forEach((uploader) => uploader.giveUp());
  }

  /** As the server has them, with any file whose answer was lost. Where it lists none, nothing changes. */
  takeList(listed: ListedPapers): void {
    if (!listed) {
      return;
    }
    const documents = toUploadedDocuments(listed);
    const known = this.value.map(({ documentId }) => documentId);
    const arrived = documents.filter(({ documentId }) => !known.includes(documentId));
    this.uploaders.forEach((uploader) =>
      uploader.forgetArrived(
        arrived
          .filter(({ uploaderId }) => uploaderId === uploader.uploaderId)
          .map(({ description }) => description),
      ),
    );
    this.setValue(documents);
  }

  private drop(document: UploadedDocument): void {
    this.setValue(this.value.filter((one) => one !== document));
  }

  private send(uploader: Uploader): void {
    this.config
      .authTokenFactory()
      .pipe(take(1))
      .subscribe({
        next: (authToken) => uploader.upload(authToken),
        error: () => uploader.giveUp(),
      });
  }

  private createUploader(kind: MotiviReclamoDocumenti): Uploader {
    const { transform, uploadUrl$, waitsForRequest } = this.config;
    const { idMotiviReclamoDocumenti: uploaderId, documentDefinition } = kind;
    const uploader: Uploader = new RetryingUploader(
      {
        uploaderId,
        description: kind.descrizione,
        required: kind.obbligatorio,
        fileExtensions: readExtensions(documentDefinition.fileExtensionAllowed),
        maxFileSize: documentDefinition.maxFileSize ?? undefined,
        maxNumFile: documentDefinition.maxNumFile ?? undefined,
        uploadUrl$: uploadUrl$(kind),
        uploadedFilesCount: () => this.find(uploader).length,
        responseTransformer: transform,
      },
      {
        afterAddingFile: () => {
          this.say(uploaderId);
          this.markAsDirty();
          this.revalidate();
          if (!waitsForRequest) {
            this.send(uploader);
          }
        },
        onAddingFileFailed: (code) => this.say(uploaderId, code),
        onSuccessItem: (reply, file) => {
          const document = transform ? reply : { description: file.name };
          if (document) {
            this.setValue([...this.value, { ...document, uploaderId }]);
          } else {
            uploader.fail(file);
          }
        },
        onErrorItem: () => this.revalidate(),
        onUploadComplete: () => this.revalidate(),
      },
    );
    return uploader;
  }

  private say(uploaderId: number, problem?: DocumentProblem): void {
    const kind = this.kindOf({ uploaderId });
    const text = problem && kind && this.config.textOf(problem, kind.documentDefinition);
    this.messages.update((messages) => ({ ...messages, [uploaderId]: text }));
  }
}

export function toUploadedDocuments(listed: ListedPapers): UploadedDocument[] {
  return (listed ?? []).map(
    ({ idMotiviReclamoDocumenti, documentDefinitionLogId, documentDefinitionLog }) => ({
      documentId: documentDefinitionLogId ?? documentDefinitionLog.documentDefinitionLogId,
      uploaderId: idMotiviReclamoDocumenti,
      description: documentDefinitionLog.userDocumentName,
    }),
  );
}
