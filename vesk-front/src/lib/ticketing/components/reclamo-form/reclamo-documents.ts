import { computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  EMPTY,
  Observable,
  ReplaySubject,
  Subject,
  catchError,
  finalize,
  forkJoin,
  map,
  of,
  switchMap,
  takeUntil,
} from 'rxjs';
import { isRefusal } from '@vesk-common/http/http-utils';
import { MotiviReclamoDocumenti } from '@vesk-common/ticketing/models/motivi-reclamo';
import { MotiviReclamoDocumentiLog, ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { DEFAULT_MAX_FILES } from '@vesk-common/uploader/document-uploader';
import { uploadAuthorization } from '@vesk-common/uploader/upload-authorization';
import { UploadQueue, UploadTarget } from '@vesk-common/uploader/upload-queue';
import { AuthHttpService } from '@vesk-common/utils/auth-http.service';
import { DownloadFileService } from '@vesk-common/utils/download-file.service';
import { ReclamoFormConfig } from '../../models/reclamo-form.models';
import { ReclamiService } from '../../services/reclami.service';
import { UnsentRequest } from '../../services/unsent-requests.service';

const REFUSALS: Readonly<Record<string, string>> = {
  fileSize: "Il file che hai selezionato e' troppo grande.",
  fileExtensionsAllowedFilter: "Il formato del file che hai selezionato non e' valido.",
};

/** The documents of one request: those to read, those that the server has, and those that wait to be sent. */
export class ReclamoDocuments {
  private readonly reclami = inject(ReclamiService);
  private readonly http = inject(AuthHttpService);
  private readonly downloads = inject(DownloadFileService);

  private readonly kinds =
    this.config.motiviReclamoConfigResource.motiviReclamoConfig.motiviReclamoDocumenti ?? [];
  readonly toRead = this.kinds.filter(({ documentDefinition }) => !documentDefinition.isUpload);
  readonly toUpload = this.kinds.filter(
    ({ documentDefinition, hidden }) => documentDefinition.isUpload && !hidden,
  );

  readonly stored = signal(
    this.config.motiviReclamoDocumentiLog ?? this.left?.stored?.motiviReclamoDocumentiLog ?? [],
  );
  /** What the customer may see of them. */
  readonly uploaded = computed(() => this.stored().filter((log) => !this.kindOf(log)?.hidden));

  /** Nobody knows whether they have arrived. */
  private readonly lost = new Set<File>();
  private readonly refusals = signal<Readonly<Record<number, string | undefined>>>({});
  private readonly read = signal<ReadonlySet<number>>(new Set());
  /** The latest attempt to send was refused for a document that was not read, or for one that is missing. */
  readonly lacksReading = signal(false);
  readonly lacksUpload = signal(false);

  /** By kind of document. */
  private readonly queues = new Map(
    [...this.toUpload]
      .sort((one, other) => one.idMotiviReclamoDocumenti - other.idMotiviReclamoDocumenti)
      .map((kind) => [kind.idMotiviReclamoDocumenti, this.openQueue(kind)]),
  );
  readonly waiting = computed(() =>
    [...this.queues.values()].flatMap((queue) => queue.files().map((file) => ({ queue, file }))),
  );
  /** The same, by kind of document. */
  readonly files = computed(() =>
    Object.fromEntries([...this.queues].map(([id, queue]) => [id, queue.files()])),
  );

  private readonly changes = new Subject<number>();
  private readonly stopped = new ReplaySubject<void>(1);

  constructor(
    private readonly config: ReclamoFormConfig,
    /** Also one that is only reserved. */
    private readonly idReclamo: () => number | null,
    /** What an earlier form has left. */
    private readonly left: UnsentRequest<ReclamoResourceWithConfig> | undefined,
  ) {
    this.changes
      .pipe(
        switchMap((idReclamo) => this.reclami.getReclamo(idReclamo).pipe(catchError(() => EMPTY))),
        takeUntilDestroyed(),
      )
      .subscribe((reclamo) => reclamo && this.takeList(reclamo.motiviReclamoDocumentiLog ?? []));
  }

  /** As the server has it, with any file whose answer was lost. */
  takeList(logs: MotiviReclamoDocumentiLog[]): void {
    const known = new Set(this.stored().map(idOf));
    const arrived = logs.filter((log) => !known.has(idOf(log)));
    for (const [id, queue] of this.queues) {
      const hasArrived = ({ name }: File) =>
        arrived.some(
          ({ idMotiviReclamoDocumenti, documentDefinitionLog }) =>
            idMotiviReclamoDocumenti === id && documentDefinitionLog.userDocumentName === name,
        );
      queue
        .files()
        .filter((file) => this.lost.has(file) && hasArrived(file))
        .forEach((file) => queue.remove(file));
    }
    this.stored.set(logs);
  }

  /** Another tab has the same files, and may have sent them. */
  doubtWaiting(): void {
    this.waiting().forEach(({ file }) => this.lost.add(file));
  }

  checkReading(): boolean {
    this.lacksReading.set(this.toRead.some((document) => document.obbligatorio && !this.isRead(document)));
    return !this.lacksReading();
  }

  checkUploads(): boolean {
    this.lacksUpload.set(this.toUpload.some((kind) => kind.obbligatorio && !this.count(kind)));
    return !this.lacksUpload();
  }

  isRead({ idMotiviReclamoDocumenti }: MotiviReclamoDocumenti): boolean {
    return this.read().has(idMotiviReclamoDocumenti);
  }

  isMissing(kind: MotiviReclamoDocumenti): boolean {
    return Boolean(kind.obbligatorio) && this.lacksUpload() && !this.count(kind);
  }

  canAdd(kind: MotiviReclamoDocumenti): boolean {
    return this.count(kind) < (kind.documentDefinition.maxNumFile || DEFAULT_MAX_FILES);
  }

  queueOf({ idMotiviReclamoDocumenti }: MotiviReclamoDocumenti): UploadQueue {
    return this.queues.get(idMotiviReclamoDocumenti)!;
  }

  refusalOf({ idMotiviReclamoDocumenti }: MotiviReclamoDocumenti): string | undefined {
    return this.refusals()[idMotiviReclamoDocumenti];
  }

  kindOf({ idMotiviReclamoDocumenti }: MotiviReclamoDocumentiLog): MotiviReclamoDocumenti | undefined {
    return this.kinds.find((kind) => kind.idMotiviReclamoDocumenti === idMotiviReclamoDocumenti);
  }

  /** One to read counts as read from the tap on. */
  download(id: number, documentDefinitionLogId?: number): void {
    this.read.update((read) => new Set([...read, id]));
    this.downloads.downloadFile(
      this.reclami.getDownloadTokenUrl(id, this.idReclamo(), documentDefinitionLogId),
      null,
      ({ access_token }) => this.reclami.getDownloadUrl(access_token),
    );
  }

  remove(id: number, documentDefinitionLogId: number): void {
    const idReclamo = this.idReclamo() ?? 0;
    this.reclami
      .delTicketDocumentUpload(id, idReclamo, documentDefinitionLogId)
      .pipe(
        catchError(() => EMPTY),
        finalize(() => this.changes.next(idReclamo)),
      )
      .subscribe();
  }

  /** Tells whether all files have arrived. One that could not be sent waits for another try. */
  upload(idReclamo: number): Observable<boolean> {
    const queues = [...this.queues].filter(([, queue]) => queue.files().length);
    if (!queues.length) {
      return of(true);
    }
    return uploadAuthorization(this.http).pipe(
      switchMap((authToken) =>
        forkJoin(
          queues.map(([id, queue]) =>
            sendAll(queue, { url: this.reclami.getUploadUrl(id, idReclamo), authToken }),
          ),
        ),
      ),
      map(() => {
        this.changes.next(idReclamo);
        return !this.waiting().length;
      }),
      takeUntil(this.stopped),
    );
  }

  /** Nothing goes up any more. */
  stop(): void {
    this.stopped.next();
    this.queues.forEach((queue) => queue.stop());
  }

  private count({ idMotiviReclamoDocumenti: id }: MotiviReclamoDocumenti): number {
    const stored = this.stored().filter((log) => log.idMotiviReclamoDocumenti === id);
    return stored.length + (this.queues.get(id)?.files().length ?? 0);
  }

  private openQueue(kind: MotiviReclamoDocumenti): UploadQueue {
    const id = kind.idMotiviReclamoDocumenti;
    const refuse = (text?: string) => this.refusals.update((refusals) => ({ ...refusals, [id]: text }));
    const queue = this.reclami.getFileUploader(kind);
    const left = this.left?.files[id] ?? [];
    queue.add(left);
    // They may have been on their way when the page ended.
    left.forEach((file) => this.lost.add(file));
    queue.events = {
      onFileAdded: () => refuse(),
      onFileRefused: (_, check) => refuse(REFUSALS[check]),
      onError: (file, _reply, status) => isRefusal({ status }) || this.lost.add(file),
      // It counts even if the list can't be read again.
      onSuccess: ({ name }) =>
        this.stored.update((logs) => [
          ...logs,
          { idMotiviReclamoDocumenti: id, documentDefinitionLog: { userDocumentName: name } },
        ]),
    };
    return queue;
  }
}

const idOf = ({ documentDefinitionLog }: MotiviReclamoDocumentiLog) =>
  documentDefinitionLog.documentDefinitionLogId;

function sendAll(queue: UploadQueue, target: UploadTarget): Observable<void> {
  return new Observable((subscriber) => {
    queue.events.onComplete = () => {
      subscriber.next();
      subscriber.complete();
    };
    queue.upload(of(target));
  });
}
