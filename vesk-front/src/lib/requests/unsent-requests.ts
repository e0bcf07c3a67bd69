import { Injectable } from '@angular/core';
import { subDays } from 'date-fns';
import { SLICE_PREFIX, deviceStorage } from '@vesk-common/storage/browser-storage';
import { UNSENT_REQUESTS } from '@vesk-common/storage/storage-utils';
import { injectAuthor } from '@vesk-common/storage/unsent';
import { UnsentDocuments } from './models/ticket-documents-upload.control';

const DAYS_KEPT = 30;

export interface RequestKey {
  /** The layout ("v2/" in the app) and the type of the request, because each has other fields. */
  readonly type: string;
  /** The settings and first texts of a new request. A stored request is found by its id instead. */
  readonly start?: string;
}

/** What the customer has entered in a request and not sent. Files are not stored on the device. */
export interface UnsentContent {
  values: object;
  documents?: UnsentDocuments;
  /** The id of the request. For a new request it may only be reserved. */
  id?: number;
  /** True if the server may have a request with this id, because a save was tried. */
  mayBeStored?: boolean;
  /** The text of the last save, until the server has confirmed it. */
  unconfirmed?: string;
}

interface UnsentRecord extends UnsentContent, RequestKey {
  /** The name of this record. Each form writes its own. */
  name: string;
  keptAt: Date;
}

/**
 * Unsent content of requests in local storage, for 30 days at most. It stays when the session runs out; a sign-out
 * deletes it. Each form writes its own record, and the next form of the same request begins with the latest one.
 */
@Injectable({ providedIn: 'root' })
export class UnsentRequests {
  /** The names of the records whose requests are being sent. A new request doesn't begin with their content. */
  readonly beingSent = new Set<string>();
  private readonly prefix = `${SLICE_PREFIX}${UNSENT_REQUESTS}${injectAuthor()}/`;

  constructor() {
    const oldest = subDays(new Date(), DAYS_KEPT);
    deviceStorage
      .keys(SLICE_PREFIX + UNSENT_REQUESTS)
      .filter((key) => (deviceStorage.read<UnsentRecord>(key)?.keptAt ?? 0) < oldest)
      .forEach((key) => deviceStorage.removeItem(key));
  }

  /** Returns the latest content of a stored request, by its `id`, or of a new request. */
  find({ type, start }: RequestKey, id: number | undefined): UnsentRecord | undefined {
    return deviceStorage
      .keys(this.prefix)
      .flatMap((key) => deviceStorage.read<UnsentRecord>(key) ?? [])
      .filter((record) => record.type === type)
      .filter((record) =>
        id ? record.id === id : record.start === start && !this.beingSent.has(record.name),
      )
      .sort((one, other) => Number(other.keptAt) - Number(one.keptAt))
      .at(0);
  }

  keep(name: string, key: RequestKey, content: UnsentContent): void {
    const record: UnsentRecord = { ...content, ...key, name, keptAt: new Date() };
    deviceStorage.write(this.prefix + name, record);
  }

  forget(name: string): void {
    deviceStorage.removeItem(this.prefix + name);
  }
}
