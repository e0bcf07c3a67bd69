import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  effect,
  inject,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, Subject, combineLatest, map, startWith, switchMap } from 'rxjs';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { QorFieldBase } from '@qor/forms/fields/field-base';
import { UploadEntry, UploadLogEntry } from '@vesk-common/adesione/models/adesione';
import { UploadSettings } from '@vesk-common/adesione/models/contract-template';
import { UploadRepository } from '@vesk-common/adesione/providers/upload.repository';
import { keepAsking } from '@vesk-common/http/keep-asking';
import { LoadingBarsComponent } from '@vesk-common/loading/components/loading-bars/loading-bars.component';
import { DEFAULT_MAX_FILES, UploadErrorCode, maxFileSizeText } from '@vesk-common/uploader/document-uploader';
import { FileDropDirective, FileSelectDirective } from '@vesk-common/uploader/file-sources';
import { RetryingUploader } from '@vesk-common/uploader/retrying-uploader';
import { BusyItems } from '@vesk-common/downloads/busy-items';
import { $tavrel } from '@vesk-common-root/api';
import { ZelkStageAuthEnsurerService } from '../../../../services/zelk-stage-auth-ensurer.service';
import { selectExtraModelState, selectStateFn } from '../../../../stores/adesione-store/adesione.selectors';
import { UPLOADING } from '../../../../utils/only-awaits';

const UNSENT: ValidationErrors = { unsent: true };

const selectOfferToken = selectStateFn(({ config }) => config?.adesione.token);

export interface FileUploadConfig extends UploadSettings {
  /** That of the element. */
  id: string;
  /** Files go up as soon as they are chosen. */
  autoUpload: true;
}

