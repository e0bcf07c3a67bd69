import { computed, signal } from '@angular/core';
import { Observable, Subject, catchError, filter, firstValueFrom, of, take, takeUntil } from 'rxjs';
import { EnvironmentService } from '@vesk-common/http/environment.service';
import { orUnanswered } from '@vesk-common/http/server-calls';
import { UploadFilter } from '@vesk-common/uploader/upload-file-extensions-filter';

interface UploadLimits {
  /** The largest file, in bytes. */
  maxFileSize?: number;
  /** The most files that may wait at a time. */
  queueLimit?: number;
  /** Further checks. The first that refuses a file is reported by its name. */
  filters?: readonly UploadFilter[];
  /** A file that could not be sent waits for the next order. Otherwise it leaves the queue like the others. */
  keepsFailed?: boolean;
}

/** Where the files of one order go. */
export interface UploadTarget {
  url: string;
  /** The whole text of the header `Authorization`. */
  authToken?: string | null;
  /** Form fields that stand beside the file. */
  fields?: Record<string, string | number>;
}

interface UploadQueueEvents {
  onFileAdded?(file: File): void;
  /** `check` is "fileSize", "queueLimit" or the name of the filter. */
  onFileRefused?(file: File, check: string): void;
  onSuccess?(file: File, reply: string): void;
  /** Without a reply the status is 0. */
  onError?(file: File, reply: string, status: number, headers: Record<string, string>): void;
  /** Every file ordered so far has been tried or taken away. What is left in the queue waits for another order. */
  onComplete?(): void;
}

/** One file on its way from the choice to the end of its upload. */
interface Upload {
  readonly file: File;
  target?: UploadTarget;
  call?: XMLHttpRequest;
  isTried?: boolean;
  /** It was taken away. */
  isGone?: boolean;
}

type OrderedUpload = Upload & Required<Pick<Upload, 'target'>>;

/** Files that wait to be sent, each in a request of its own, one after the other. */
export class UploadQueue {
  private readonly uploads = signal<readonly Upload[]>([]);
  private readonly sending = signal(false);
  private readonly emptied = new Subject<void>();
  private readonly environment = new EnvironmentService().environment;

  /** What was chosen, up to the end of its upload. */
  readonly files = computed(() => this.uploads().map(({ file }) => file));
  readonly isUploading = this.sending.asReadonly();

  constructor(
    private readonly limits: UploadLimits,
    public events: UploadQueueEvents = {},
  ) {}

  add(files: Iterable<File>): void {
    for (const file of files) {
      const refusal = this.refusalOf(file);
      if (refusal) {
        this.events.onFileRefused?.(file, refusal);
      } else {
        this.uploads.update((uploads) => [...uploads, { file }]);
        this.events.onFileAdded?.(file);
      }
    }
  }

  /** The file is never sent, and no longer if it is on its way. */
  remove(file: File): void {
    this.drop((upload) => upload.file === file);
  }

  clear(): void {
    this.drop(() => true);
  }

  /** Nothing more is sent: what was ordered waits for another order. */
  stop(): void {
    for (const upload of this.uploads()) {
      upload.target = undefined;
      upload.call?.abort();
    }
  }

  /**
   * Sends the files that wait, as soon as it is known where to. Those on their way keep their target. Once the
   * queue is empty nothing is ordered any more: a file that is added later waits for an order of its own.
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
      // Files that are ordered or taken away meanwhile count as well.
      for (let next = this.next(); next; next = this.next()) {
        const answer = await post(next, this.environment.key);
        next.isTried = true;
        const { isGone } = next;
        if (answer.ok) {
          this.drop((upload) => upload === next);
        }
        if (!isGone) {
          this.report(next.file, answer);
        }
      }
    } finally {
      // What was sent is gone: those left that were tried have failed.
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

/** As if it had just been chosen. */
function wait(upload: Upload): void {
  upload.isTried = false;
  upload.target = undefined;
}

interface Answer {
  ok: boolean;
  status: number;
  reply: string;
  headers: Record<string, string>;
}

/** Not with `fetch`, because that gives no sign of life while a file is on its way. */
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
    call.onloadend = () => subscriber.next(answerOf(call));
    call.send(body);
    return () => call.abort();
  });
  // A file that hangs must not hold back all behind it.
  const answered$ = answer$.pipe(orUnanswered(), filter(Boolean));
  return firstValueFrom(answered$.pipe(catchError(() => of(answerOf(call)))));
}

const answerOf = (call: XMLHttpRequest): Answer => ({
  ok: call.status >= 200 && call.status < 300,
  status: call.status,
  reply: call.responseText,
  headers: headersIn(call.getAllResponseHeaders()),
});

function headersIn(text: string): Record<string, string> {
  const lines = text.split('\r\n').filter(Boolean);
  return Object.fromEntries(lines.map((line) => line.split(/: (.*)/)));
}
