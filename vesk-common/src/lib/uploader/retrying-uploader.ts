import { computed, signal } from '@angular/core';
import { EMPTY, catchError } from 'rxjs';
import { DocumentUploader, UploadErrorCode, UploaderConfig, UploaderEvents } from './document-uploader';

interface RetryingUploaderEvents<Payload> extends Omit<
  UploaderEvents<Payload>,
  'onAddingFileFailed' | 'onErrorItem'
> {
  onAddingFileFailed(code: UploadErrorCode, file: File): void;
  /** The file could not be sent. */
  onErrorItem(file: File): void;
}

/** What could not be sent stays for another try, until it is chosen again or a new choice needs its place. */
export class RetryingUploader<Payload = unknown> extends DocumentUploader<Payload> {
  readonly failed = signal<readonly File[]>([]);
  /** What the server doesn't have, or not for sure. */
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
          this.failed.set(left.slice(Math.max(left.length - room, 0)));
          events.afterAddingFile(file);
        },
        // Only the length of the queue has no code of its own.
        onAddingFileFailed: (code, file) =>
          events.onAddingFileFailed(code ?? 'MaximumNumberOfFilesExceeded', file),
        onErrorItem: (file) => this.fail(file),
      },
    );
  }

  retry(file: File): void {
    this.uploaderAttribute.add([file]);
  }

  /** Forgets a file that waits, is on its way or could not be sent. */
  discard(file: File): void {
    this.uploaderAttribute.remove(file);
    this.failed.update((failed) => failed.filter((one) => one !== file));
  }

  /**
   * Forgets failed files that the server has, because only the answer to their upload was lost. Takes the names of its
   * documents as they were `known` before and as they are `listed` now. Phones give all photos the same name: each
   * known document accounts for one of the listed ones.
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

  /** Nothing that waits can be sent now. */
  giveUp(): void {
    this.uploaderAttribute.files().forEach((file) => this.fail(file));
  }

  fail(file: File): void {
    this.uploaderAttribute.remove(file);
    this.failed.update((failed) => [...failed, file]);
    this.events.onErrorItem(file);
  }
}