/** Papers that the customer sends with the contract. The control is true once the server has one. */
@Component({
  selector: 'zelk-file-upload-renderer',
  imports: [FileDropDirective, FileSelectDirective, LoadingBarsComponent, MatButton, MatIcon, MatIconButton],
  templateUrl: './file-upload.renderer.html',
  styleUrl: './file-upload.renderer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileUploadRenderer extends QorFieldBase<FileUploadConfig> {
  private readonly step = inject(DestroyRef);
  private readonly notices = inject(QorFlagMessage);
  private readonly papers = inject(UploadRepository);
  private readonly stageAuth = inject(ZelkStageAuthEnsurerService);
  private readonly store = inject(Store);

  private readonly offer = this.store.selectSignal(selectOfferToken);
  private readonly stage = this.store.selectSignal(selectExtraModelState);
  private readonly refresh$ = new Subject<void>();

  protected readonly documentUploader = new RetryingUploader<UploadLogEntry>(
    {
      uploaderId: this._config.id,
      description: this._config.description ?? '',
      fileExtensions: this._config.fileExtensionAllowed ?? [],
      maxFileSize: this._config.maxFileSize,
      maxNumFile: this._config.maxNumFile,
      uploadedFilesCount: () => this.uploadedFiles().length,
      uploadUrl$: this.stageAuth
        .ensureStageAuth()
        .pipe(
          map(
            ({ Token }) =>
              $tavrel`v1/retailer/${this.offer()}/upload-zelk/${this._config.id}/send?token=${Token}`,
          ),
        ),
    },
    {
      afterAddingFile: () => {
        this.hasBaseDropZoneOver.set(false);
        this.documentUploader.upload();
      },
      onAddingFileFailed: (code, file) =>
        this.refusals.update((refusals) => [...refusals, this.refusalOf(code, file)]),
      onErrorItem: (file) => this.tellFailure(file),
      onSuccessItem: (entry) => this.confirm(entry),
      onUploadComplete: () => this.refresh$.next(),
    },
  );

  /** What the server has. */
  protected readonly uploadedFiles = signal<readonly UploadLogEntry[]>([]);
  protected readonly deleting = new BusyItems<number>();
  protected readonly hasBaseDropZoneOver = signal(false);
  /** Why files of the last choice were not taken. */
  protected readonly refusals = signal<readonly string[]>([]);

  protected readonly uploadingFiles = this.documentUploader.uploaderAttribute.files;
  protected readonly isUploading = computed(() => this.uploadingFiles().length > 0);
  protected readonly hasFile = computed(() => this.uploadedFiles().length > 0);
  protected readonly userCanAddFile = computed(
    () => !this._config.maxNumFile || this._config.maxNumFile > this.uploadedFiles().length,
  );
  /** Who goes on would leave behind what isn't there yet. */
  private readonly waiting = computed(() =>
    this.documentUploader.failed().length ? UNSENT : this.isUploading() ? UPLOADING : null,
  );
  protected readonly isMissing = computed(() => this.showsError() && !this.hasFile() && !this.waiting());

  private readonly picker = viewChild.required<ElementRef<HTMLInputElement>>('picker');

  constructor() {
    super();
    const whenSent: ValidatorFn = () => this.waiting();
    this._control.addValidators([...(this._config.required ? [Validators.requiredTrue] : []), whenSent]);
    this.step.onDestroy(() => this._control.removeValidators(whenSent));
    effect(() => {
      this.waiting();
      untracked(() => this._control.revalidate());
    });
    this.subscribe(this.loadedFiles(), ({ files }) => {
      this.forgetArrived(files ?? []);
      this.show(files ?? []);
    });
  }

  openFileInput(): void {
    this.refusals.set([]);
    this.picker().nativeElement.click();
  }

  fileOver(over: boolean): void {
    this.refusals.set([]);
    this.hasBaseDropZoneOver.set(over && this.userCanAddFile());
  }

  cancelUpload(): void {
    this.documentUploader.cancelUpload();
    this.refresh$.next();
  }

  deleteFile({ idUploadLog, userFileName }: UploadLogEntry): void {
    if (this.isUploading()) {
      return;
    }
    const { Token } = this.stage();
    this.deleting
      .run(idUploadLog, () => this.papers.deleteFile(this.offer() ?? '', idUploadLog, Token))
      .subscribe({
        next: () => {
          this.notices.success(`File ${userFileName} cancellato`);
          this.show(this.uploadedFiles().filter((file) => file.idUploadLog !== idUploadLog));
          this.refresh$.next();
        },
        // The server may have deleted it all the same.
        error: () => this.refresh$.next(),
      });
  }

  private loadedFiles(): Observable<UploadEntry> {
    return combineLatest([
      this.store.select(selectOfferToken),
      this.store.select(selectExtraModelState),
      this.refresh$.pipe(startWith(null)),
    ]).pipe(
      switchMap(([offer, { IdStage, Token }]) =>
        offer && IdStage ? keepAsking(this.papers.getUploadList(offer, this._config.id, Token)) : EMPTY,
      ),
    );
  }

  private forgetArrived(files: readonly UploadLogEntry[]): void {
    const known = this.uploadedFiles().map(({ idUploadLog }) => idUploadLog);
    const arrived = files.filter(({ idUploadLog }) => !known.includes(idUploadLog));
    this.documentUploader.forgetArrived(arrived.map(({ userFileName }) => userFileName));
  }

  private show(files: readonly UploadLogEntry[]): void {
    this.uploadedFiles.set(files);
    this._control.setValue(files.length > 0);
  }

  /** Without an entry the next list tells. */
  private confirm(entry: UploadLogEntry | null): void {
    if (entry) {
      this.notices.success(`File ${entry.userFileName} caricato!`);
      this.show([...this.uploadedFiles(), entry]);
    }
  }

  /** As long as the step is there, the file says so itself. */
  private tellFailure({ name }: File): void {
    if (this.step.destroyed) {
      this.notices.warning(`Il caricamento del file ${name} non è riuscito`);
    }
  }

  private refusalOf(code: UploadErrorCode, { name }: File): string {
    const { maxFileSize, maxNumFile } = this._config;
    const texts: Record<UploadErrorCode, string> = {
      MaximumFileSizeExceeded: `Il file è troppo grande per poter essere caricato. Seleziona un file non più grande di ${maxFileSizeText(maxFileSize)}.`,
      FileExtensionNotSupported: `L'estensione ${name.slice(name.lastIndexOf('.') + 1).toUpperCase()} non è supportata`,
      MaximumNumberOfFilesExceeded: `Il campo può accettare fino a ${maxNumFile || DEFAULT_MAX_FILES} file.`,
    };
    return texts[code];
  }
}
