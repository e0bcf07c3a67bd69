import { Type, computed, signal } from '@angular/core';
import {
  Observable,
  catchError,
  defer,
  filter,
  map,
  of,
  startWith,
  switchMap,
  take,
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

/** The papers of a request, as the server lists them. */
type ListedPapers = readonly MotiviReclamoDocumentiLog[] | null | undefined;

/** The papers of an unsent request, as they are kept for its next form. */
export interface KeptPapers {
  /** Those that the server has. It doesn't list them while the request is new. */
  uploaded: readonly UploadedDocument[];
  /** The names of files that have to be chosen again, by kind of document. */
  missing: Readonly<Record<string, readonly string[]>>;
}

export interface TicketDocumentsUploadConfig {
  label: string;
  /** Draws it. */
  component: Type<unknown>;
  /** Those of the request type. */
  documents: readonly MotiviReclamoDocumenti[] | null | undefined;
  uploadedDocuments: readonly UploadedDocument[];
  /** Papers can be sent although the rest of the request is read-only. */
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

/** Holds the papers that the server has of a request, and the files on their way there. */
export class TicketDocumentsUploadControl extends QorFormControl<readonly UploadedDocument[]> {
  /** What went wrong, by kind of document. */
  readonly messages = signal<Readonly<Record<string, string | undefined>>>({});
  /** Documents that are being downloaded or deleted. */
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
  /** The names of files that an earlier form had, by kind of document. */
  private toChooseAgain: KeptPapers['missing'] = {};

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

  /** For the next form of the same request. A new request with the same words needs all papers again. */
  kept(isSame = true): KeptPapers {
    const missing = this.uploaders.map((uploader) => {
      const names = [
        ...uploader.waiting().map(({ name }) => name),
        ...(this.toChooseAgain[uploader.uploaderId] ?? []),
      ];
      const uploaded = namesOf(uploader, this.value);
      return [uploader.uploaderId, isSame ? names : [...uploaded, ...names]];
    });
    return { uploaded: isSame ? this.value : [], missing: Object.fromEntries(missing) };
  }

  /** Names the files that have to be chosen again, because the device doesn't keep them. */
  restore({ uploaded, missing }: KeptPapers, isNew: boolean): void {
    if (isNew) {
      this.setValue(uploaded);
    }
    this.toChooseAgain = missing;
    Object.entries(missing)
      .filter(([, names]) => names.length)
      .forEach(([uploaderId, names]) =>
        this.say(Number(uploaderId), `Da scegliere di nuovo: ${names.join(', ')}`),
      );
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
    this.say(document.uploaderId);
    this.busy.run(document, () => this.erase(document)).subscribe();
  }

  /** Removes a file that is in `waiting`. */
  discard(uploader: Uploader, file: File): void {
    uploader.discard(file);
    this.say(Number(uploader.uploaderId));
    this.revalidate();
  }

  /** Uploads all files that wait, and emits whether all have arrived. The others wait for another try. */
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
      switchMap(() => this.readAgain()),
      map(() => !this.waiting().length),
    );
  }

  /** Stops all uploads. */
  endUploads(): void {
    this.uploaders.forEach(({ uploaderAttribute }) => uploaderAttribute.stop());
  }

  /** Takes the papers as the server lists them. Without a list nothing changes. */
  takeList(listed: ListedPapers): void {
    if (!listed) {
      return;
    }
    const documents = toUploadedDocuments(listed);
    for (const uploader of this.uploaders) {
      uploader.forgetArrived(namesOf(uploader, this.value), namesOf(uploader, documents));
    }
    this.setValue(documents);
  }

  /** Call it after a failed upload or deletion, because the server may have done it all the same. */
  private readAgain(): Observable<ListedPapers> {
    return defer(() => this.config.list()).pipe(
      take(1),
      catchError(() => of(null)),
      tap((listed) => this.takeList(listed)),
    );
  }

  private erase(document: UploadedDocument): Observable<unknown> {
    const isOther = ({ documentId }: UploadedDocument) => documentId !== document.documentId;
    return this.config.onDelete(document).pipe(
      take(1),
      // An earlier try may have deleted it, though its answer was lost.
      catchError((failure) => (failure.status === 404 ? of(null) : throwError(() => failure))),
      tap(() => this.setValue(this.value.filter(isOther))),
      catchError((failure) =>
        this.readAgain().pipe(
          tap((listed) => {
            if (!this.value.every(isOther)) {
              const isKnown = listed || isRefusal(failure);
              this.say(document.uploaderId, isKnown ? DELETIONS.NotDeleted : DELETIONS.MaybeDeleted);
            }
          }),
        ),
      ),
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
          this.toChooseAgain = { ...this.toChooseAgain, [uploaderId]: [] };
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
        onUploadComplete: () => {
          this.revalidate();
          if (!waitsForRequest && uploader.failed().length) {
            this.readAgain().subscribe(() => this.revalidate());
          }
        },
      },
    );
    return uploader;
  }

  private say(uploaderId: number, text?: string): void {
    this.messages.update((messages) => ({ ...messages, [uploaderId]: text }));
  }
}

function namesOf({ uploaderId }: Uploader, documents: readonly UploadedDocument[]): string[] {
  return documents
    .filter((document) => document.uploaderId === uploaderId)
    .map(({ description }) => description);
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
