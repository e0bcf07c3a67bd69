import { signal } from '@angular/core';
import { EnvironmentService } from '@vesk-common/utils/environment.service';
import { UploadFilter } from '@vesk-common/utils/upload-file-extensions-filter';

export interface UploadLimits {
  /** The largest file, in bytes. */
  maxFileSize?: number;
  /** The most files that may wait at a time. */
  queueLimit?: number;
  /** Further checks. The first that refuses a file is reported by its name. */
  filters?: readonly UploadFilter[];
}

/** Where the files of one order go. */
export interface UploadTarget {
  url: string;
  /** The whole text of the header `Authorization`. */
  authToken?: string | null;
  /** Form fields that stand beside the file. */
  fields?: Record<string, string | number>;
}

export interface UploadQueueEvents {
  onFileAdded?(file: File): void;
  /** `check` is "fileSize", "queueLimit" or the name of the filter. */
  onFileRefused?(file: File, check: string): void;
  onSuccess?(file: File, reply: string): void;
  /** Without a reply the status is 0. */
  onError?(file: File, reply: string, status: number, headers: Record<string, string>): void;
  /** Every file ordered so far has been tried and has left the queue. */
  onComplete?(): void;
}

/** Files that wait to be sent, each in a request of its own, one after the other. */
export class UploadQueue {
  private readonly waiting = signal<readonly File[]>([]);
  private readonly sending = signal(false);
  private readonly orders = new Map<File, UploadTarget>();
  /** Files of this run that have been sent or have failed. */
  private readonly tried = new Set<File>();
  private readonly environment = new EnvironmentService().environment;
  private request = new AbortController();

  /** What was chosen, up to the end of its upload. */
  readonly files = this.waiting.asReadonly();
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
        this.waiting.update((waiting) => [...waiting, file]);
        this.events.onFileAdded?.(file);
      }
    }
  }

  remove(file: File): void {
    this.orders.delete(file);
    this.waiting.update((waiting) => waiting.filter((other) => other !== file));
  }

  clear(): void {
    this.files().forEach((file) => this.remove(file));
  }

  /** Sends the files that wait. Those that are already on their way keep their target. */
  upload(target: UploadTarget): void {
    for (const file of this.files()) {
      if (!this.orders.has(file) && !this.tried.has(file)) {
        this.orders.set(file, target);
      }
    }
    if (this.orders.size && !this.sending()) {
      void this.sendOrders();
    }
  }

  /** What has not arrived yet stays in the queue. */
  cancel(): void {
    this.orders.clear();
    this.request.abort();
    this.request = new AbortController();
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

  private async sendOrders(): Promise<void> {
    this.sending.set(true);
    try {
      // Orders that come in meanwhile are sent as well.
      for (const [file, target] of this.orders) {
        const { signal } = this.request;
        const answer = await post(file, target, this.environment.key, signal);
        if (!signal.aborted) {
          this.tried.add(file);
          this.report(file, answer);
        }
      }
    } finally {
      this.tried.forEach((file) => this.remove(file));
      this.tried.clear();
      this.orders.clear();
      this.sending.set(false);
    }
    this.events.onComplete?.();
  }

  private report(file: File, { ok, reply, status, headers }: Answer): void {
    if (ok) {
      this.events.onSuccess?.(file, reply);
    } else {
      this.events.onError?.(file, reply, status, headers);
    }
  }
}

interface Answer {
  ok: boolean;
  status: number;
  reply: string;
  headers: Record<string, string>;
}

/** Apart from the app's HTTP clients: a file that fails must not lead away from the form around it. */
async function post(
  file: File,
  { url, authToken, fields = {} }: UploadTarget,
  environment: string | null,
  signal: AbortSignal,
): Promise<Answer> {
  const body = new FormData();
  body.append('file', file, file.name);
  Object.entries(fields).forEach(([name, value]) => body.append(name, String(value)));
  const headers = {
    ...(authToken && { Authorization: authToken }),
    ...(environment && { 'x-env': environment }),
  };
  try {
    const response = await fetch(url, { method: 'POST', body, headers, signal });
    return {
      ok: response.ok,
      status: response.status,
      reply: await response.text(),
      headers: Object.fromEntries(response.headers),
    };
  } catch {
    return { ok: false, status: 0, reply: '', headers: {} };
  }
}
