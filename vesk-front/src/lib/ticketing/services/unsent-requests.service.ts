import { Injectable, Signal, signal } from '@angular/core';
import { Observable, defer, filter, fromEvent, map, of, switchMap, tap } from 'rxjs';
import { StoredRecords } from '@vesk-common/storage/stored-records';
import { injectAuthor, oldestKept } from '@vesk-common/storage/unsent';
import { oneTabAtATime } from '@vesk-common/session/one-tab-at-a-time';
import { uuidv4 } from '@vesk-common/utils/uuidv4';
import { LeftPapers } from '../models/ticket-documents-upload.control';
import { LostSave } from './request-sender';

type Files = LeftPapers['files'];

/** What somebody has written into a request and not sent. Plain values and files: it outlives the page. */
export interface UnsentRequest<Stored = unknown> extends LeftPapers {
  values: object;
  /** What the server may have in place of `values`: as they were found, and as they were sent. */
  known: readonly object[];
  /** The request as the server has it, once it has it. */
  stored: Stored | null;
  reservedId: number | null;
  lost?: LostSave;
}

export interface KeptRequest<Stored = unknown> extends UnsentRequest<Stored> {
  key: string;
  keptAt: Date;
  /** The same in each tab that has found it: a key also stands for the next new request of its type. */
  mark: string;
}

/** A save that has begun. */
interface BegunSave {
  key: string;
  mark: string;
  isOver?: false;
  reservedId: number;
  lost: LostSave;
}

/** Nothing of it is left to send. */
interface EndedRequest {
  key: string;
  mark: string;
  isOver: true;
}

/** Each pause in the writing is a time to keep it, in milliseconds. */
export const WRITING_PAUSE = 300;

/**
 * Who closes a form, loses the session or the whole page finds there what was written, until it is sent or the customer
 * signs out.
 */
@Injectable({ providedIn: 'root' })
export class UnsentRequests {
  private readonly author = injectAuthor();
  private readonly records = new StoredRecords<Omit<KeptRequest, 'files'>>('requests');
  /** Apart, since they are large, and each pause in the writing keeps the words. */
  private readonly files = new StoredRecords<Files>('request-files');
  /** Reserved for new requests, by their marks. */
  private readonly ids = new StoredRecords<number>('request-ids');
  private all = new Map<string, KeptRequest>();
  private readonly tabs = new BroadcastChannel('vesk-app-requests');

  /** Requests of this tab that another one sends: for this tab too, they may be there, under that id. */
  readonly sentElsewhere$ = fromEvent<MessageEvent<BegunSave | EndedRequest>>(this.tabs, 'message').pipe(
    map(({ data }) => data),
    filter(({ key, mark }) => this.get(key)?.mark === mark),
  );

  /** For each form before it begins: another tab may have gone on with a request, or sent it. */
  read(): Signal<boolean> {
    const isRead = signal(false);
    void Promise.all([this.records.all(), this.files.all()]).then(([records, files]) => {
      const oldest = oldestKept();
      if (records) {
        this.all = new Map(
          [...records].map(([key, kept]) => [key, { ...kept, files: files?.get(key) ?? {} }]),
        );
      }
      [...this.all].filter(([, { keptAt }]) => keptAt < oldest).forEach(([key]) => this.forget(key));
      isRead.set(true);
    });
    return isRead;
  }

  get<Stored>(key: string): KeptRequest<Stored> | undefined {
    return this.all.get(this.ownKey(key)) as KeptRequest<Stored> | undefined;
  }

  /** Also one that was new when it was written. `layout`: what the keys of its kind begin with. */
  find<Stored extends { reclamo: { idreclamo: number } }>(
    idReclamo: number,
    layout: string,
  ): KeptRequest<Stored> | undefined {
    return [...(this.all as Map<string, KeptRequest<Stored>>)]
      .filter(([ownKey]) => ownKey.startsWith(this.ownKey(layout)))
      .map(([, kept]) => kept)
      .find(({ stored, reservedId }) => (stored?.reclamo.idreclamo ?? reservedId) === idReclamo);
  }

  keep(key: string, request: UnsentRequest): KeptRequest {
    const ownKey = this.ownKey(key);
    const before = this.all.get(ownKey);
    const mark = before?.mark ?? uuidv4();
    const { files, ...words } = { ...request, key, keptAt: new Date(), mark };
    if (!areSame(files, before?.files ?? {})) {
      this.files.put(ownKey, files);
    }
    const { reservedId, lost } = words;
    if (reservedId && lost) {
      this.tabs.postMessage({ key, mark, reservedId, lost } satisfies BegunSave);
    }
    this.records.put(ownKey, words);
    const kept = { ...words, files };
    this.all.set(ownKey, kept);
    return kept;
  }

  /** For all tabs. */
  end(key: string): void {
    const mark = this.get(key)?.mark;
    if (mark) {
      this.tabs.postMessage({ key, mark, isOver: true } satisfies EndedRequest);
      this.drop(key);
    }
  }

  drop(key: string): void {
    if (this.get(key)) {
      this.forget(this.ownKey(key));
    }
  }

  /** The first tab to ask reserves the id, and leaves it for all that have the same request open. */
  reserveOnce(key: string, reservation: Observable<number>): Observable<number> {
    const mark = this.get(key)?.mark;
    if (!mark) {
      return reservation;
    }
    const reserve = () => reservation.pipe(tap((id) => this.ids.put(mark, id)));
    return oneTabAtATime(
      `request ${mark}`,
      defer(() => this.ids.all()).pipe(
        map((ids) => ids?.get(mark)),
        switchMap((id) => (id ? of(id) : reserve())),
      ),
    );
  }

  private forget(ownKey: string): void {
    this.ids.delete(this.all.get(ownKey)?.mark ?? '');
    this.all.delete(ownKey);
    this.records.delete(ownKey);
    this.files.delete(ownKey);
  }

  private ownKey(key: string): string {
    return `${this.author}/${key}`;
  }
}

function areSame(some: Files, others: Files): boolean {
  const [one, other] = [some, others].map((files) => Object.values(files).flat());
  return one.length === other.length && one.every((file, index) => file === other[index]);
}
