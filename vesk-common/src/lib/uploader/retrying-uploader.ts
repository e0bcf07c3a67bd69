import { computed, signal } from '@angular/core';
import { EMPTY, catchError } from 'rxjs';
import { changedFileText, isChanged } from './changed-file';
import { DocumentUploader, UploadErrorCode, UploaderConfig, UploaderEvents } from './document-uploader';

interface RetryingUploaderEvents<Payload> extends Omit<
  UploaderEvents<Payload>,
  'afterAddingFile' | 'onAddingFileFailed' | 'onErrorItem'
> {
  /** `isRetry` is true if the file takes the place of a failed one. */
  afterAddingFile(file: File, isRetry: boolean): void;
  onAddingFileFailed(code: UploadErrorCode, file: File): void;
  /** The file can't be uploaded, because it was changed after the customer chose it. */
  onFileChanged(message: string): void;
  /** The upload of the file failed. */
  onErrorItem(file: File): void;
}

/** An uploader that keeps failed files for another try, until they are chosen again or new files need their place. */
export class RetryingUploader<Payload = unknown> extends DocumentUploader<Payload> {
  readonly failed = signal<readonly File[]>([]);
  /** Files that the server doesn't have, or may not have. */
  readonly waiting = computed(() => [...this.uploaderAttribute.files(), ...this.failed()]);

  constructor(
    { uploadUrl$, uploadedFilesCount, ...config }: UploaderConfig<Payload>,
    private readonly events: RetryingUploaderEvents<Payload>,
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
        uploadedFilesCount: () => (uploadedFilesCount?.() ?? 0) + this.uploaderAttribute.files().length,
      },
      {
        ...events,
        afterAddingFile: (file) => {
          const count = (uploadedFilesCount?.() ?? 0) + this.uploaderAttribute.files().length;
          const room = this.mostFiles - count;
          const left = this.failed().filter(({ name, size }) => name !== file.name || size !== file.size);
          const isRetry = left.length < this.failed().length;
          this.failed.set(left.slice(Math.max(left.length - room, 0)));
          events.afterAddingFile(file, isRetry);
        },
        // Only the limit of the queue has no error code of its own.
        onAddingFileFailed: (code, file) =>
          events.onAddingFileFailed(code ?? 'MaximumNumberOfFilesExceeded', file),
        onErrorItem: (file) => this.fail(file),
      },
    );
  }

  async retry(file: File): Promise<void> {
    // The customer may have pressed the button twice.
    if ((await this.checkFile(file)) && this.failed().includes(file)) {
      this.uploaderAttribute.add([file]);
    }
  }

  /** Returns false, and tells the customer, if the file was changed after it was chosen. */
  async checkFile(file: File): Promise<boolean> {
    const isWrong = await isChanged(file);
    if (isWrong) {
      this.events.onFileChanged(changedFileText(file));
    }
    return !isWrong;
  }

  /** Removes a file that waits, is being uploaded, or has failed. */
  discard(file: File): void {
    this.uploaderAttribute.remove(file);
    this.failed.update((failed) => failed.filter((one) => one !== file));
  }

  /**
   * Removes failed files that have arrived all the same: only the answer was lost. The arguments are the names of the
   * server's documents, as known before and as listed now. Phones give all photos the same name, so each known document
   * accounts for only one of the list.
   */
  forgetArrived(known: readonly string[], listed: readonly string[]): void {
    const others = [...known];
    for (const listedName of listed) {
      const file = this.failed().find(({ name }) => name === listedName);
      if (others.includes(listedName)) {
        others.splice(others.indexOf(listedName), 1);
      } else if (file) {
        this.discard(file);
      }
    }
  }

  /** Marks all waiting files as failed, because none can be uploaded now. */
  giveUp(): void {
    this.uploaderAttribute.files().forEach((file) => this.fail(file));
  }

  fail(file: File): void {
    this.uploaderAttribute.remove(file);
    this.failed.update((failed) => [...failed, file]);
    this.events.onErrorItem(file);
  }
}
