import { Signal, Type, computed, linkedSignal, signal } from '@angular/core';
import {
  Observable,
  catchError,
  defer,
  filter,
  finalize,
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
import { rendererFor } from './ticket-documents-download.control';

/** A document that the server has. */
export interface UploadedDocument {
  /** Unknown until the server has listed it. */
  documentId?: number;
  /** The kind of document that it was uploaded for. */
  uploaderId: number;
  description: string;
}

type ListedDocuments = readonly MotiviReclamoDocumentiLog[] | null | undefined;

/** The documents of an unsent request, stored for the next form of this request. */
export interface UnsentDocuments {
  /** Documents on the server, which doesn't list them while the request is new. */
  uploaded: readonly UploadedDocument[];
  /** The names of files that have to be chosen again, by kind of document. */
  missing: Readonly<Record<string, readonly string[]>>;
}

export interface TicketDocumentsUploadConfig {
  label: string;
  /** The component that draws the control. */
  component: Type<unknown>;
  /** The kinds of documents of the request type. */
  documents: readonly MotiviReclamoDocumenti[] | null | undefined;
  uploadedDocuments: readonly UploadedDocument[];
  /** True if documents can be uploaded although the rest of the request is read-only. */
  ignoreFormReadonly?: boolean;
  /** True if files are uploaded when the request is sent. Otherwise each is uploaded as soon as it is chosen. */
  waitsForRequest?: boolean;
  uploadUrl$(kind: MotiviReclamoDocumenti): Observable<string>;
  /** Emits the value of the header `Authorization`. */
  authTokenFactory(): Observable<string>;
  /** Reads the answer to an upload. Without it, the name of the file describes the document. */
  transform?(reply: never): Omit<UploadedDocument, 'uploaderId'>;
  /** Returns the text for a refused file. */
  textOf(problem: UploadErrorCode, limits: MotiviReclamoDocumenti['documentDefinition']): string | undefined;
  onDownload(document: UploadedDocument): Observable<unknown>;
  onDelete(document: UploadedDocument): Observable<unknown>;
  list(): Observable<ListedDocuments>;
}

type Uploader = RetryingUploader<Omit<UploadedDocument, 'uploaderId'>>;

/** The documents of a request: its value lists those on the server, `waiting` the files that aren't there yet. */
export class TicketDocumentsUploadControl extends QorFormControl<readonly UploadedDocument[]> {
  /** Messages to the customer, by kind of document. */
  readonly messages = signal<Readonly<Record<string, string | undefined>>>({});
  /** Documents that are being downloaded or deleted. */
  readonly busy = new BusyItems<UploadedDocument>();
  /** One for each kind of document that customers see. */
  readonly uploaders = (this.config.documents ?? [])
    .filter(({ documentDefinition, hidden }) => documentDefinition.isUpload && !hidden)
    .map((kind) => this.createUploader(kind));
  /** Files that the server doesn't have, or may not have. */
  readonly waiting = computed(() =>
    [...this.uploaders]
      .sort((one, other) => Number(one.uploaderId) - Number(other.uploaderId))
      .flatMap((uploader) => uploader.waiting().map((file) => ({ uploader, file }))),
  );
  /** Files that the customer deleted after they were sent. When the server has stored one, the app deletes it there. */
  private readonly deletedBeforeAnswer = signal<readonly File[]>([]);
  /** Files, and ids of documents, because each list from the server has new records. */
  private readonly deleted = signal<readonly (File | number | undefined)[]>([]);
  /** The rows on the screen: `value` and `waiting`, with the documents and files that the customer has deleted. */
  readonly documentRows = withDeleted(
    () => this.state().value,
    (document) => this.isDeleted(document),
  );
  readonly waitingRows = withDeleted(this.waiting, ({ file }) => this.isDeleted(file));
  /** What the screen shows of each kind of document. */
  readonly kinds = computed(() => {
    const { touched } = this.state();
    return this.uploaders.map((uploader) => {
      const isOnItsWay = uploader.uploaderAttribute.files().length > 0;
      return {
        uploader,
        documents: this.documentRows().filter(({ uploaderId }) => uploaderId === uploader.uploaderId),
        waiting: this.waitingRows().filter((row) => row.uploader === uploader),
        /** True if the customer has tried to send the request without this required document. */
        isMissing: touched && !this.readonly() && !this.isFilled(uploader) && !isOnItsWay,
        hasRoom: this.find(uploader).length + uploader.waiting().length < uploader.mostFiles,
      };
    });
  });
  /** How many documents are being deleted. */
  private deletions = 0;
  /** The names of files that an earlier form had, by kind of document. */
  private toChooseAgain: UnsentDocuments['missing'] = {};

  constructor(private readonly config: TicketDocumentsUploadConfig) {
    super(config.uploadedDocuments, config.label, rendererFor(config.component), {
      readonly: config.ignoreFormReadonly ? false : undefined,
    });
    const isUploading = () => this.uploaders.some((uploader) => uploader.isUploading);
    this.setValidators([
      () => (this.uploaders.every((uploader) => this.isFilled(uploader)) ? null : { missingUploads: true }),
      () => (this.waiting().length && !config.waitsForRequest ? { uploadingQueue: true } : null),
      () => (isUploading() ? { isUploading: true } : null),
      () => (this.deletions ? { isDeleting: true } : null),
    ]);
  }

  /**
   * Returns the documents for the next form. If that is a new request (`isSame` is false), all have to be chosen again.
   */
  unsentDocuments(isSame = true): UnsentDocuments {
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

  /** Tells the customer which files to choose again, because the device doesn't keep them. */
  restore({ uploaded, missing }: UnsentDocuments, isNew: boolean): void {
    if (isNew) {
      this.setValue(uploaded);
    }
    this.toChooseAgain = missing;
    this.uploaders.forEach(({ uploaderId }) => this.say(Number(uploaderId)));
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

  isDeleted(item: UploadedDocument | File): boolean {
    return this.deleted().includes(item instanceof File ? item : item.documentId);
  }

  isDeletedBeforeAnswer(file: File): boolean {
    return this.deletedBeforeAnswer().includes(file);
  }

  download(document: UploadedDocument): void {
    const { uploaderId } = document;
    this.say(uploaderId);
    this.busy
      .download(document, () => this.config.onDownload(document))
      .subscribe({
        error: () => this.say(uploaderId, 'Il file al momento non è disponibile, riprova più tardi'),
      });
  }

  delete(document: UploadedDocument): void {
    this.say(document.uploaderId);
    this.busy
      .run(document, () => {
        this.countDeletions(1);
        return this.erase(document).pipe(finalize(() => this.countDeletions(-1)));
      })
      .subscribe();
  }

  /** Removes a file that is in `waiting`. */
  discard(uploader: Uploader, file: File): void {
    // The upload may have ended before the screen showed it. The file is a document then, with a bin of its own.
    if (!uploader.waiting().includes(file)) {
      return;
    }
    this.say(Number(uploader.uploaderId));
    if (!this.config.waitsForRequest && uploader.uploaderAttribute.mayArrive(file)) {
      this.deletedBeforeAnswer.update((files) => [...files, file]);
      return;
    }
    uploader.discard(file);
    this.markDeleted(file);
    this.revalidate();
  }

  /** Returns false if a waiting file was changed after the customer chose it. */
  async checkWaiting(): Promise<boolean> {
    const checks = this.waiting().map(({ uploader, file }) => uploader.checkFile(file));
    return (await Promise.all(checks)).every(Boolean);
  }

  /** Uploads all files that wait, and emits true if all have arrived. Files that failed wait for another try. */
  upload(): Observable<boolean> {
    return defer(() => {
      this.uploaders.forEach((uploader) => {
        uploader.uploaderAttribute.add(uploader.failed());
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

  /** Replaces the value with the server's list. Without a list nothing changes. */
  takeList(listed: ListedDocuments): void {
    if (!listed) {
      return;
    }
    const documents = toUploadedDocuments(listed);
    for (const uploader of this.uploaders) {
      uploader.forgetArrived(namesOf(uploader, this.value), namesOf(uploader, documents));
    }
    this.setValue(documents);
  }

  /**
   * Reads the list again after a failed upload or deletion, because the server may have done it all the same. If the
   * documents have changed during the call, the list may lack that change and is read once more.
   */
  private readAgain(): Observable<ListedDocuments> {
    return defer(() => {
      const before = this.value;
      return this.config.list().pipe(
        take(1),
        catchError(() => of(null)),
        switchMap((listed) => {
          if (listed && this.value !== before) {
            return this.readAgain();
          }
          this.takeList(listed);
          return of(listed);
        }),
      );
    });
  }

  private countDeletions(change: number): void {
    this.deletions += change;
    this.revalidate();
  }

  private erase(document: UploadedDocument): Observable<unknown> {
    const isOther = ({ documentId }: UploadedDocument) => documentId !== document.documentId;
    return this.config.onDelete(document).pipe(
      take(1),
      // The server doesn't have the document any more: an earlier try has deleted it, and its answer was lost.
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
      tap(() => this.value.every(isOther) && this.markDeleted(document.documentId)),
    );
  }

  private markDeleted(item: File | number | undefined): void {
    this.deleted.update((deleted) => [...deleted, item]);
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
        description: kind.descrizione ?? '',
        required: kind.obbligatorio,
        fileExtensions: readExtensions(documentDefinition.fileExtensionAllowed),
        maxFileSize: documentDefinition.maxFileSize ?? undefined,
        maxNumFile: documentDefinition.maxNumFile ?? undefined,
        uploadUrl$: uploadUrl$(kind),
        uploadedFilesCount: () => this.find(uploader).length,
        responseTransformer: transform,
      },
      {
        afterAddingFile: (file, isRetry) => {
          if (!isRetry) {
            this.removeName(uploaderId, file.name);
          }
          this.say(uploaderId);
          this.markAsDirty();
          this.revalidate();
          if (!waitsForRequest) {
            this.send(uploader);
          }
        },
        onAddingFileFailed: (code) => this.say(uploaderId, this.config.textOf(code, documentDefinition)),
        onFileChanged: (message) => this.say(uploaderId, message),
        onSuccessItem: (reply, file) => {
          const document = transform ? reply : { description: file.name };
          if (document) {
            const uploaded = { ...document, uploaderId };
            this.setValue([...this.value, uploaded]);
            if (this.isDeletedBeforeAnswer(file)) {
              this.delete(uploaded);
            }
          } else {
            uploader.fail(file);
          }
        },
        onErrorItem: (file) => {
          // The server may have the file although its upload failed, so the row shows the failure, not "Eliminato".
          this.deletedBeforeAnswer.update((files) => files.filter((one) => one !== file));
          this.revalidate();
        },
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

  /** Removes one name from the files to choose again: `chosen`, or the first one because a new photo has a new name. */
  private removeName(uploaderId: number, chosen: string): void {
    const names = this.toChooseAgain[uploaderId] ?? [];
    const removed = Math.max(names.indexOf(chosen), 0);
    this.toChooseAgain = {
      ...this.toChooseAgain,
      [uploaderId]: names.filter((_, index) => index !== removed),
    };
  }

  /** Without a `text`, the message names the files to choose again. */
  private say(uploaderId: number, text?: string): void {
    const names = this.toChooseAgain[uploaderId] ?? [];
    const reminder = names.length ? `Da scegliere di nuovo: ${names.join(', ')}` : undefined;
    this.messages.update((messages) => ({ ...messages, [uploaderId]: text ?? reminder }));
  }
}

/**
 * Adds the deleted items of a list in their old places. Their rows stay on the screen, so that no other button moves to
 * where the customer has just pressed, such as the one that sends the request.
 */
function withDeleted<T>(listed: () => readonly T[], isDeleted: (item: T) => boolean): Signal<readonly T[]> {
  return linkedSignal<readonly T[], readonly T[]>({
    source: listed,
    computation: (current, previous) => {
      const items = [...current];
      previous?.value.forEach((item, index) => isDeleted(item) && items.splice(index, 0, item));
      return items;
    },
  });
}

function namesOf({ uploaderId }: Uploader, documents: readonly UploadedDocument[]): string[] {
  return documents
    .filter((document) => document.uploaderId === uploaderId)
    .map(({ description }) => description);
}

export function toUploadedDocuments(listed: ListedDocuments): UploadedDocument[] {
  return (listed ?? []).map(
    ({ idMotiviReclamoDocumenti, documentDefinitionLogId, documentDefinitionLog }) => ({
      documentId: documentDefinitionLogId ?? documentDefinitionLog.documentDefinitionLogId,
      uploaderId: idMotiviReclamoDocumenti,
      description: documentDefinitionLog.userDocumentName,
    }),
  );
}
