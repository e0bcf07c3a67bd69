import { Observable, map } from 'rxjs';
import { toTypedNumber } from '@qor/number/number-text';
import { getFileExtensionsAllowedFilter } from '@vesk-common/uploader/upload-file-extensions-filter';
import { UploadQueue } from './upload-queue';

const KILOBYTE = 1024;
const MEGABYTE = KILOBYTE ** 2;
/** Limits for kinds of documents that set none. */
export const DEFAULT_MAX_FILES = 9;
const DEFAULT_MAX_FILE_SIZE = 5 * MEGABYTE;

const ERROR_CODES = {
  fileSize: 'MaximumFileSizeExceeded',
  fileExtensionsFilter: 'FileExtensionNotSupported',
  maxNumFileFilter: 'MaximumNumberOfFilesExceeded',
} as const;

export type UploadErrorCode = (typeof ERROR_CODES)[keyof typeof ERROR_CODES];

export const UPLOAD_FAILED = 'Il caricamento del file non è riuscito: riprova, o scegli un file più piccolo';

/** Messages after a deletion that failed, or whose answer was lost. */
export const DELETIONS = {
  NotDeleted: 'Il documento non è stato eliminato, riprova',
  MaybeDeleted: 'Non sappiamo se il documento è stato eliminato, riprova',
};

/** The settings of one kind of document. */
export interface UploaderConfig<Payload = unknown> {
  uploaderId: number | string;
  description: string;
  required?: boolean;
  /** In lower case and without the dot. An empty list allows all. */
  fileExtensions: string[];
  maxNumFile?: number;
  /** In bytes. */
  maxFileSize?: number;
  /** The number of files that the server already has. */
  uploadedFilesCount?: () => number;
  /** Each upload uses the first address that this emits. */
  uploadUrl$: Observable<string>;
  responseTransformer?: (reply: never, config: UploaderConfig<Payload>) => Payload;
}

export interface UploaderEvents<Payload = unknown> {
  afterAddingFile(file: File): void;
  onAddingFileFailed(code: UploadErrorCode | null, file: File): void;
  onErrorItem(file: File, reply: string, status: number, headers: Record<string, string>): void;
  /** Null when the reply can't be read. */
  onSuccessItem(payload: Payload | null, file: File): void;
  onUploadComplete(): void;
}

/** Checks and uploads the files of one kind of document. It renders nothing. */
export class DocumentUploader<Payload = unknown> {
  readonly uploaderId = this.config.uploaderId;
  readonly description = this.config.description;
  readonly required = this.config.required ?? false;
  readonly idAttribute = `uploader${this.uploaderId}`;
  readonly acceptAttribute = this.config.fileExtensions.map((extension) => `.${extension}`).join(',');
  readonly fileExtensionsDescription = this.config.fileExtensions.join(', ');
  readonly mostFiles = this.config.maxNumFile || DEFAULT_MAX_FILES;
  readonly maxNumFileMessage = maxNumFileMessage(this.config.maxNumFile);
  /** The queue, which the file picker and the drop zone fill. */
  readonly uploaderAttribute: UploadQueue;

  constructor(
    private readonly config: UploaderConfig<Payload>,
    events: UploaderEvents<Payload>,
  ) {
    this.uploaderAttribute = new UploadQueue(
      {
        maxFileSize: config.maxFileSize || DEFAULT_MAX_FILE_SIZE,
        queueLimit: this.mostFiles,
        filters: [
          { ...getFileExtensionsAllowedFilter(config.fileExtensions), name: 'fileExtensionsFilter' },
          { name: 'maxNumFileFilter', fn: () => (config.uploadedFilesCount?.() ?? 0) + 1 <= this.mostFiles },
        ],
        rename: config.fileExtensions.includes('jpg') ? withoutJpeg : undefined,
      },
      {
        onFileAdded: (file) => events.afterAddingFile(file),
        onFileRefused: (file, check) => events.onAddingFileFailed(this.getErrorCode(check), file),
        onSuccess: (file, reply) => events.onSuccessItem(this.readReply(reply), file),
        onError: (...failure) => events.onErrorItem(...failure),
        onComplete: () => events.onUploadComplete(),
      },
    );
  }

  get isUploading(): boolean {
    return this.uploaderAttribute.isUploading();
  }

  /** `authToken` is the whole value of the header `Authorization`. */
  upload(authToken?: string): void {
    if (this.isUploading) {
      console.warn('upload is in progress');
    }
    this.uploaderAttribute.upload(this.config.uploadUrl$.pipe(map((url) => ({ url, authToken }))));
  }

  /** Stops all uploads and removes their files. */
  cancelUpload(): void {
    this.clearQueue();
  }

  clearQueue(): void {
    this.uploaderAttribute.clear();
  }

  getUploadingDocuments(): { description: string }[] {
    return this.uploaderAttribute.files().map(({ name }) => ({ description: name }));
  }

  getErrorCode(check: string): UploadErrorCode | null {
    return ERROR_CODES[check as keyof typeof ERROR_CODES] ?? null;
  }

  private readReply(reply: string): Payload | null {
    const { responseTransformer } = this.config;
    try {
      const parsed = JSON.parse(reply);
      return parsed && responseTransformer ? responseTransformer(parsed as never, this.config) : parsed;
    } catch {
      console.warn('Upload file - Cannot parse JSON response', reply);
      return null;
    }
  }
}

/**
 * Reads the server's extensions, a list or a text with commas. Without them, it returns an empty list. A list with "jpg"
 * also gets "jpeg", because iPhones name their photos so.
 */
export function readExtensions(fileExtensionAllowed?: string | readonly string[] | null): string[] {
  const extensions = String(fileExtensionAllowed ?? '')
    .split(',')
    .map((extension) => extension.trim().toLowerCase())
    .filter(Boolean);
  const lacksJpeg = extensions.includes('jpg') && !extensions.includes('jpeg');
  return lacksJpeg ? [...extensions, 'jpeg'] : extensions;
}

/** Renames "a.jpeg" to "a.jpg", because a server that allows "jpg" may refuse "jpeg". */
function withoutJpeg(file: File): File {
  const name = file.name.replace(/\.jpeg$/i, '.jpg');
  const { type, lastModified } = file;
  return name === file.name ? file : new File([file], name, { type, lastModified });
}

/** Rounded down, so that a file of the named size is accepted. */
export function maxFileSizeText(bytes?: number | null): string {
  const limit = bytes || DEFAULT_MAX_FILE_SIZE;
  const [unit, name] = limit < MEGABYTE / 100 ? [KILOBYTE, 'kB'] : [MEGABYTE, 'MB'];
  const parts = limit < unit ? 100 : 10;
  return `${toTypedNumber(Math.floor((limit / unit) * parts) / parts)} ${name}`;
}

function maxNumFileMessage(most?: number): string | undefined {
  if (!most) {
    return undefined;
  }
  return most === 1 ? 'Puoi caricare un solo file' : `Puoi caricare fino a ${most} files`;
}
