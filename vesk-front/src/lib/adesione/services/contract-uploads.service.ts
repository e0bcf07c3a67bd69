import { Injectable, Injector, computed, inject, runInInjectionContext, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, Subject, combineLatest, map, startWith, switchMap, tap } from 'rxjs';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { UploadLogEntry } from '@vesk-common/adesione/models/adesione';
import { UploadSettings } from '@vesk-common/adesione/models/contract-template';
import { UploadRepository } from '@vesk-common/adesione/providers/upload.repository';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { isRefusal } from '@vesk-common/http/http-utils';
import { retryUntilLoaded } from '@vesk-common/http/retry-until-loaded';
import {
  DEFAULT_MAX_FILES,
  DELETIONS,
  UploadErrorCode,
  maxFileSizeText,
  readExtensions,
} from '@vesk-common/uploader/document-uploader';
import { RetryingUploader } from '@vesk-common/uploader/retrying-uploader';
import { $tavrel } from '@vesk-common-root/api';
import { selectExtraModelState, selectStateFn } from '../stores/adesione-store/adesione.selectors';
import { ZelkStageAuthEnsurerService } from './zelk-stage-auth-ensurer.service';

const selectOfferToken = selectStateFn(({ config }) => config?.adesione.token);

export interface FileUploadConfig extends UploadSettings {
  /** The id of the upload element in the template. */
  id: string;
  /** Files are uploaded as soon as they are chosen. */
  autoUpload: true;
}

/** The files of one upload element. An upload continues when the customer goes to another step. */
export class UploadSlot {
  private readonly notices = inject(QorFlagMessage);
  private readonly repository = inject(UploadRepository);
  private readonly stageAuth = inject(ZelkStageAuthEnsurerService);
  private readonly store = inject(Store);

  private readonly offer = this.store.selectSignal(selectOfferToken);
  private readonly stage = this.store.selectSignal(selectExtraModelState);
  private readonly refresh$ = new Subject<void>();

  /** The files on the server. Null until its list is loaded. */
  readonly stored = signal<readonly UploadLogEntry[] | null>(null);
  readonly files = computed(() => this.stored() ?? []);
  /** Before the contract has its stage, the server can't have any files. */
  readonly isLoading = computed(() => Boolean(this.stage().IdStage) && !this.stored());
  readonly deleting = new BusyItems<number>();
  /** Why deletions have failed, by the id of the file. */
  readonly deletionErrors = signal<Readonly<Record<number, string>>>({});
  /** Why some of the files that the customer chose last were refused. */
  readonly refusals = signal<readonly string[]>([]);

  readonly uploader = new RetryingUploader<UploadLogEntry>(
    {
      uploaderId: this.config.id,
      description: this.config.description ?? '',
      fileExtensions: readExtensions(this.config.fileExtensionAllowed),
      maxFileSize: this.config.maxFileSize,
      maxNumFile: this.config.maxNumFile,
      uploadedFilesCount: () => this.files().length,
      uploadUrl$: this.stageAuth
        .ensureStageAuth()
        .pipe(
          map(
            ({ Token }) =>
              $tavrel`v1/retailer/${this.offer()}/upload-zelk/${this.config.id}/send?token=${Token}`,
          ),
        ),
    },
    {
      afterAddingFile: () => this.uploader.upload(),
      onAddingFileFailed: (code, file) =>
        this.refusals.update((refusals) => [...refusals, this.refusalOf(code, file)]),
      onFileChanged: (message) => this.refusals.set([message]),
      onErrorItem: () => {},
      onSuccessItem: (entry) => this.confirm(entry),
      onUploadComplete: () => this.refresh$.next(),
    },
  );
  readonly sending = this.uploader.uploaderAttribute.files;
  readonly isUploading = computed(() => this.sending().length > 0);

  constructor(private readonly config: FileUploadConfig) {}

  /** Keeps `stored` up to date as long as it is subscribed to. */
  followStored(): Observable<unknown> {
    return combineLatest([
      this.store.select(selectOfferToken),
      this.store.select(selectExtraModelState),
      this.refresh$.pipe(startWith(null)),
    ]).pipe(
      switchMap(([offer, { IdStage, Token }]) =>
        offer && IdStage
          ? retryUntilLoaded(this.repository.getUploadList(offer, this.config.id, Token))
          : EMPTY,
      ),
      map((list) => list?.files ?? []),
      tap((files) => {
        this.uploader.forgetArrived(namesOf(this.files()), namesOf(files));
        this.stored.set(files);
      }),
    );
  }

  cancelUpload(): void {
    this.uploader.cancelUpload();
    this.refresh$.next();
  }

  /** Removes a file whose upload has failed. */
  discard(file: File): void {
    this.refusals.set([]);
    this.uploader.discard(file);
  }

  delete({ idUploadLog, userFileName }: UploadLogEntry): void {
    if (this.isUploading()) {
      return;
    }
    this.refusals.set([]);
    const { Token } = this.stage();
    this.deleting
      .run(idUploadLog, () => this.repository.deleteFile(this.offer() ?? '', idUploadLog, Token))
      .subscribe({
        next: () => {
          this.notices.success(`File ${userFileName} cancellato`);
          this.stored.set(this.files().filter((file) => file.idUploadLog !== idUploadLog));
          this.refresh$.next();
        },
        error: (failure) => {
          const reason = isRefusal(failure) ? DELETIONS.NotDeleted : DELETIONS.MaybeDeleted;
          this.deletionErrors.update((reasons) => ({ ...reasons, [idUploadLog]: reason }));
          // The server may have deleted the file although the call failed.
          this.refresh$.next();
        },
      });
  }

  /** If the answer has no entry, the next list contains the file. */
  private confirm(entry: UploadLogEntry | null): void {
    if (entry) {
      this.notices.success(`File ${entry.userFileName} caricato!`);
      this.stored.set([...this.files(), entry]);
    }
  }

  private refusalOf(code: UploadErrorCode, { name }: File): string {
    const { maxFileSize, maxNumFile } = this.config;
    const texts: Record<UploadErrorCode, string> = {
      MaximumFileSizeExceeded: `Il file è troppo grande per poter essere caricato. Seleziona un file non più grande di ${maxFileSizeText(maxFileSize)}.`,
      FileExtensionNotSupported: `L'estensione ${name.slice(name.lastIndexOf('.') + 1).toUpperCase()} non è supportata`,
      MaximumNumberOfFilesExceeded: `Il campo può accettare fino a ${maxNumFile || DEFAULT_MAX_FILES} file.`,
    };
    return texts[code];
  }
}

const namesOf = (files: readonly UploadLogEntry[]) => files.map(({ userFileName }) => userFileName);

/** The uploads of an enrollment, by the ids of their elements. */
@Injectable()
export class ContractUploads {
  private readonly injector = inject(Injector);
  private readonly slots = new Map<string, UploadSlot>();

  slotOf(config: FileUploadConfig): UploadSlot {
    const slot =
      this.slots.get(config.id) ?? runInInjectionContext(this.injector, () => new UploadSlot(config));
    this.slots.set(config.id, slot);
    return slot;
  }
}
