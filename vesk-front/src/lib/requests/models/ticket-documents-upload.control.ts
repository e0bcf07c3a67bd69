import { Type, computed, signal } from '@angular/core';
import {
  Observable,
  ReplaySubject,
  catchError,
  concat,
  defer,
  endWith,
  filter,
  ignoreElements,
  map,
  of,
  startWith,
  switchMap,
  take,
  takeUntil,
  tap,
  throwError,
} from 'rxjs';
import { QorFormControl } from '@qor/forms/form-control';
import { isRefusal } from '@vesk-common/http/http-utils';
import { MotiviReclamoDocumenti } from '@vesk-common/ticketing/models/motivi-reclamo';
import { MotiviReclamoDocumentiLog } from '@vesk-common/ticketing/models/reclamo';
import { DELETIONS, UploadErrorCode, readExtensions } from '@vesk-common/uploader/document-uploader';
import { RetryingUploader } from '@vesk-common/uploader/retrying-uploader';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { drawnBy } from './ticket-documents-download.control';

/** A document that the server has. */
export interface UploadedDocument {
  /** Unknown until the server has listed it. */
  documentId?: number;
  /** The kind of document that it was uploaded for. */
  uploaderId: number;
  description: string;
}

/** What has to be done before a request is sent: a file to bring there, or a document to take away. */
export type WaitingPaper = { file: File } | UploadedDocument;

/** Those of a request, as the server lists them. */
type ListedPapers = readonly MotiviReclamoDocumentiLog[] | null | undefined;

