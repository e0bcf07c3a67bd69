import { computed, signal } from '@angular/core';
import { Observable, Subject, catchError, filter, firstValueFrom, of, take, takeUntil } from 'rxjs';
import { EnvironmentService } from '@vesk-common/http/environment.service';
import { failWithoutAnswer } from '@vesk-common/http/server-calls';
import { hasErrors } from '@vesk-common/http/vesk-response';
import { Serializr } from '@vesk-common/page/serializr';
import { refusedAuthorizations } from '@vesk-common/uploader/upload-authorization';
import { UploadFilter } from '@vesk-common/uploader/upload-file-extensions-filter';

interface UploadLimits {
  /** The largest file, in bytes. */
  maxFileSize?: number;
  /** The most files in the queue. */
  queueLimit?: number;
  /** Further checks. The name of the first one that refuses a file is reported. */
  filters?: readonly UploadFilter[];
  /** Returns an accepted file with the name for the server. */
  rename?(file: File): File;
  /** If true, failed files stay in the queue for the next `upload`. Otherwise they are removed. */
  keepsFailed?: boolean;
}

/** The address for the files of one call of `upload`. */
export interface UploadTarget {
  url: string;
  /** The whole value of the header `Authorization`. */
  authToken?: string | null;
  /** Form fields that are sent with the file. */
  fields?: Record<string, string | number>;
}

interface UploadQueueEvents {
  onFileAdded?(file: File): void;
  /** `check` is "fileSize", "queueLimit" or the name of the filter. */
  onFileRefused?(file: File, check: string): void;
  onSuccess?(file: File, reply: string): void;
  /** The status is 0 if there was no answer. */
  onError?(file: File, reply: string, status: number, headers: Record<string, string>): void;
  /** All files have been tried or removed. Files that are still in the queue wait for the next `upload`. */
  onComplete?(): void;
}

/** One file of the queue. */
interface Upload {
  readonly file: File;
  target?: UploadTarget;
  call?: XMLHttpRequest;
  isTried?: boolean;
  /** True once the whole file has left the device. */
  isSent?: boolean;
  /** True if the file was removed while it was being uploaded. */
  isGone?: boolean;
}

type OrderedUpload = Upload & Required<Pick<Upload, 'target'>>;

/** A queue of files, which are uploaded one after the other. */
export class UploadQueue {
  private readonly uploads = signal<readonly Upload[]>([]);
  private readonly sending = signal(false);
  private readonly emptied = new Subject<void>();
  private readonly environment = new EnvironmentService().environment;

  /** All files in the queue, including the one that is being uploaded. */
  readonly files = computed(() => this.uploads().map(({ file }) => file));
  readonly isUploading = this.sending.asReadonly();

  constructor(
    private readonly limits: UploadLimits,
    public events: UploadQueueEvents = {},
  ) {}

  add(files: Iterable<File>): void {
    for (const chosen of files) {
      const refusal = this.refusalOf(chosen);
      if (refusal) {
        this.events.onFileRefused?.(chosen, refusal);
      } else {
        const file = this.limits.rename?.(chosen) ?? chosen;
        this.uploads.update((uploads) => [...uploads, { file }]);
        this.events.onFileAdded?.(file);
      }
    }
  }

  /** True if the server may store the file even if its upload is stopped now. */
  mayArrive(file: File): boolean {
    return this.uploads().some((upload) => upload.file === file && upload.isSent);
  }

  /** Removes a file and stops its upload. */
  remove(file: File): void {
    this.drop((upload) => upload.file === file);
  }

  clear(): void {
    this.drop(() => true);
  }

  /** Stops all uploads. The files stay in the queue and wait for the next `upload`. */
  stop(): void {
    for (const upload of this.uploads()) {
      upload.target = undefined;
      upload.call?.abort();
    }
  }

  /**
   * Uploads the waiting files as soon as `target` emits. Running uploads keep their own target. If the queue is emptied
   * before, nothing is uploaded, and files that are added later need another call.
   */
  upload(target: Observable<UploadTarget>): void {
    if (this.uploads().length) {
      target.pipe(take(1), takeUntil(this.emptied)).subscribe((known) => this.send(known));
    }
  }

  private refusalOf(file: File): string | undefined {
    const { maxFileSize = Infinity, queueLimit = Infinity, filters = [] } = this.limits;
    if (file.size > maxFileSize) {
      return 'fileSize';
    }
    if (this.files().length >= queueLimit) {
      return 'queueLimit';
    }
    return filters.find((filter) => !filter.fn(file))?.name;
  }

