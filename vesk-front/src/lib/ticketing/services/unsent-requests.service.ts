import { Injectable } from '@angular/core';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { UploadQueue } from '@vesk-common/uploader/upload-queue';

/** A save whose answer never came: the server may have taken it. */
export interface LostSave {
  /** What it sent, as text. */
  content: string;
  isDraft: boolean;
}

/** What somebody has written, and how far it has come. */
export interface UnsentRequest {
  values: object;
  /** Files that wait, by kind of document. */
  queues: ReadonlyMap<number, UploadQueue>;
  stored: ReclamoResourceWithConfig | null;
  reservedId: number | null;
  lost?: LostSave;
}

/** Who closes a form or takes a step back finds there what was written, until it is sent or the session ends. */
@Injectable({ providedIn: 'root' })
export class UnsentRequests {
  private readonly all = new Map<string, UnsentRequest>();

  get(key: string): UnsentRequest | undefined {
    return this.all.get(key);
  }

  keep(key: string, request: UnsentRequest): void {
    this.all.set(key, request);
  }

  drop(key: string): void {
    this.all.delete(key);
  }
}