/** What a form leaves to the next one of the same request. */
export interface LeftPapers {
  uploaded: readonly UploadedDocument[];
  /**
   * Those that the server may have and the customer doesn't want: deleted, taken away or sent again before the answer
   * came.
   */
  unwanted?: readonly UploadedDocument[];
  /** Those that the server doesn't have, or not for sure, by kind of document. */
  files: Readonly<Record<string, readonly File[]>>;
}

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
  /** Why a file isn't taken. */
  textOf(problem: UploadErrorCode, limits: MotiviReclamoDocumenti['documentDefinition']): string | undefined;
  onDownload(document: UploadedDocument): Observable<unknown>;
  onDelete(document: UploadedDocument): Observable<unknown>;
  list(): Observable<ListedPapers>;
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
  /** The request isn't sent while the server may have one of these. */
  private readonly unwanted = signal<readonly UploadedDocument[]>([]);
  readonly unsettled = computed((): WaitingPaper[] => [...this.waiting(), ...this.unwanted()]);
  /** How each kind of document stands. */
  readonly kinds = computed(() => {
    const { touched } = this.state();
    return this.uploaders.map((uploader) => {
      const documents = this.find(uploader);
      const isOnItsWay = uploader.uploaderAttribute.files().length > 0;
      return {
        uploader,
        documents,
        /** The customer has tried to go on without one. */
        isMissing: touched && !this.readonly() && !this.isFilled(uploader) && !isOnItsWay,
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
    return { uploaded: this.wanted, unwanted: this.unwanted(), files: Object.fromEntries(files) };
  }

  /** What an earlier form has left. Its files may have been on their way when the page ended. */
  restore({ uploaded, unwanted = [], files }: LeftPapers, listed: ListedPapers): void {
    this.unwanted.set(unwanted);
    this.setValue(uploaded);
    this.uploaders.forEach(({ uploaderId, failed }) => failed.set(files[uploaderId] ?? []));
    this.takeList(listed);
    if (!this.config.waitsForRequest) {
      this.waiting().forEach(({ uploader, file }) => this.sendAgain(uploader, file));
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
    const isThere = this.wanted.some(({ uploaderId }) => uploaderId === uploader.uploaderId);
    return !uploader.required || isThere || waiting.length > 0;
  }

  download(document: UploadedDocument): void {
    this.busy.download(document, () => this.config.onDownload(document)).subscribe();
  }

  delete(document: UploadedDocument): void {
    const { uploaderId } = document;
    this.say(uploaderId);
    this.busy.run(document, () => this.erase(document)).subscribe({ error: () => {} });
  }

  /** Of a file that may have arrived, the server keeps one copy. */
  sendAgain(uploader: Uploader, file: File): void {
    this.disown(uploader, file);
    uploader.retry(file);
  }

  /** Takes away a file that the server doesn't have, or not for sure. */
  discard(uploader: Uploader, file: File): void {
    this.disown(uploader, file);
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
      switchMap(() => (this.unsettled().length ? this.settle() : of(true))),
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

  /** As the server has them: each that isn't known yet is one whose answer was lost. Without a list nothing changes. */
  takeList(listed: ListedPapers): void {
    if (!listed) {
      return;
    }
    const documents = toUploadedDocuments(listed);
    const known = [...this.value, ...this.unwanted()].map(({ documentId }) => documentId);
    const arrived = documents.filter(({ documentId }) => !known.includes(documentId));
    // Phones give all photos one name: each paper answers for one file.
    const claim = ({ uploaderId, description }: UploadedDocument) => {
      const at = arrived.findIndex((one) => one.uploaderId === uploaderId && one.description === description);
      return at < 0 ? [] : arrived.splice(at, 1);
    };
    this.wanted.filter(({ documentId }) => !documentId).forEach(claim);
    const unwanted = this.unwanted().flatMap((document) =>
      document.documentId
        ? documents.filter(({ documentId }) => documentId === document.documentId)
        : claim(document),
    );
    this.uploaders.forEach((uploader) =>
      uploader.forgetArrived(
        arrived
          .filter(({ uploaderId }) => uploaderId === uploader.uploaderId)
          .map(({ description }) => description),
      ),
    );
    this.unwanted.set(unwanted);
    this.setValue(documents.filter((document) => !unwanted.includes(document)));
  }

  private get wanted(): UploadedDocument[] {
    return this.value.filter((document) => !this.unwanted().includes(document));
  }

  /** One that was on its way may have arrived. */
  private disown({ uploaderId, isUploading, failed }: Uploader, file: File): void {
    if (isUploading || failed().includes(file)) {
      const copy = { uploaderId: Number(uploaderId), description: file.name };
      this.unwanted.update((unwanted) => [...unwanted, copy]);
    }
  }

  /** Reads what the server has, and deletes there what nobody wants. Tells whether all is as the customer left it. */
  private settle(): Observable<boolean> {
    return defer(() => this.config.list()).pipe(
      take(1),
      tap((listed) => this.takeList(listed ?? [])),
      switchMap(() => concat(...this.unwanted().map((document) => this.erase(document)))),
      ignoreElements(),
      endWith(true),
      catchError(() => of(false)),
      map((isDone) => isDone && !this.unsettled().length),
    );
  }

  private erase(document: UploadedDocument): Observable<unknown> {
    const others = (documents: readonly UploadedDocument[]) => documents.filter((one) => one !== document);
    return this.config.onDelete(document).pipe(
      take(1),
      // An earlier try may have deleted it, though its answer was lost.
      catchError((failure) => (failure.status === 404 ? of(null) : throwError(() => failure))),
      tap({
        next: () => {
          this.unwanted.update(others);
          this.setValue(others(this.value));
        },
        error: (failure) => {
          const isRefused = isRefusal(failure);
          this.say(document.uploaderId, isRefused ? DELETIONS.NotDeleted : DELETIONS.MaybeDeleted);
          this.unwanted.update((unwanted) => [...others(unwanted), ...(isRefused ? [] : [document])]);
          this.setValue(this.value.includes(document) ? this.value : [...this.value, document]);
        },
      }),
    );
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
        onAddingFileFailed: (code) => this.say(uploaderId, this.config.textOf(code, documentDefinition)),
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

  private say(uploaderId: number, text?: string): void {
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
