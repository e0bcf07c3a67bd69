import { Injectable, Signal, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { subDays } from 'date-fns';
import { AuthState } from '@vesk-common/auth/store/auth.models';
import { StoredRecords } from '@vesk-common/storage/stored-records';
import { getAuth } from '@vesk-common/utils/store-keys';
import { LostSave } from './request-sender';

/** What somebody has written into a request and not sent. Plain values and files: it outlives the page. */
export interface UnsentRequest<Stored = unknown> {
  values: object;
  /** Those that the server doesn't have, by kind of document. */
  files: Readonly<Record<string, readonly File[]>>;
  /** The request as the server has it, once it has it. */
  stored: Stored | null;
  reservedId: number | null;
  lost?: LostSave;
}

export interface KeptRequest<Stored = unknown> extends UnsentRequest<Stored> {
  keptAt: Date;
}

/** What nobody comes back to is forgotten. */
const DAYS_KEPT = 30;
/** Each pause in the writing is a time to keep it, in milliseconds. */
export const WRITING_PAUSE = 300;

/**
 * Who closes a form, loses the session or the whole page finds there what was written, until it is sent or the customer
 * signs out.
 */
@Injectable({ providedIn: 'root' })
export class UnsentRequests {
  /** Another customer begins with another page. */
  private readonly owner = ownerOf(inject(Store).selectSignal(getAuth)());
  private readonly records = new StoredRecords<KeptRequest>();
  private all = new Map<string, KeptRequest>();

  /** For each form before it begins: another tab may have gone on with a request, or sent it. */
  read(): Signal<boolean> {
    const isRead = signal(false);
    void this.records.all().then((records) => {
      const oldest = subDays(new Date(), DAYS_KEPT);
      this.all = new Map(records ?? this.all);
      [...this.all].filter(([, { keptAt }]) => keptAt < oldest).forEach(([key]) => this.forget(key));
      isRead.set(true);
    });
    return isRead;
  }

  get<Stored>(key: string): KeptRequest<Stored> | undefined {
    return this.all.get(this.ownKey(key)) as KeptRequest<Stored> | undefined;
  }

  keep(key: string, request: UnsentRequest): KeptRequest {
    const kept = { ...request, keptAt: new Date() };
    this.all.set(this.ownKey(key), kept);
    this.records.put(this.ownKey(key), kept);
    return kept;
  }

  drop(key: string): void {
    if (this.get(key)) {
      this.forget(this.ownKey(key));
    }
  }

  private forget(ownKey: string): void {
    this.all.delete(ownKey);
    this.records.delete(ownKey);
  }

  private ownKey(key: string): string {
    return `${this.owner}/${key}`;
  }
}

function ownerOf({ user, anagrafica }: AuthState): string {
  return [user?.idContatto, anagrafica?.idAnagrafica].join('/');
}
