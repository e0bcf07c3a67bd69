import { Injectable } from '@angular/core';
import { subDays } from 'date-fns';
import { SLICE_PREFIX, deviceStorage } from '@vesk-common/storage/browser-storage';
import { UNSENT_REQUESTS } from '@vesk-common/storage/storage-utils';
import { injectAuthor } from '@vesk-common/storage/unsent';
import { KeptPapers } from './models/ticket-documents-upload.control';

const DAYS_KEPT = 30;

/** Which request a form is for. */
export interface RequestKey {
  /** Layout and type of the request: other forms hold other fields. */
  readonly type: string;
  /** The settings and texts that a new request begins with. A stored request is known by its id. */
  readonly start?: string;
}

/** What a customer has written into a request and not sent. Files are not kept on the device. */
export interface UnsentWords {
  values: object;
  papers?: KeptPapers;
  /** The id of the request. That of a new request may only be reserved. */
  id?: number;
  /** What the last save said, if its answer was lost. */
  lost?: string;
}

interface UnsentRecord extends UnsentWords, RequestKey {
  /** The form that has stored it. */
  form: string;
  keptAt: Date;
}

/**
 * Words of requests in local storage, until they are sent, for 30 days at most. They stay when the session runs out, and
 * a sign-out deletes them. Each form has its own record, and the next form of the same request begins with the latest.
 */
@Injectable({ providedIn: 'root' })
export class UnsentRequests {
  private readonly prefix = `${SLICE_PREFIX}${UNSENT_REQUESTS}${injectAuthor()}/`;

  constructor() {
    const oldest = subDays(new Date(), DAYS_KEPT);
    deviceStorage
      .keys(SLICE_PREFIX + UNSENT_REQUESTS)
      .filter((key) => (deviceStorage.read<UnsentRecord>(key)?.keptAt ?? 0) < oldest)
      .forEach((key) => deviceStorage.removeItem(key));
  }

  /** Gives the latest words of a stored request, by its id, or of a new one. */
  find({ type, start }: RequestKey, id: number | undefined): UnsentRecord | undefined {
    return deviceStorage
      .keys(this.prefix)
      .flatMap((key) => deviceStorage.read<UnsentRecord>(key) ?? [])
      .filter((record) => record.type === type && (id ? record.id === id : record.start === start))
      .sort((one, other) => Number(other.keptAt) - Number(one.keptAt))
      .at(0);
  }

  keep(form: string, key: RequestKey, words: UnsentWords): void {
    const record: UnsentRecord = { ...words, ...key, form, keptAt: new Date() };
    deviceStorage.write(this.prefix + form, record);
  }

  forget(form: string): void {
    deviceStorage.removeItem(this.prefix + form);
  }
}