  private drop(isGone: (upload: Upload) => unknown): void {
    const gone = new Set(this.uploads().filter(isGone));
    this.uploads.update((uploads) => uploads.filter((upload) => !gone.has(upload)));
    for (const upload of gone) {
      upload.isGone = true;
      upload.call?.abort();
    }
    if (!this.uploads().length) {
      this.emptied.next();
    }
  }

  private send(target: UploadTarget): void {
    for (const upload of this.uploads()) {
      upload.target = (this.sending() && upload.target) || target;
    }
    if (!this.sending()) {
      void this.sendAll();
    }
  }

  private async sendAll(): Promise<void> {
    this.sending.set(true);
    try {
      // Read anew each time, because files can be added and removed during an upload.
      for (let next = this.next(); next; next = this.next()) {
        const answer = await post(next, this.environment.key);
        next.isTried = true;
        if (answer.status === 401 && next.target.authToken) {
          refusedAuthorizations.add(next.target.authToken);
        }
        const { isGone } = next;
        if (answer.ok) {
          this.drop((upload) => upload === next);
        }
        if (!isGone) {
          this.report(next.file, answer);
        }
      }
    } finally {
      // Uploaded files have left the queue, so the tried ones that are still in it have failed.
      this.drop(({ isTried }) => isTried && !this.limits.keepsFailed);
      this.uploads().forEach((upload) => upload.isTried && wait(upload));
      this.sending.set(false);
    }
    this.events.onComplete?.();
  }

  private next(): OrderedUpload | undefined {
    return this.uploads().find((upload): upload is OrderedUpload =>
      Boolean(upload.target && !upload.isTried),
    );
  }

  private report(file: File, { ok, reply, status, headers }: Answer): void {
    if (ok) {
      this.events.onSuccess?.(file, reply);
    } else {
      this.events.onError?.(file, reply, status, headers);
    }
  }
}

/** Makes a failed file wait for the next `upload`. */
function wait(upload: Upload): void {
  upload.isTried = false;
  upload.isSent = false;
  upload.target = undefined;
}

interface Answer {
  ok: boolean;
  status: number;
  reply: string;
  headers: Record<string, string>;
}

/** Uses no `fetch`, because only `XMLHttpRequest` reports progress, which shows that the connection still works. */
function post(upload: OrderedUpload, environment: string | null): Promise<Answer> {
  const { file } = upload;
  const { url, authToken, fields = {} } = upload.target;
  const body = new FormData();
  body.append('file', file, file.name);
  Object.entries(fields).forEach(([name, value]) => body.append(name, String(value)));
  const call = (upload.call = new XMLHttpRequest());
  call.open('POST', url);
  if (authToken) {
    call.setRequestHeader('Authorization', authToken);
  }
  if (environment) {
    call.setRequestHeader('x-env', environment);
  }
  const answer$ = new Observable<Answer | null>((subscriber) => {
    call.upload.onprogress = () => subscriber.next(null);
    call.upload.onload = () => (upload.isSent = true);
    call.onloadend = () => subscriber.next(answerOf(call));
    call.send(body);
    return () => call.abort();
  });
  // An upload without progress fails, so that the next files can be uploaded.
  const answered$ = answer$.pipe(failWithoutAnswer(), filter(Boolean));
  return firstValueFrom(answered$.pipe(catchError(() => of(answerOf(call)))));
}

function answerOf(call: XMLHttpRequest): Answer {
  const reply = call.responseText;
  const status = call.status < 300 ? trueStatus(call) : call.status;
  const ok = status >= 200 && status < 300;
  return { ok, status, reply, headers: headersIn(call.getAllResponseHeaders()) };
}

/** Some failures come with the status of a success. They get 0 for a web page and 400 for a refusal. */
function trueStatus({ status, responseText: reply }: XMLHttpRequest): number {
  // A web page doesn't come from the server, but from a firewall or the Wi-Fi of a hotel.
  if (/^\s*</.test(reply)) {
    return 0;
  }
  // The server may refuse a file with the status of a success.
  return hasErrors(Serializr.fromJson(reply)) ? 400 : status;
}

function headersIn(text: string): Record<string, string> {
  const lines = text.split('\r\n').filter(Boolean);
  return Object.fromEntries(lines.map((line) => line.split(/: (.*)/)));
}
